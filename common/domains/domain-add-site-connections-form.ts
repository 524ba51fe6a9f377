import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { naturalCompare } from '@common/core/comparators';
import { CustomValidators } from '@common/core/custom-validators';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';
import type {
  PotentialDomainWiredNetwork,
  PotentialDomainWiredNetworks,
} from '@common/networks/potential-domain-networks.datasource';
import { AccessControlConfig } from '@common/policies/access-control-config';
import { AccessControlPolicy } from '@common/policies/access-control-policy';
import { PolicyActionEnum } from '@common/policies/policy-action-enum';
import { PolicySourceRuleTypeEnum } from '@common/policies/policy-source-rule-type-enum';
import { PolicyTypeEnum } from '@common/policies/policy-type-enum';
import type { Site } from '@common/sites/site';
import type { SiteList } from '@common/sites/site-list';

import type { Domain } from './domain';

const TEXTS = 'yorb.customers.customer.domains.domain.site-connections.add-site-connection';

export interface WiredNetworkItem {
  id: string;
  value: PotentialDomainWiredNetwork;
  label: string;
  disabled: boolean;
  additionalText: string;
}

type NetworksControl = FormControl<PotentialDomainWiredNetwork[]>;

/**
 * The form that adds a site to a domain. The user selects the site, then networks of this site and networks of the
 * domain's main site. The selected networks can reach each other.
 */
export class DomainAddSiteConnectionsForm extends FormModelBase<
  FormGroup<{
    connectedSiteFormGroup: FormGroup<{ connectedSite: FormControl<string> }>;
    potentialWiredNetworksFormGroup: FormGroup<{
      mainSiteWiredNetworks: NetworksControl;
      connectedSiteWiredNetworks: NetworksControl;
    }>;
  }>,
  Domain
> {
  readonly errorNoSelectionText = `${TEXTS}.error-no-selection`;
  availableSites: Site[] = [];
  domainMainSiteName = '';
  showErrorMainSite = false;
  showErrorConnectedSite = false;
  mainSiteWiredNetworkItems: WiredNetworkItem[] = [];
  connectedSiteWiredNetworkItems: WiredNetworkItem[] = [];

  constructor(
    dependenciesService: DependenciesService,
    private readonly domain: Domain,
    private readonly siteList: SiteList,
  ) {
    super('domainAddSiteConnections', dependenciesService);
    if (!domain.id) return;
    this.updateAvailableSitesWithNewMainSite(domain.mainSiteId ?? '');
    this.domainMainSiteName = domain.mainSiteName;
  }

  override get entityName() {
    return this.domain.name;
  }

  get connectedSiteFormGroup() {
    return this.formGroup.controls.connectedSiteFormGroup;
  }

  get potentialWiredNetworksFormGroup() {
    return this.formGroup.controls.potentialWiredNetworksFormGroup;
  }

  createFormGroup() {
    const networks = () =>
      new FormControl<PotentialDomainWiredNetwork[]>([], { nonNullable: true, validators: Validators.required });
    return new FormGroup({
      connectedSiteFormGroup: new FormGroup({
        connectedSite: new FormControl('', { nonNullable: true, validators: Validators.required }),
      }),
      potentialWiredNetworksFormGroup: new FormGroup({
        mainSiteWiredNetworks: networks(),
        connectedSiteWiredNetworks: networks(),
      }),
    });
  }

  getDefaultFormData() {
    return {};
  }

  updateAvailableSitesWithNewMainSite(mainSiteId: string) {
    this.availableSites = this.siteList.getSitesAvailableForDomain(mainSiteId);
  }

  /** Selects the first available site, unless the user has selected one. */
  proposeSite() {
    const { connectedSite } = this.connectedSiteFormGroup.controls;
    if (connectedSite.pristine && this.availableSites.length) connectedSite.setValue(this.availableSites[0].id);
  }

  getSelectedConnectedSiteName() {
    return this.siteList.getSiteName(this.connectedSiteFormGroup.controls.connectedSite.value);
  }

  updateWiredNetworkSelections({ mainSiteNetworks, connectedSiteNetworks }: PotentialDomainWiredNetworks) {
    const { mainSiteWiredNetworks, connectedSiteWiredNetworks } = this.potentialWiredNetworksFormGroup.controls;
    this.potentialWiredNetworksFormGroup.reset();
    this.showErrorMainSite = this.markIfNoneAvailable(mainSiteNetworks, mainSiteWiredNetworks);
    this.showErrorConnectedSite = this.markIfNoneAvailable(connectedSiteNetworks, connectedSiteWiredNetworks);
    this.mainSiteWiredNetworkItems = this.toItems(mainSiteNetworks);
    this.connectedSiteWiredNetworkItems = this.toItems(connectedSiteNetworks);
  }

  /** Writes to a copy of the domain, so that the original stays unchanged if saving fails. */
  getDataToSave(domain = copyToEdit(this.domain)) {
    const { connectedSite } = this.connectedSiteFormGroup.controls;
    const connected = domain.connectedSiteIds ?? [];
    if (connected.includes(connectedSite.value)) return domain;
    domain.connectedSiteIds = [...connected, connectedSite.value];
    domain.policies = [...domain.policies, this.createPolicy(domain)];
    return domain;
  }

  override getErrorStrKey({ errors }: AbstractControl) {
    return CustomValidators.getErrorStr(errors);
  }

  private createPolicy({ policies }: Domain) {
    const { mainSiteWiredNetworks, connectedSiteWiredNetworks } = this.potentialWiredNetworksFormGroup.getRawValue();
    return AccessControlPolicy.create({
      name: this.getSelectedConnectedSiteName(),
      isEnabled: true,
      action: PolicyActionEnum.ALLOW,
      policyType: PolicyTypeEnum.NETWORK_ROUTING,
      sourceRuleType: PolicySourceRuleTypeEnum.NETWORKS,
      displayedPriority: policies.length ? Math.max(...policies.map(policy => policy.displayedPriority)) + 1 : 0,
      policyConfig: Object.assign(new AccessControlConfig(), {
        wiredNetworksGroupOne: mainSiteWiredNetworks,
        wiredNetworksGroupTwo: connectedSiteWiredNetworks,
      }),
    });
  }

  /**
   * Returns true if all networks are disabled because their IP subnets overlap with the domain. In this case, also
   * marks the control as dirty, so that its error is displayed.
   */
  private markIfNoneAvailable(networks: PotentialDomainWiredNetwork[], control: NetworksControl) {
    if (networks.some(network => !network.overlapsDomainIpSubnets)) return false;
    control.markAsDirty();
    return true;
  }

  private toItems(networks: PotentialDomainWiredNetwork[]): WiredNetworkItem[] {
    return networks
      .map(network => ({
        id: network.id,
        value: network,
        label: this.dependenciesService.networkFormatterService.getFormattedWiredNetworkName(network, false, 'domain'),
        disabled: !!network.overlapsDomainIpSubnets,
        additionalText: network.overlapsDomainIpSubnets
          ? 'domains.create.policy-network-assignment.label-ip-subnet-overlap'
          : '',
      }))
      .sort((a, b) => naturalCompare(a.label, b.label));
  }
}

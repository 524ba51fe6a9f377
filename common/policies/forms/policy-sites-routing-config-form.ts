import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { isSameEntity } from '@common/forms/form-controls';
import { FormModelBase } from '@common/forms/form-model-base';
import type { WiredNetworkDescription } from '@common/networks/network-description';
import type { SiteDescription } from '@common/sites/site-description';

import { AccessControlConfig } from '../access-control-config';
import { AccessControlPolicyConfig } from '../access-control-policy-config';
import type { PolicyContainer } from '../policy-container';
import { RuleFormOptions, saveIfEdited, validateIfEdited } from './rule-form-options';

export type PolicySitesRoutingConfigGroup = FormGroup<{
  networksMainSite: FormControl<WiredNetworkDescription[]>;
  networksConnectedSite: FormControl<WiredNetworkDescription[]>;
}>;

const OPTIONS: RuleFormOptions = { isNew: false, isStrict: false };

/**
 * The form for the rule of a domain's policy, which connects wired networks of the domain's main site with wired
 * networks of one other site.
 */
export class PolicySitesRoutingConfigForm extends FormModelBase<
  PolicySitesRoutingConfigGroup,
  AccessControlConfig | undefined
> {
  mainSite?: SiteDescription;
  connectedSite?: SiteDescription;
  wiredNetworkMainSiteItems: ReturnType<PolicySitesRoutingConfigForm['toItems']> = [];
  wiredNetworkConnectedSiteItems: ReturnType<PolicySitesRoutingConfigForm['toItems']> = [];
  readonly isSameNetworkFn = isSameEntity;

  constructor(
    dependenciesService: DependenciesService,
    private container: PolicyContainer,
    private config = new AccessControlConfig(),
  ) {
    super('policySitesRoutingConfig', dependenciesService);
    this.fillItems();
  }

  createFormGroup() {
    const { networksMainSite, networksConnectedSite } = this.getDefaultFormData();
    const newList = (networks: WiredNetworkDescription[]) =>
      new FormControl(networks, { nonNullable: true, validators: validateIfEdited(OPTIONS, Validators.required) });
    this.formGroup = new FormGroup({
      networksMainSite: newList(networksMainSite),
      networksConnectedSite: newList(networksConnectedSite),
    });
    return this.formGroup;
  }

  getDefaultFormData() {
    const { wiredNetworksGroupOne, wiredNetworksGroupTwo } = this.config;
    return { networksMainSite: [...wiredNetworksGroupOne], networksConnectedSite: [...wiredNetworksGroupTwo] };
  }

  getDataToSave(config = new AccessControlConfig()) {
    saveIfEdited(
      OPTIONS,
      this.formGroup,
      'networksMainSite',
      (networks: WiredNetworkDescription[]) => (config.wiredNetworksGroupOne = networks),
    );
    saveIfEdited(
      OPTIONS,
      this.formGroup,
      'networksConnectedSite',
      (networks: WiredNetworkDescription[]) => (config.wiredNetworksGroupTwo = networks),
    );
    return config;
  }

  refreshPoliciesData(container: PolicyContainer, config: AccessControlConfig | AccessControlPolicyConfig) {
    this.container = container;
    this.config =
      config instanceof AccessControlPolicyConfig ? AccessControlConfig.fromAccessControlConfigType(config) : config;
    this.fillItems();
  }

  private fillItems() {
    const { context, policiesCommon } = this.container;
    const mainSiteId =
      context.contextType === 'sitesDomain' ? (context.domain as { mainSiteId?: string }).mainSiteId : undefined;
    const [connected] = this.config.wiredNetworksGroupTwo;
    this.mainSite = policiesCommon.sites.find(({ id }) => id === mainSiteId);
    this.connectedSite =
      connected && policiesCommon.sites.find(({ wiredNetworkIds }) => wiredNetworkIds.includes(connected.id));
    this.wiredNetworkMainSiteItems = this.toItems(this.mainSite);
    this.wiredNetworkConnectedSiteItems = this.toItems(this.connectedSite);
  }

  private toItems(site?: SiteDescription) {
    const { wiredNetworks } = this.container.policiesCommon;
    return wiredNetworks
      .filter(({ id }) => site?.wiredNetworkIds.includes(id))
      .map(value => ({
        value: value as WiredNetworkDescription,
        id: value.id,
        label: this.dependenciesService.networkFormatterService.getFormattedWiredNetworkName(value, false, 'domain'),
        disabled: !!value.overlapsDomainIpSubnets,
        additionalText: value.overlapsDomainIpSubnets
          ? 'policies.section-network-access.label-ip-subnet-overlap'
          : undefined,
      }));
  }
}

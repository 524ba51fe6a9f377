import { Component, inject, viewChild } from '@angular/core';
import { AbstractControl, FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { NetworkTopologyEnum } from '@common/access/network-topology-enum';
import { CustomValidators } from '@common/core/custom-validators';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { NamedEntity } from '@common/core/named-entity';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { NetworkValidators } from '@common/networks/network-validators';
import type { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import { WiredNetworkMetaData } from '@common/networks/wired-network-meta-data';
import { WiredNetworkTypeEnum } from '@common/networks/wired-network-type-enum';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { ApiSiteCapability, ApiSitePermission } from '@common/wire/access';
import { askPopup } from '@mobile/blocks/ask-popup';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { WarningRowOptions } from '@mobile/blocks/warning-row.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { WIRED_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { WiredNetworkService } from '@mobile/site/wired-network.service';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { NetworkEditorPageBase } from '../network-editor-page-base';
import { NetworkPartialSupportBanner } from '../network-partial-support-banner.component';
import { getWiredNetworkTitle } from '../network-title';
import { NetworkTypeComponent } from '../network-type.component';

/** The first page of the editor of a wired network. Its sub-pages change the same copy. */
@Component({
  selector: 'app-network-wired-overview',
  imports: [
    PAGE_PARTS,
    InputFieldComponent,
    LinkItemBlockComponent,
    NetworkPartialSupportBanner,
    NetworkTypeComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    StaticFieldComponent,
    ToggleBlockComponent,
  ],
  providers: [WIRED_NETWORK_EDITOR],
  templateUrl: './network-wired-overview.page.html',
  styleUrl: '../network-editor.scss',
})
export class NetworkWiredOverviewPage extends NetworkEditorPageBase {
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  private readonly pluralService = inject(PluralService);
  private readonly popoverController = inject(PopoverController);
  protected readonly networkBaseService = inject(WiredNetworkService);

  protected readonly wired = NetworkTopologyEnum.WIRED;
  protected readonly voiceNetwork = ApiSiteCapability.VoiceNetwork;
  private readonly nameField = viewChild<InputFieldComponent>('nameField');
  private readonly vlanField = viewChild<InputFieldComponent>('vlanField');

  readonly networkForm = this.createForm();
  networkTypeItems: RadioItem<WiredNetworkTypeEnum>[] = [];
  viewNetworkBanners: WarningRowOptions[] = [];
  acknowledgmentAuthenticationIncompatibleBanner?: WarningRowOptions;

  protected readonly guestPortalAnchor = this.getAnchor(
    'network-overview.link-captive-portal-editor',
    NetworksRoutePathEnum.CAPTIVE_PORTAL,
  );
  protected readonly canChooseKind = this.networkTopology !== NetworkTopologyEnum.WIRED;

  constructor() {
    super();
    if (this.network.active) this.refreshMoreOptions();
    this.ionViewWillEnter();
  }

  /** The copy that all pages of the editor share. */
  protected get network() {
    return this.networkBaseService.wiredNetwork;
  }

  protected get health(): HealthSeverityEnum | undefined {
    const { severity } = this.network.health;
    return this.isNewNetwork || severity === HealthSeverityEnum.NONE ? undefined : severity;
  }

  protected get canConfigureVlanId() {
    return !this.network.isManagement || this.network.vlanIdCanBeChanged;
  }

  protected get canUpdate() {
    return this.isPermitted(ApiSitePermission.NetworkUpdateAll);
  }

  protected get canUpdateName() {
    return this.isPermitted(ApiSitePermission.NetworkUpdateNetworkName);
  }

  protected get canSwitch() {
    return this.isPermitted(ApiSitePermission.NetworkUpdateIsEnabled);
  }

  protected get isGuestPortalConfigurable() {
    return this.network.type === WiredNetworkTypeEnum.GUEST && this.capabilities.isWiredGuestPortalSupported;
  }

  protected get isVoiceNetworkType() {
    return this.networkForm.value.networkType === WiredNetworkTypeEnum.VOICE;
  }

  /** Also runs when the user returns from a sub-page. */
  ionViewWillEnter() {
    this.initNetworkTypeItems();
    this.verifyChanges();
  }

  onSubmit() {
    const { name, vlanId } = this.networkForm.controls;
    if (name.invalid) void this.nameField()?.setFocus();
    else if (vlanId.invalid) void this.vlanField()?.setFocus();
  }

  protected getTitle() {
    return getWiredNetworkTitle(this.network);
  }

  protected async updateNetwork() {
    const { active } = this.network;
    const { active: wasActive, wirelessNetworks } = this.networkBaseService.originalNetwork;
    const affectedNetworks =
      active === wasActive ? 0 : wirelessNetworks.filter(network => network.active !== active).length;
    const warning = this.pluralService.createPluralMapping('network-overview.text-activate-wired-warning');
    const message = active ? selectPlural(warning, affectedNetworks) : 'network-overview.text-deactivate-wired-warning';
    const confirmKey = active ? 'network-overview.button-activate' : 'network-overview.button-deactivate';
    if (!affectedNetworks || (await askPopup(this.popoverController, { message, confirmKey })))
      await this.performNetworkConfiguration();
  }

  protected saveNetworkConfig() {
    return this.isNewNetwork
      ? this.wiredNetworkDatasource.typedCreate(this.network)
      : this.wiredNetworkDatasource.typedUpdate(this.network);
  }

  private createForm() {
    const { active, isGuestPortalEnabled, isManagement, type, vlanId, wiredNetworkName } = this.network;
    const { originalNetwork } = this.networkBaseService;
    const isTaken = CustomValidators.getCheckForDuplicateValueValidator(
      () => this.networkService.getWiredNetworkList() ?? [],
      network => network.wiredNetworkName === originalNetwork.wiredNetworkName,
      network => network.wiredNetworkName,
    );
    const isVlanTaken = ({ value }: AbstractControl<string>) =>
      value &&
      this.networkService
        .getCachedMetaData()
        ?.excludedVlanIds.some(({ id, vlanId }) => id !== this.networkId && vlanId === Number(value))
        ? { [CustomValidators.Errors.DUPLICATE]: true }
        : null;
    const vlanValidators = isManagement
      ? NetworkValidators.getManagementVlanIdValidation()
      : NetworkValidators.getVlanIdValidation();
    const form = new FormGroup({
      active: new FormControl(active, { nonNullable: true }),
      networkType: new FormControl(type, { nonNullable: true }),
      name: new FormControl(wiredNetworkName ?? '', {
        nonNullable: true,
        validators: NetworkValidators.getNetworkNameValidators(isTaken),
      }),
      vlanId: new FormControl(vlanId?.toString() ?? '', {
        nonNullable: true,
        validators: [...vlanValidators, isVlanTaken],
      }),
      isGuestPortalEnabled: new FormControl(isGuestPortalEnabled, { nonNullable: true }),
    });
    this.bindForm(form.controls);
    return form;
  }

  private bindForm({ active, networkType, name, vlanId, isGuestPortalEnabled }: WiredNetworkControls) {
    const { network } = this;
    const { originalNetwork: original } = this.networkBaseService;
    const restoreStored =
      <K extends keyof WiredNetworkEntity>(name: K) =>
      () =>
        void (network[name] = original[name]);
    const showFields = () => {
      this.show(name);
      this.show(vlanId, this.canConfigureVlanId);
      this.show(isGuestPortalEnabled, this.isGuestPortalConfigurable);
    };
    showFields();
    this.bindControl(active, isActive => {
      network.active = isActive;
      showFields();
    });
    this.bindControl(networkType, type => {
      network.type = type;
      WiredNetworkMetaData.applyDefaultWiredAccessControl(network);
      showFields();
    });
    this.bindHideableControl(
      name,
      text => (network.wiredNetworkName = this.keepStoredSpaces(text, original.wiredNetworkName)),
      restoreStored('wiredNetworkName'),
    );
    this.bindHideableControl(
      vlanId,
      text => (network.vlanId = text ? parseInt(text, 10) : null),
      restoreStored('vlanId'),
    );
    this.bindHideableControl(
      isGuestPortalEnabled,
      isOn => (network.isGuestPortalEnabled = isOn),
      restoreStored('isGuestPortalEnabled'),
    );
  }

  private initNetworkTypeItems() {
    const types = this.capabilities.getWiredNetworkAvailableTypes();
    const { guestWiredNetwork, voiceWiredNetwork } = this.networkService.getCachedMetaData() ?? {};
    const isTaken = (type: WiredNetworkTypeEnum) =>
      !!(type === WiredNetworkTypeEnum.GUEST
        ? guestWiredNetwork
        : type === WiredNetworkTypeEnum.VOICE && voiceWiredNetwork);
    this.networkTypeItems = types.map(type => ({
      value: type,
      id: type.getApiId()!,
      label: this.getTypeLabel(type),
      disabled: isTaken(type),
    }));
    this.initBanners(types);
  }

  private getTypeLabel(type: WiredNetworkTypeEnum): string {
    const entityName: string = this.translateService.instant(type.getStr());
    return type === WiredNetworkTypeEnum.EMPLOYEE
      ? this.translateService.instant('global-common.default-entity-template', { entityName })
      : entityName;
  }

  private initBanners(types: WiredNetworkTypeEnum[]) {
    const { defaultWiredNetwork, guestWiredNetwork, voiceWiredNetwork } = this.networkService.getCachedMetaData() ?? {};
    this.viewNetworkBanners = [];
    if (this.isNewNetwork) {
      if (types.includes(WiredNetworkTypeEnum.GUEST)) this.addViewNetworkBanner('guest', guestWiredNetwork);
      this.addViewNetworkBanner('voice', voiceWiredNetwork);
    }
    const isIncompatible = this.isNewNetwork
      ? defaultWiredNetwork?.isGuestPortalIncompatible
      : this.network.isGuestPortalIncompatible;
    this.acknowledgmentAuthenticationIncompatibleBanner = isIncompatible
      ? {
          testId: 'network-wired-incompatible-acknowledgment-authentication-banner',
          text: 'wired-network-common.banner-incompatible-acknowledgment-authentication',
          anchor: this.getAnchor('network-overview.link-captive-portal-editor', NetworksRoutePathEnum.CAPTIVE_PORTAL),
        }
      : undefined;
  }

  private addViewNetworkBanner(kind: 'guest' | 'voice', network?: NamedEntity) {
    if (!network) return;
    this.viewNetworkBanners.push({
      testId: `network-wired-${kind}-network-banner`,
      text: {
        textTemplate: `wired-network-common.banner-description-${kind}-network`,
        replace: { networkName: { text: network.getName(), isEntityName: true } },
      },
      anchor: this.getAnchor('network-overview.link-view-network', network.id),
    });
  }

  /** Adds the links to the sub-pages, each with a description of its current settings. */
  private refreshMoreOptions() {
    const { capabilities, network } = this;
    const { isRestrictedAccess, shouldApplyNetworkSecurityProtections } = this.networkBaseService.originalNetwork;
    if (capabilities.isNetworkSecurityProtectionsSupported) {
      const state = shouldApplyNetworkSecurityProtections ? 'enabled' : 'disabled';
      this.addOption(
        'wired-network-security',
        'qv-shield',
        'network-overview.link-wired-network-security.title',
        `network-overview.link-wired-network-security.description-${state}`,
      );
    }
    if (capabilities.isWiredNetworkAclSupported) {
      this.addOption(
        'wired-network-access-control',
        'qv-key',
        'network-overview.link-network-access-control',
        isRestrictedAccess ? 'network-access-control.restricted' : 'network-access-control.unrestricted',
      );
    }
    if (capabilities.isGatewayConfigurationSupported) {
      this.addOption('wired-network-ip-assignment', 'qv-ipaddress', 'network-overview.link-ip-assignment', () =>
        this.getWiredIpAddressAssignmentDescription(),
      );
    }
    if (network.devicePortMappings.length) {
      this.addOption(
        'network-assignment',
        'qv-network-assignment',
        'network-overview.link-network-assignment.title',
        'network-overview.link-network-assignment.description',
      );
    }
    if (capabilities.isMulticastOptimizationSupported)
      this.addOption(
        'wired-network-options',
        'qv-wire',
        'network-overview.link-wired-options.title',
        'network-overview.link-wired-options.description',
      );
    if (this.canShowSharedServices)
      this.addOption(
        'network-shared-services',
        'qv-shared-services',
        'network-overview.link-shared-services.title',
        'network-overview.link-shared-services.description',
      );
  }

  private get canShowSharedServices() {
    const { currentNetworkSharedServices, isSharedServicesEnabled, otherNetworkSharedServices } = this.network;
    const hasServices = currentNetworkSharedServices.length + otherNetworkSharedServices.length > 0;
    return !this.isNewNetwork && this.capabilities.isSharedServicesSupported && isSharedServicesEnabled && hasServices;
  }

  /** Returns a subnet such as "172.30.1.0/24". */
  private getWiredIpAddressAssignmentDescription() {
    const ipSubnet = this.network.dhcpScope?.ipSubnet;
    return ipSubnet?.isValid() ? ipSubnet.getStr() : '';
  }
}

type WiredNetworkControls = NetworkWiredOverviewPage['networkForm']['controls'];

import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup, ReactiveFormsModule, ValidatorFn, Validators } from '@angular/forms';
import { NetworkTopologyEnum } from '@common/access/network-topology-enum';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { CustomValidators } from '@common/core/custom-validators';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import type { FormItemDef } from '@common/forms/form-item-def';
import { RadiusConfigTypeEnum } from '@common/guest-portal/radius-config-type-enum';
import type { RadiusProfile } from '@common/guest-portal/radius-profile';
import { RadiusServer } from '@common/guest-portal/radius-server';
import { BandCombinationEnum } from '@common/networks/band-combination-enum';
import { IpAddressingModeEnum } from '@common/networks/ip-addressing-mode-enum';
import { NetworkSecurityEnum } from '@common/networks/network-security-enum';
import { NetworkTypeEnum } from '@common/networks/network-type-enum';
import { NetworkValidators } from '@common/networks/network-validators';
import { SecurityLevelEnum } from '@common/networks/security-level-enum';
import { WiredNetworkMetaData } from '@common/networks/wired-network-meta-data';
import type { WirelessNetwork } from '@common/networks/wireless-network';
import { WirelessNetworkDatasource } from '@common/networks/wireless-network.datasource';
import { ScheduleSummaryService } from '@common/schedules/schedule-summary.service';
import { ScheduleTypeEnum } from '@common/schedules/schedule-type-enum';
import { ApiSiteCapability, ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { askPopup } from '@mobile/blocks/ask-popup';
import { HIDDEN_TEXT, InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { WarningRowOptions } from '@mobile/blocks/warning-row.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { NetworkEditorPageBase } from '../network-editor-page-base';
import { getWirelessNetworkTitle } from '../network-title';
import { NetworkTypeComponent } from '../network-type.component';

/** The first page of the editor of a wireless network. It and its sub-pages edit the same copy of the network. */
@Component({
  selector: 'app-network-wireless-overview',
  imports: [
    PAGE_PARTS,
    InputFieldComponent,
    LinkItemBlockComponent,
    NetworkTypeComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    SelectBlockComponent,
    StaticFieldComponent,
    ToggleBlockComponent,
  ],
  providers: [WIRELESS_NETWORK_EDITOR],
  templateUrl: './network-wireless-overview.page.html',
  styleUrl: '../network-editor.scss',
})
export class NetworkWirelessOverviewPage extends NetworkEditorPageBase {
  private readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);
  private readonly scheduleSummaryService = inject(ScheduleSummaryService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly wirelessNetworkDatasource = inject(WirelessNetworkDatasource);
  protected readonly networkBaseService = inject(WirelessNetworkService);

  protected readonly levels = SecurityLevelEnum;
  protected readonly wireless = NetworkTopologyEnum.WIRELESS;
  protected readonly networkRadiusServerHostMaxLength = RadiusServer.RADIUS_SERVER_HOST_MAX_LENGTH;
  protected readonly networkRadiusSharedSecretMaxLength = RadiusServer.RADIUS_SHARED_SECRET_MAX_LENGTH;
  protected readonly hiddenText = HIDDEN_TEXT;
  protected readonly hasRadiusProfilesCapability = this.capabilities.hasCapability(ApiSiteCapability.RadiusProfiles);
  protected readonly canChooseKind = this.networkTopology !== NetworkTopologyEnum.WIRELESS;
  protected readonly guestPortalAnchor = this.getAnchor(
    'network-overview.link-captive-portal-editor',
    NetworksRoutePathEnum.CAPTIVE_PORTAL,
  );
  /** Whether switching this network to OWE ("Enhanced Open") would exceed the maximum number of BSSs. */
  private readonly isMaxWirelessOweNetworksReached = !this.canEnableOwe();
  private readonly radiusProfileList = this.networkService.getRadiusProfileList() ?? [];

  protected readonly networkTypeItems: RadioItem<NetworkTypeEnum>[] = [NetworkTypeEnum.MAIN, NetworkTypeEnum.GUEST].map(
    type => ({ value: type, id: type.getId()!, label: type.getStr() }),
  );
  protected readonly radiusProfileItems: FormItemDef<RadiusProfile>[] = this.radiusProfileList.map(profile => ({
    value: profile,
    id: profile.id,
    label: profile.getName(),
  }));
  securityItems: RadioItem<NetworkSecurityEnum>[] = [];
  securityWarnings: string[] = [];
  guestPortalActiveInWiredNetworkBanner?: WarningRowOptions;
  readonly networkForm = this.createForm();

  constructor() {
    super();
    // the guest portal is enabled by default for a new network without security
    if (this.isNewNetwork) this.proposeGuestPortal();
    this.initMoreOptions(false);
    inject(InventoryDatasource)
      .getOncePolled()
      .pipe(takeUntilDestroyed())
      .subscribe({ next: inventory => this.initMoreOptions(inventory.hasAccessPoints), error: () => undefined });
    this.ionViewWillEnter();
  }

  /** The copy that all pages of the editor share. */
  protected get network() {
    return this.networkBaseService.wirelessNetwork;
  }

  private get original() {
    return this.networkBaseService.originalNetwork;
  }

  protected get health(): HealthSeverityEnum | undefined {
    const { severity } = this.network.health;
    return this.isNewNetwork || severity === HealthSeverityEnum.NONE ? undefined : severity;
  }

  protected get isScheduleEnabled() {
    return this.network.schedule.activeSchedule === ScheduleTypeEnum.SIMPLE;
  }

  protected get activityTextKey() {
    if (!this.network.active) return 'network-overview.text-inactive';
    return this.isScheduleEnabled ? 'network-overview.schedule.text-enabled' : 'network-overview.text-active';
  }

  protected get canUpdate() {
    return this.isPermitted(ApiSitePermission.NetworkUpdateAll);
  }

  protected get canUpdateName() {
    return this.isPermitted(ApiSitePermission.NetworkUpdateNetworkName);
  }

  protected get canUpdateKey() {
    return this.isPermitted(ApiSitePermission.NetworkUpdatePreSharedKey);
  }

  protected get canSwitch() {
    return this.isPermitted(ApiSitePermission.NetworkUpdateIsEnabled);
  }

  protected get hasGuestPortalChoice() {
    const { authenticationLevel } = this.network.security;
    return (
      authenticationLevel === SecurityLevelEnum.OPEN ||
      (authenticationLevel === SecurityLevelEnum.NETWORK_PASSWORD && this.network.type === NetworkTypeEnum.GUEST)
    );
  }

  /** Also runs when the user returns from a sub-page, which may have changed the displayed settings. */
  ionViewWillEnter() {
    this.networkForm.setValue(this.getFormValues(), { emitEvent: false });
    this.setSecurityItems();
    this.verifyChanges();
  }

  modifyAuthServers() {
    void this.navController.navigateForward(['authentication-servers'], {
      relativeTo: this.route,
      state: { configType: RadiusConfigTypeEnum.NETWORK },
    });
  }

  protected getRadiusProfileErrorStr() {
    return this.radiusProfileItems.length ? this.getErrorStr('radiusProfile') : 'profiles.radius.select.none';
  }

  protected getServerHostLabelText() {
    return this.capabilities.isRadiusServerByHostnameSupported
      ? 'network-overview.security.label-server-host'
      : 'network-overview.security.label-server-ip';
  }

  protected getTitle() {
    return getWirelessNetworkTitle(this.network);
  }

  override applyChanges() {
    // on a site without wired networks, the wireless network must not refer to one
    if (this.networkTopology === NetworkTopologyEnum.WIRELESS) this.network.wiredNetworkId = null;
    super.applyChanges();
  }

  protected async updateNetwork() {
    const { active, wiredNetworkId } = this.network;
    const isWiredNetworkOff = this.networkService
      .getWiredNetworkList()
      ?.some(network => network.id === wiredNetworkId && !network.active);
    const question = {
      message: 'network-overview.text-activate-wireless-warning',
      confirmKey: 'network-overview.button-activate',
    };
    if (active && !this.original.active && isWiredNetworkOff && !(await askPopup(this.popoverController, question)))
      return;
    await this.performNetworkConfiguration();
  }

  protected saveNetworkConfig() {
    return this.isNewNetwork
      ? this.wirelessNetworkDatasource.typedCreate(this.network)
      : this.wirelessNetworkDatasource.typedUpdate(this.network);
  }

  private canEnableOwe() {
    const container = this.networkService.getCachedWiredNetworkContainer();
    return !!container && this.capabilities.canEnableOwe(container, this.original);
  }

  private getFormValues() {
    const { network } = this;
    return {
      active: network.active,
      name: network.ssid ?? '',
      networkType: network.type,
      security: network.security,
      isGuestPortalEnabled: network.isGuestPortalEnabled,
      preSharedKey: network.preSharedKey,
      radiusProfile: this.radiusProfileList.find(({ id }) => id === network.radiusProfileId) ?? null,
      primaryRadiusServerHost: network.radiusServerPrimary.serverHost,
      primaryRadiusSharedSecret: network.radiusServerPrimary.sharedSecret,
    };
  }

  private createForm() {
    const values = this.getFormValues();
    const { original } = this;
    const isTaken = CustomValidators.getCheckForDuplicateValueValidator(
      () => this.networkService.getWirelessNetworkList() ?? [],
      network => network.ssid === original.ssid,
      network => network.ssid,
    );
    const isSecondaryHost = ({ value }: AbstractControl<string>) =>
      value && value === this.network.radiusServerSecondary.serverHost
        ? { [NetworkValidators.Errors.RADIUS_HOST_DUPLICATE_SECONDARY]: true }
        : null;
    const control = <T>(value: T, ...validators: ValidatorFn[]) =>
      new FormControl(value, { nonNullable: true, validators });
    const form = new FormGroup({
      active: control(values.active),
      name: control(values.name, ...NetworkValidators.getNetworkNameValidators(isTaken)),
      networkType: control(values.networkType),
      security: control(values.security),
      isGuestPortalEnabled: control(values.isGuestPortalEnabled),
      preSharedKey: control(values.preSharedKey, this.skipIfStored(NetworkValidators.getPreSharedKeyValidation())),
      radiusProfile: control(values.radiusProfile, Validators.required),
      primaryRadiusServerHost: control(
        values.primaryRadiusServerHost,
        ...NetworkValidators.getRadiusServerValidators(
          this.capabilities.isRadiusServerByHostnameSupported,
          isSecondaryHost,
          original.radiusServerPrimary.storedHost,
        ),
      ),
      primaryRadiusSharedSecret: control(values.primaryRadiusSharedSecret, ({ value }) =>
        this.checkSharedSecret(value),
      ),
    });
    this.bindForm(form.controls);
    return form;
  }

  /**
   * Skips the validators while the password is unchanged: the field may be empty, because the server doesn't always
   * return the stored password.
   */
  private skipIfStored(validators: ValidatorFn[]): ValidatorFn {
    const isStored = (key: string) =>
      !this.isNewNetwork &&
      this.original.security.authenticationLevel === SecurityLevelEnum.NETWORK_PASSWORD &&
      key === this.original.preSharedKey;
    return control => (isStored(control.value) ? null : (Validators.compose(validators)?.(control) ?? null));
  }

  private checkSharedSecret(secret: string) {
    const [isMissing, isTooLong] = [
      !secret && this.network.radiusServerPrimary.isSecretRequired,
      secret.length > RadiusServer.RADIUS_SHARED_SECRET_MAX_LENGTH,
    ];
    return isMissing ? { required: true } : isTooLong ? { maxlength: true } : null;
  }

  private bindForm(controls: WirelessNetworkControls) {
    const { network, original } = this;
    const restoreStored =
      <K extends keyof WirelessNetwork>(name: K) =>
      () =>
        void (network[name] = original[name]);
    const restoreServerSetting = (name: 'serverHost' | 'sharedSecret') => () =>
      void (network.radiusServerPrimary[name] = original.radiusServerPrimary[name]);
    this.bindControl(controls.active, isActive => (network.active = isActive));
    this.bindHideableControl(
      controls.name,
      text => (network.ssid = this.keepStoredSpaces(text, original.ssid)),
      restoreStored('ssid'),
    );
    this.bindHideableControl(controls.preSharedKey, key => (network.preSharedKey = key), restoreStored('preSharedKey'));
    this.bindHideableControl(
      controls.isGuestPortalEnabled,
      isOn => (network.isGuestPortalEnabled = isOn),
      restoreStored('isGuestPortalEnabled'),
    );
    // if the stored profile isn't in the list, it is kept until the user selects another one
    this.bindHideableControl(
      controls.radiusProfile,
      profile => profile && (network.radiusProfileId = profile.id),
      restoreStored('radiusProfileId'),
    );
    this.bindHideableControl(
      controls.primaryRadiusServerHost,
      host => (network.radiusServerPrimary.serverHost = host),
      restoreServerSetting('serverHost'),
    );
    this.bindHideableControl(
      controls.primaryRadiusSharedSecret,
      secret => (network.radiusServerPrimary.sharedSecret = secret),
      restoreServerSetting('sharedSecret'),
    );
    this.bindControl(controls.networkType, type => this.changeType(type));
    this.bindControl(controls.security, security => this.changeSecurity(security));
  }

  override verifyChanges() {
    this.refresh();
    super.verifyChanges();
  }

  /** Shows the fields that the current settings require, and hides the others. */
  private refresh() {
    const { controls } = this.networkForm;
    const { authenticationLevel } = this.network.security;
    const hasServers = authenticationLevel === SecurityLevelEnum.AUTHENTICATION_SERVER;
    this.show(controls.name);
    this.show(controls.preSharedKey, authenticationLevel === SecurityLevelEnum.NETWORK_PASSWORD);
    this.show(controls.isGuestPortalEnabled, this.hasGuestPortalChoice);
    this.show(controls.radiusProfile, hasServers && this.hasRadiusProfilesCapability);
    this.show(controls.primaryRadiusServerHost, hasServers && !this.hasRadiusProfilesCapability);
    this.show(controls.primaryRadiusSharedSecret, hasServers && !this.hasRadiusProfilesCapability);
    this.setWarnings();
  }

  private setSecurityItems() {
    const isFull = (security: NetworkSecurityEnum) =>
      security === NetworkSecurityEnum.ENHANCED_OPEN && this.isMaxWirelessOweNetworksReached;
    this.securityItems = NetworkSecurityEnum.getMembersBySupportedType(this.network.type)
      .filter(security => !isFull(security))
      .map(security => ({ value: security, id: security.getId()!, label: security.getStr() }));
  }

  private changeType(type: NetworkTypeEnum) {
    const { network, original } = this;
    network.type = type;
    WiredNetworkMetaData.applyDefaultWirelessAccessControl(network);
    network.assignDefaultIpAddressingMode();
    this.setSecurityItems();
    const offered = this.securityItems.map(({ value }) => value);
    if (!offered.includes(network.security))
      this.networkForm.controls.security.setValue(offered.includes(original.security) ? original.security : offered[0]);
  }

  private changeSecurity(security: NetworkSecurityEnum) {
    this.network.security = security;
    if (this.isNewNetwork) this.proposeGuestPortal();
  }

  private proposeGuestPortal() {
    this.network.isGuestPortalEnabled = this.network.security.authenticationLevel === SecurityLevelEnum.OPEN;
    this.networkForm.controls.isGuestPortalEnabled.setValue(this.network.isGuestPortalEnabled, { emitEvent: false });
  }

  private setWarnings() {
    const { network } = this;
    this.securityWarnings = [];
    if (network.type === NetworkTypeEnum.GUEST && this.isMaxWirelessOweNetworksReached)
      this.securityWarnings.push('network-overview.max-wireless-owe-networks-reached-message');
    if (this.capabilities.isWifi6ESupported && network.isAvailableOn6GHzRadioBand && !network.security.isWpa3Enabled) {
      this.securityWarnings.push('network-overview.warning-security-wpa3-wifi-6GHz');
      if (network.radioFrequencyBand === BandCombinationEnum.BAND_6GHZ_ONLY)
        this.securityWarnings.push('network-overview.warning-security-wpa3-wifi-6Hz-only-deactivation');
    }
    this.guestPortalActiveInWiredNetworkBanner = this.getGuestPortalBanner();
  }

  private getGuestPortalBanner(): WarningRowOptions | undefined {
    const guestNetwork = this.networkService.getCachedMetaData()?.guestWiredNetwork;
    if (this.network.type !== NetworkTypeEnum.GUEST || !guestNetwork || !this.network.isAssociatedToGuestWiredNetwork)
      return undefined;
    const routerLink = [
      '/site',
      this.selectedSiteService.getSelectedId(),
      'network',
      NetworksRoutePathEnum.WIRED_OVERVIEW,
      guestNetwork.id,
    ];
    return {
      testId: 'network-guest-portal-active-in-wired-network-banner',
      text: {
        textTemplate: 'wired-network-common.banner-guest-portal-active-in-wired-network',
        replace: { networkName: { text: guestNetwork.getName(), isEntityName: true } },
      },
      anchor: { text: guestNetwork.getName(), anchorProps: { routerLink } },
    };
  }

  private initMoreOptions(hasAccessPoints: boolean) {
    const { capabilities, network } = this;
    this.moreOptions = [];
    this.addOption(
      'network-ip-assignment',
      'qv-ipaddress',
      'network-overview.link-ip-assignment',
      () => this.getIpAddressAssignmentDescription(),
      'network-overview-link-ip-address-assignment',
    );
    if (!capabilities.isPoliciesSupported)
      this.addOption(
        'network-schedule',
        'qv-schedule-play',
        'network-overview.edit-schedule',
        () => this.getScheduleDescriptionLabel(),
        'network-overview-add-network-access-schedule-button-link',
      );
    else if (!this.isNewNetwork)
      this.addOption(
        'network-effective-schedule',
        'qv-schedule-play',
        'network-overview.view-effective-schedule',
        () => this.getEffectiveScheduleDescriptionLabel(),
        'network-overview-effective-schedule-button-link',
      );
    this.addOption(
      'bandwidth-usage',
      'qv-speed',
      'network-overview.link-bandwidth-usage',
      () => this.getBandwidthDescriptiveLabel(),
      'network-overview-bandwidth-usage-button-link',
    );
    this.addOption(
      'wireless-network-access-control',
      'qv-key',
      'network-overview.link-network-access-control',
      () => this.getNetworkAccessControl(),
      'network-overview-network-acl-button-link',
    );
    if (network.radioFrequencyBand)
      this.addOption(
        'network-wireless-options',
        'qv-wireless',
        'network-overview.link-wireless-options',
        () => network.radioFrequencyBand?.getDescription() ?? '',
        'network-overview-wireless-options-button-link',
      );
    if (hasAccessPoints) {
      this.addOption(
        'network-wireless-assignment',
        'qv-network-assignment',
        'network-overview.link-network-assignment.title',
        'network-overview.link-network-assignment.description',
        'network-overview-network-assignment-button-link',
      );
    }
    const hasServices = network.currentNetworkSharedServices.length + network.otherNetworkSharedServices.length > 0;
    if (capabilities.isSharedServicesSupported && network.isSharedServicesSupported && hasServices) {
      this.addOption(
        'network-shared-services',
        'qv-shared-services',
        'network-overview.link-shared-services.title',
        'network-overview.link-shared-services.description',
        'network-overview-network-shared-services-link',
      );
    }
  }

  private getIpAddressAssignmentDescription(): string {
    const { ipAddressingMode, useVlan, vlanId, wiredNetworkId } = this.network;
    if (ipAddressingMode.shown === IpAddressingModeEnum.NETWORK) {
      if (this.networkTopology === NetworkTopologyEnum.WIRELESS && useVlan && vlanId)
        return this.translateService.instant('network-overview.label-same-as-vlan', { vlanId });
      const wired =
        this.networkTopology === NetworkTopologyEnum.WIRELESS_AND_WIRED &&
        this.networkService.getWiredNetworkList()?.find(({ id }) => id === wiredNetworkId);
      if (wired)
        return this.translateService.instant('network-overview.label-same-as-network', {
          networkName: wired.name,
          vlanId: wired.vlanId,
        });
    }
    return ipAddressingMode.getStr();
  }

  private getScheduleDescriptionLabel() {
    this.scheduleSummaryService.initSchedule(this.network.schedule);
    return this.scheduleSummaryService.getScheduleSummaryScheduleStr();
  }

  /** Returns the name of the policy that sets the schedule. */
  private getEffectiveScheduleDescriptionLabel() {
    const { networkActivationEffectivePolicy } =
      this.networkService.getWirelessNetworkList()?.find(({ id }) => id === this.networkId) ?? this.original;
    const policy = networkActivationEffectivePolicy?.policy;
    return policy ? policy.getName() || policy.policyType.getStr() : 'network-overview.schedule.text-always-available';
  }

  private getBandwidthDescriptiveLabel() {
    return this.network.isBandwidthLimitEnabled
      ? this.network.bandwidthLimitMode.getTitle()
      : 'network-bandwidth-usage.unlimited-bandwidth-text';
  }

  private getNetworkAccessControl() {
    const { allowList, isRestrictedAccess } = this.network;
    const texts = [isRestrictedAccess ? 'network-access-control.restricted' : 'network-access-control.unrestricted'];
    if (allowList?.isAllowListEnabled) texts.push('network-access-control.allowed-client-only');
    return texts.map((text): string => this.translateService.instant(text)).join(', ');
  }
}

type WirelessNetworkControls = NetworkWirelessOverviewPage['networkForm']['controls'];

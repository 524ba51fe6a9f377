import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, viewChild } from '@angular/core';
import { FormControl, FormsModule, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { copyToEdit, isChanged } from '@common/backend/copy-to-edit';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { RadiusConfigTypeEnum } from '@common/guest-portal/radius-config-type-enum';
import { RadiusServer } from '@common/guest-portal/radius-server';
import { RadiusServersForm } from '@common/guest-portal/radius-servers-form';
import type { WiredNetwork } from '@common/networks/wired-network';
import type { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import { EthernetPortTaggingEnum } from '@common/ports/ethernet-port-tagging-enum';
import { NetworkPersonalityEnum } from '@common/ports/network-personality-enum';
import type { PoeSchedule } from '@common/ports/poe-schedule';
import { PortAccessControlSettingsDatasource } from '@common/ports/port-access-control-settings.datasource';
import { PortAuthenticationTypeEnum } from '@common/ports/port-authentication-type-enum';
import { ScheduleSummaryComponent } from '@common/schedules/schedule-summary.component';
import { ApiSitePermission } from '@common/wire/access';
import { HIDDEN_TEXT, InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { injectPermission } from '@mobile/site/inject-permission';
import { PORT_EDITOR, POWER_SCHEDULE_EDITOR } from '@mobile/site/port-editors';
import { PowerScheduleService } from '@mobile/site/power-schedule.service';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { concat, EMPTY, Subscription, toArray } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { LinkedWarningComponent } from '../linked-warning.component';
import { PortEditorPageBase } from '../port-editor-page-base';
import { PortNetworksComponent } from '../port-networks.component';
import { PortPowerScheduleComponent } from '../port-power-schedule.component';
import { PortSecurityComponent } from '../port-security.component';

const { TAGGED, UNTAGGED } = EthernetPortTaggingEnum;

/** The network or internet connection of an uplink port. */
interface UplinkNetwork {
  id: string;
  networkTitle: string;
  network: string;
  path: string;
  vlanTitle: string;
  vlanId?: number | null;
  /** Undefined if the user can choose the tagging. */
  tagging?: EthernetPortTaggingEnum;
}

/** The editor of a port of a switch, a gateway or an access point. */
@Component({
  selector: 'app-port-details',
  imports: [
    PAGE_PARTS,
    FormsModule,
    InputFieldComponent,
    LinkItemBlockComponent,
    LinkedWarningComponent,
    NgTemplateOutlet,
    PortNetworksComponent,
    PortPowerScheduleComponent,
    PortSecurityComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    ScheduleSummaryComponent,
    StaticFieldComponent,
    ToggleBlockComponent,
  ],
  providers: [PORT_EDITOR, POWER_SCHEDULE_EDITOR],
  templateUrl: './port-details.page.html',
  styleUrl: '../port-editor.scss',
})
export class PortDetailsPage extends PortEditorPageBase {
  private readonly powerScheduleService = inject(PowerScheduleService);
  private readonly portAccessControlSettingsDatasource = inject(PortAccessControlSettingsDatasource);
  private readonly route = inject(ActivatedRoute);
  protected readonly canUpdateRadius = injectPermission(ApiSitePermission.PortAccessControlSettingsUpdateAll);
  private readonly powerSchedule = viewChild(PortPowerScheduleComponent);

  protected readonly restrictionTexts = 'port-details';
  protected readonly headerOptions: HeaderOptions = {
    headerTitleKey: 'port-details.title',
    backButtonDefaultHref: this.backTo,
    hasAlertsButton: true,
    onDiscardChanges: () => this.discardChanges(),
  };
  protected readonly maxHostLength = RadiusServer.RADIUS_SERVER_HOST_MAX_LENGTH;
  protected readonly maxSecretLength = RadiusServer.RADIUS_SHARED_SECRET_MAX_LENGTH;
  protected readonly hiddenText = HIDDEN_TEXT;
  protected readonly authenticationTypes = PortAuthenticationTypeEnum;
  protected readonly parentTrunkPort = (this.deviceStack ?? this.device).config.trunkPorts.findTrunkPort(
    this.port.trunkNumber,
  );
  protected readonly portLabel = InventoryFormatterService.getPortOfMemberName(
    this.translateService,
    this.device,
    this.port,
  );

  protected readonly authenticationType = new FormControl(this.port.portAuthenticationType, { nonNullable: true });
  protected readonly isMacAuthenticationEnabled = new FormControl(this.port.isMacAuthenticationEnabled, {
    nonNullable: true,
  });
  protected readonly portAuthenticationTypeItems = PortAuthenticationTypeEnum.members.map(
    (value): RadioItem<PortAuthenticationTypeEnum> => {
      return { value, id: String(value.id), label: value.getStr(), descriptiveLabel: value.getDescription() };
    },
  );
  protected readonly portManagementVlanItems = [
    { id: 'untagged', value: UNTAGGED, label: 'port-details.management-vlan.untagged' },
    { id: 'tagged', value: TAGGED, label: 'port-details.management-vlan.tagged' },
  ];
  protected radiusForm?: RadiusServersForm;
  protected poeSchedule?: PoeSchedule;
  private radiusChanges?: Subscription;

  constructor() {
    super();
    this.bindControl(this.portForm.controls.active, () => this.validateServers());
    this.bindControl(this.authenticationType, type => this.setAuthenticationType(type));
    this.bindControl(this.isMacAuthenticationEnabled, isOn => (this.port.isMacAuthenticationEnabled = isOn));
    if (this.canConfigurePortAuthentication) {
      this.readOnce(this.portAccessControlSettingsDatasource.getOnce(), record => {
        this.portManagementService.setPortAccessControlSettings(copyToEdit(record.getPortBasedAccessControlSettings()));
        this.openRadiusForm();
      });
    }
    this.powerScheduleService.saveOnLeave = false;
  }

  get port() {
    return this.portManagementService.getEthernetPort()!;
  }

  /** Always the device, never its stack: the members of a stack can support different security settings. */
  override get deviceEntity() {
    return this.device;
  }

  /**
   * Whether networks can be assigned to the port. False if it belongs to a link aggregation, receives mirrored traffic
   * or connects to another device.
   */
  protected override get carriesNetworks() {
    const { hasTrunkAssigned, isDestinationMirroringPort, isDirectlyConnectedToDevice } = this.port;
    return !hasTrunkAssigned && !isDestinationMirroringPort && !isDirectlyConnectedToDevice;
  }

  protected get connectedDeviceName() {
    const isOtherStack = !this.device.isSameStack(this.port.directlyConnectedStackId);
    return this.inventoryFormatterService.getFormattedNameInPort(this.port, isOtherStack);
  }

  protected get canConfigurePortAuthentication() {
    return !!this.device.capabilities.has.wiredPortBasedAuthentication && this.port.canEditAuthentication;
  }

  protected get canEditManagementVlan() {
    return !!this.port.capabilities.editableManagementVlanMapping;
  }

  protected get canHavePowerManagement() {
    return !!this.port.capabilities.editablePoePowerManagement;
  }

  protected get isVoiceSupported() {
    return this.port.isVoiceClientConnected && !!this.device.capabilities.has.voiceNetwork;
  }

  override get canConfigureStormControl() {
    return super.canConfigureStormControl && !this.port.hasTrunkAssigned;
  }

  protected get isValid() {
    return (
      this.portForm.valid &&
      (!this.isRadiusNeeded || this.hasUnchangedServers || this.radiusForm?.formGroup.valid !== false)
    );
  }

  protected get uplinkNetwork(): UplinkNetwork | undefined {
    const { personality, wan } = this.port;
    const management = this.wiredNetworkList?.find(({ isManagement }) => isManagement);
    if (personality === NetworkPersonalityEnum.LAN && this.canEditManagementVlan && management) {
      const path = `${NetworksRoutePathEnum.WIRED_OVERVIEW}/${encodeURIComponent(management.id)}`;
      return {
        id: management.id,
        networkTitle: `${STATUS_TEXTS}.title-management-network`,
        network: management.name,
        path,
        vlanTitle: `${STATUS_TEXTS}.title-management-vlan`,
        vlanId: management.vlanId,
      };
    }
    if (personality !== NetworkPersonalityEnum.WAN || !wan) return undefined;
    const path = `${NetworksRoutePathEnum.WAN}/${encodeURIComponent(wan.id)}`;
    const tagging = wan.vlanTagged ? TAGGED : UNTAGGED;
    return {
      id: wan.id,
      networkTitle: `${STATUS_TEXTS}.wan.title-uplink-network-name`,
      network: wan.name,
      path,
      vlanTitle: `${STATUS_TEXTS}.wan.title-vlan`,
      vlanId: wan.vlanId,
      tagging,
    };
  }

  protected get managementVlanTagging() {
    const management = this.wiredNetworkList?.find(({ isManagement }) => isManagement);
    return management && this.port.customMappingTaggedWiredNetworkIds.includes(management.id) ? TAGGED : UNTAGGED;
  }

  /** Also runs when the user returns from a sub-page, which may have changed the port, the servers or the schedule. */
  ionViewDidEnter() {
    this.openRadiusForm();
    this.powerSchedule()?.refresh();
    if (this.port.isPoeConfigurationOrScheduleSupported) {
      this.powerScheduleService.readPoeSchedule().subscribe({
        next: poeSchedule => {
          this.poeSchedule = poeSchedule;
          this.verifyChanges();
        },
        error: () => undefined,
      });
    }
    this.verifyChanges();
  }

  verifyChanges() {
    this.changeDetected =
      this.isPortChanged || this.areServersChanged || this.powerScheduleService.hasChangesDetected();
  }

  applyChanges() {
    const { device, port } = this;
    // creates both requests before the first one is sent. Each request goes to the site that is selected when the
    // request is created, and the user may open another site in the meantime.
    const servers = this.areServersChanged
      ? this.portAccessControlSettingsDatasource.update(this.portManagementService.getPortAccessControlSettings())
      : EMPTY;
    const changed = this.isPortChanged ? this.inventoryDatasource.typedUpdate(device) : EMPTY;
    void this.submitService.submitAndGoBack({
      // sends the requests one after another, and stops at the first failure
      request: concat(this.powerScheduleService.save(), servers, changed).pipe(toArray()),
      reload: this.reloadDevices,
      name: port.getDisplayName(),
      logText: 'Update port failed',
      backTo: this.backTo,
    });
  }

  protected onPortManagementVlanChange(tagging: EthernetPortTaggingEnum) {
    const isUntagged = (network: WiredNetwork) => tagging === UNTAGGED && !!network.isManagement;
    const networks = this.wiredNetworkList ?? [];
    this.portForm.controls.portNetworkMapping.setValue({
      untaggedNetworkId: networks.find(isUntagged)?.id ?? null,
      taggedNetworkIdList: networks.filter(network => !isUntagged(network)).map(({ id }) => id),
    });
  }

  protected gotoLinkAggregationDetails() {
    void this.navController.navigateForward(
      this.inventoryNavigationService.getDeviceTrunkPortDetailsPath(this.device.id, this.port.trunkNumber!),
    );
  }

  protected gotoUplinkNetwork({ path }: UplinkNetwork) {
    void this.navController.navigateForward(`${this.sitePath}/network/${path}`);
  }

  protected goToSwitchRadiusPage() {
    this.open('authentication-servers', {
      configType: RadiusConfigTypeEnum.PORT_CONFIG,
      showNetworkAccessAttributes: false,
    });
  }

  protected gotoPowerSchedule() {
    this.open('port-power-management/power-schedule');
  }

  protected modifyPowerManagement() {
    this.open('port-power-management');
  }

  protected override get hasEditableNetworks() {
    return !!this.port.capabilities.editableNetworkMapping;
  }

  private get isRadiusNeeded() {
    return this.canConfigurePortAuthentication && this.port.isActive && this.port.isAccessControlEnabled;
  }

  /**
   * Whether access control was already enabled and the user hasn't changed its authentication servers. Invalid servers
   * then don't prevent the user from saving other changes, because the user may not be allowed to correct the servers.
   */
  private get hasUnchangedServers() {
    const { isActive, isAccessControlEnabled } = this.portManagementService.originalPort as EthernetPortStatus;
    return isActive && isAccessControlEnabled && !this.areServersChanged;
  }

  private get areServersChanged() {
    const settings = this.portManagementService.getPortAccessControlSettings();
    return this.isRadiusNeeded && !!settings && isChanged(settings);
  }

  private setAuthenticationType(type?: PortAuthenticationTypeEnum) {
    this.port.portAuthenticationType = type;
    if (this.device.capabilities.hasWiredPortBaseAuthenticationSupportOnly)
      this.port.isMacAuthenticationEnabled = false;
    this.validateServers();
  }

  private validateServers() {
    // only dirty fields show their errors, for example that a server is required now that access control is enabled
    this.radiusForm?.formGroup.markAsDirty();
    this.radiusForm?.setNeeded(this.isRadiusNeeded);
  }

  private openRadiusForm() {
    const settings = this.portManagementService.getPortAccessControlSettings();
    if (!settings) return;
    const radiusForm = new RadiusServersForm(settings, this.capabilities.isRadiusServerByHostnameSupported);
    // errors that were visible in the previous form stay visible
    if (this.radiusForm?.formGroup.dirty) radiusForm.formGroup.markAllAsDirty();
    radiusForm.setNeeded(this.isRadiusNeeded);
    this.radiusChanges?.unsubscribe();
    this.radiusChanges = radiusForm.formGroup.valueChanges.subscribe(() => {
      radiusForm.writeTo(settings);
      this.verifyChanges();
    });
    this.radiusForm = radiusForm;
    this.verifyChanges();
  }

  /**
   * Opens a sub-page. The path is relative because this page has two URLs: one with the tab bar, and one without it.
   */
  private open(path: string, state?: object) {
    void this.navController.navigateForward(path.split('/'), { relativeTo: this.route, state });
  }
}

const STATUS_TEXTS = 'inventory.details.port-status';

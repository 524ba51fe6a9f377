import { Directive, inject, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { CustomValidators, setInUse } from '@common/core/custom-validators';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { deepEqual } from '@common/core/records';
import { DeviceDetailsDatasource } from '@common/devices/device-details.datasource';
import type { DeviceForwardingTable } from '@common/devices/device-forwarding-table';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { NetworkValidators } from '@common/networks/network-validators';
import type { WiredNetwork } from '@common/networks/wired-network';
import { EthernetPortConfig, PortNetworkMapping } from '@common/ports/ethernet-port-config';
import { PortNetworkWarningEnum } from '@common/ports/port-network-warning-enum';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import type { HeaderOptions } from '@mobile/blocks/header.component';
import { DeletedElsewhere } from '@mobile/shell/deleted-elsewhere';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { PortManagementService } from '@mobile/site/port-management.service';
import { TranslateService } from '@ngx-translate/core';
import { Observable, of } from 'rxjs';

import { PortSecurityBase } from './port-security-base';

/**
 * Base class of the editors of a port and of a link aggregation. The fields write the user's changes into a copy of the
 * device, which the sub-pages share. "Done" saves the copy; leaving in any other way discards it.
 */
@Directive()
export abstract class PortEditorPageBase extends PortSecurityBase implements OnInit {
  protected readonly portManagementService = inject(PortManagementService);
  protected readonly inventoryService = inject(InventoryService);
  protected readonly inventoryNavigationService = inject(InventoryNavigationService);
  protected readonly inventoryFormatterService = inject(InventoryFormatterService);
  protected readonly inventoryDatasource = inject(InventoryDatasource);
  protected readonly permissionsService = inject(PermissionsService);
  protected readonly navController = inject(NavController);
  protected readonly submitService = inject(SubmitService);
  protected readonly translateService = inject(TranslateService);
  protected readonly logger = inject(Logger);
  private readonly deviceDetailsDatasource = inject(DeviceDetailsDatasource);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly deletedElsewhere = new DeletedElsewhere();
  private readonly screen = injectScreenVisibility();

  readonly device = this.portManagementService.device;
  protected readonly deviceStack = this.portManagementService.deviceStack;
  protected readonly maxNameLength = CustomValidators.PORT_NAME_MAX_LENGTH;
  protected readonly backTo = this.inventoryNavigationService.getDeviceEntityDetailsPathFromDevice(this.device);
  protected abstract readonly headerOptions: HeaderOptions;
  /** Prefix of the translation keys for warnings about restricted networks. */
  protected abstract readonly restrictionTexts: string;

  readonly portForm;
  wiredNetworkList?: WiredNetwork[];
  networkRestrictionWarning = '';
  changeDetected = false;
  private deviceDetails?: DeviceForwardingTable;

  constructor() {
    super();
    const port = this.virtualPort;
    const {
      isActive,
      name,
      isUntrustedProtectionsEnabled,
      isProtectedPortEnabled,
      isBpduGuardEnabled,
      stormControlEnabled,
    } = port;
    this.portForm = new FormGroup({
      active: new FormControl(isActive, { nonNullable: true }),
      name: new FormControl(name, { nonNullable: true, validators: CustomValidators.getVirtualPortNameValidation() }),
      securityProtections: new FormControl(isUntrustedProtectionsEnabled, { nonNullable: true }),
      isProtectedPortEnabled: new FormControl(isProtectedPortEnabled, { nonNullable: true }),
      isBpduGuardEnabled: new FormControl(isBpduGuardEnabled, { nonNullable: true }),
      stormControlEnabled: new FormControl(stormControlEnabled, { nonNullable: true }),
      portNetworkMapping: new FormControl<PortNetworkMapping>(
        { untaggedNetworkId: null, taggedNetworkIdList: [] },
        { nonNullable: true },
      ),
    });
    const { controls } = this.portForm;
    const writeNetworks = ({ untaggedNetworkId, taggedNetworkIdList }: PortNetworkMapping) => {
      port.customMappingUntaggedWiredNetworkId = untaggedNetworkId ?? '';
      port.customMappingTaggedWiredNetworkIds = [...taggedNetworkIdList];
    };
    setInUse(controls.portNetworkMapping, isActive);
    this.bindControl(controls.active, isOn => {
      port.isActive = isOn;
      setInUse(controls.portNetworkMapping, isOn);
      const {
        customMappingUntaggedWiredNetworkId: untaggedNetworkId,
        customMappingTaggedWiredNetworkIds: taggedNetworkIdList,
      } = this.portManagementService.originalPort;
      if (controls.portNetworkMapping.dirty)
        writeNetworks(isOn ? controls.portNetworkMapping.value : { untaggedNetworkId, taggedNetworkIdList });
    });
    this.bindControl(controls.name, text => port.setName(text));
    this.bindControl(controls.securityProtections, isOn =>
      this.updatePortSecurity(port, { ...port, isUntrustedProtectionsEnabled: isOn }),
    );
    this.bindControl(controls.isProtectedPortEnabled, isOn =>
      this.updatePortSecurity(port, { ...port, isProtectedPortEnabled: isOn }),
    );
    this.bindControl(controls.isBpduGuardEnabled, isOn =>
      this.updatePortSecurity(port, { ...port, isBpduGuardEnabled: isOn }),
    );
    this.bindControl(controls.stormControlEnabled, isOn => (port.stormControlEnabled = isOn));
    this.bindControl(controls.portNetworkMapping, writeNetworks);
    this.readOnce(this.readWiredNetworks(), networks => this.setWiredNetworks(networks));
    this.readOnce(this.deviceDetailsDatasource.getOnceByDeviceId(this.device.id), record => {
      this.deviceDetails = record.getDeviceDetails();
      this.computeWarnings();
    });
  }

  ngOnInit() {
    this.screen.whileVisible(() => {
      // the user may have changed the networks on another page
      const networks = this.networkService.getWiredNetworkList();
      if (networks) this.setWiredNetworks(networks);
      return this.inventoryService.getDataInitializedObservable().subscribe(() => this.checkDeletion());
    });
  }

  /** The copy of the port or the link aggregation that the user edits. */
  get virtualPort(): EthernetPortConfig {
    return this.portManagementService.getPort()!;
  }

  get deviceEntity() {
    return this.deviceStack ?? this.device;
  }

  get canUpdate() {
    return this.isPermitted(ApiSitePermission.InventoryUpdateAll);
  }

  get networkMappingError() {
    return NetworkValidators.getPortNetworkMappingErrorStr(this.portForm.controls.portNetworkMapping.errors);
  }

  get nameError() {
    return CustomValidators.getErrorStr(this.portForm.controls.name.errors);
  }

  get canConfigureStormControl() {
    return !!this.device.capabilities.has.stormControl && !this.virtualPort.isDirectlyConnectedToDevice;
  }

  abstract verifyChanges(): void;

  discardChanges() {
    void this.submitService.leave(this.backTo);
  }

  /** Opens the connected device, if it is still on the site. */
  gotoDeviceDetails() {
    const device = this.inventoryService.findDeviceById(this.virtualPort.directlyConnectedDeviceId);
    if (device)
      void this.navController.navigateForward(
        this.inventoryNavigationService.getDeviceEntityDetailsPathFromDevice(device),
      );
  }

  /** Reloads devices and stacks together, because a stack contains its members and their ports. */
  protected readonly reloadDevices = () => this.inventoryService.combinedInventoryDatasource.forceRefreshObservable();

  protected isPermitted(permission: ApiSitePermission) {
    return this.permissionsService.has(permission);
  }

  protected get sitePath() {
    return sitePath(this.selectedSiteService.getSelectedId());
  }

  protected get isPortChanged() {
    return !deepEqual(
      this.portManagementService.originalPort.prepareData(),
      this.portManagementService.getPort()!.prepareData(),
    );
  }

  protected get hasEditableNetworks() {
    return true;
  }

  /** Whether the page shows the networks of an active port. Hidden networks aren't validated. */
  protected get carriesNetworks() {
    return !this.virtualPort.isDirectlyConnectedToDevice;
  }

  /**
   * Calls `write` each time the user changes the field. Unchanged fields aren't written, so they keep their stored
   * values.
   */
  protected bindControl<T>(control: FormControl<T>, write: (value: T) => void) {
    control.valueChanges.pipe(takeUntilDestroyed()).subscribe(value => {
      write(value);
      this.computeWarnings();
      this.verifyChanges();
    });
  }

  protected readOnce<T>(source: Observable<T>, handle: (value: T) => void) {
    source
      .pipe(takeUntilDestroyed())
      .subscribe({ next: handle, error: (error: unknown) => this.logger.error(describeError(error)) });
  }

  protected setWiredNetworks(networks: WiredNetwork[]) {
    const { portNetworkMapping } = this.portForm.controls;
    this.wiredNetworkList = networks;
    const mapping = this.virtualPort.getAdjustedPortNetworkMapping(networks);
    if (portNetworkMapping.pristine) portNetworkMapping.reset(mapping, { emitEvent: false });
    // while the port is switched off, only the field contains the user's choice
    else if (portNetworkMapping.enabled) portNetworkMapping.setValue(mapping);
    if (this.hasEditableNetworks && this.carriesNetworks) {
      portNetworkMapping.setValidators(
        NetworkValidators.portNetworkMappingValidator(() =>
          networks.map(({ id, active }) => ({ id, isActive: active })),
        ),
      );
      portNetworkMapping.updateValueAndValidity({ emitEvent: false });
    }
    this.computeWarnings();
  }

  /**
   * Whether the port still exists. Overridden for link aggregations, which can be deleted while their device remains.
   */
  protected isPortListed() {
    return true;
  }

  private checkDeletion() {
    const isDeviceListed = !!this.inventoryService.getDeviceContainer()?.getEntity(this.device.id);
    this.deletedElsewhere.check({
      isListed: isDeviceListed && this.isPortListed(),
      name: isDeviceListed ? this.virtualPort.getDisplayName() : this.device.name,
      hasChanges: this.changeDetected,
      backTo: isDeviceListed ? this.backTo : `${this.sitePath}/tabs/inventory/device-list`,
    });
  }

  private readWiredNetworks(): Observable<WiredNetwork[]> {
    const cached = this.networkService.getWiredNetworkList();
    return cached ? of(cached) : this.networkService.getWiredNetworkListOnce();
  }

  private computeWarnings() {
    const { portNetworkMapping, securityProtections } = this.portForm.controls;
    if (!this.wiredNetworkList || !this.hasEditableNetworks) return;
    this.computeSecurityProtectionsAllNetworksWarning(securityProtections.value, portNetworkMapping.value);
    if (!this.deviceDetails || !this.device.capabilities.has.wiredNetworkAcl) return;
    const isLocked = !!this.deviceDetails.getAllowList(this.portManagementService.getPort()!)?.isAllowListEnabled;
    const warning = EthernetPortConfig.getNetworkRestrictionWarning(
      portNetworkMapping.value,
      isLocked,
      this.networkService.getWiredNetworkList() ?? this.wiredNetworkList,
    );
    this.networkRestrictionWarning = warning ? `${this.restrictionTexts}.${RESTRICTION_TEXTS[warning]}` : '';
  }
}

const RESTRICTION_TEXTS: Record<PortNetworkWarningEnum, string> = {
  [PortNetworkWarningEnum.MULTIPLE_NETWORKS_AND_LOCKED]: 'restricted-network-not-applied-multiple-network-locked',
  [PortNetworkWarningEnum.MULTIPLE_NETWORKS]: 'restricted-network-not-applied-multiple-network',
  [PortNetworkWarningEnum.LOCKED]: 'restricted-network-not-applied-locked',
};

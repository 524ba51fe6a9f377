import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, FormsModule, ReactiveFormsModule } from '@angular/forms';
import { AppLocale } from '@common/core/app-locale';
import { CustomValidators } from '@common/core/custom-validators';
import { AccessPointLightsEnum } from '@common/devices/access-point-lights-enum';
import { DeviceTypeEnum } from '@common/devices/device-type-enum';
import { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { RadioConfiguration } from '@common/devices/radio-configuration';
import { RadioManagementDatasource } from '@common/devices/radio-management.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { AlertStatusComponent } from '@mobile/blocks/alert-status.component';
import { DeviceMoreActionEnum } from '@mobile/blocks/device-more-action-enum';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { InputSegmentSelectComponent } from '@mobile/blocks/fields/input-segment-select.component';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { FontResizeTextComponent } from '@mobile/blocks/font-resize-text.component';
import { KeepTallestDirective } from '@mobile/blocks/keep-tallest.directive';
import { DelayFramesDirective } from '@mobile/blocks/delay-frames.directive';
import { LinkItem } from '@mobile/blocks/link-item-block.component';
import { MoreMenuItem } from '@mobile/blocks/more-menu-pop-over.component';
import { TextLink, TextWithLinksComponent } from '@mobile/blocks/text-with-links.component';
import { AppUpdateService } from '@mobile/shell/app-update.service';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { EMPTY, filter, Observable, tap } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceConnectionComponent } from '../device-connection.component';
import { DeviceDescriptionComponent } from '../device-description.component';
import { DeviceDetailsPageBase } from '../device-details-page-base';
import { DeviceLanSummaryComponent } from '../device-lan-summary.component';
import { DevicePoeSummaryComponent } from '../device-poe-summary.component';
import { EthernetPortSelectionContentComponent } from '../ethernet-port-selection-content.component';
import { NetworkToolsComponent } from '../network-tools.component';
import { PortMirroringActivatedComponent } from '../port-mirroring-activated.component';
import { DeviceRadiosComponent } from './device-radios.component';

interface DeviceForm {
  name: FormControl<string>;
  ledMode: FormControl<AccessPointLightsEnum>;
}

const lightItem = (lights: AccessPointLightsEnum, texts: string): RadioItem<AccessPointLightsEnum> => ({
  id: lights.getId()!,
  value: lights,
  label: `access-point-lights.${texts}.label`,
  descriptiveLabel: `access-point-lights.${texts}.description`,
});

/** The screen of an access point, a switch or a gateway. A member of a stack is shown on the screen of the stack. */
@Component({
  selector: 'app-device-details',
  imports: [
    PAGE_PARTS,
    AlertStatusComponent,
    DeviceConnectionComponent,
    DeviceDescriptionComponent,
    DeviceLanSummaryComponent,
    DevicePoeSummaryComponent,
    DeviceRadiosComponent,
    EthernetPortSelectionContentComponent,
    FontResizeTextComponent,
    FormsModule,
    InputFieldComponent,
    InputSegmentSelectComponent,
    KeepTallestDirective,
    DelayFramesDirective,
    NetworkToolsComponent,
    PortMirroringActivatedComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    TextWithLinksComponent,
  ],
  templateUrl: './device-details.page.html',
  styleUrl: '../device-details.scss',
})
export class DeviceDetailsPage extends DeviceDetailsPageBase {
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly radioManagementDatasource = inject(RadioManagementDatasource);
  private readonly appUpdateService = inject(AppUpdateService);

  readonly deviceId = this.route.snapshot.paramMap.get('id') ?? '';
  protected readonly lightItems = [
    lightItem(AccessPointLightsEnum.LED_ON, 'normal'),
    lightItem(AccessPointLightsEnum.LED_QUIET, 'quiet'),
  ];
  protected readonly viewDetailsLinks: TextLink[] = [
    { id: 'linkAlerts', text: this.translate('alert-status.link-alerts'), onclick: () => this.showAppUpdateAlert() },
  ];
  protected readonly maxNameSize = CustomValidators.DEVICE_NAME_MAX_LENGTH;
  device?: InventoryDevice;
  formGroup?: FormGroup<DeviceForm>;
  protected radioLinkItems: LinkItem[] = [];
  protected siteRadioManagement?: RadioConfiguration;

  protected canUpdateDevice() {
    return this.isPermitted(ApiSitePermission.InventoryUpdateAll);
  }

  protected canUpdateLedMode() {
    return this.isPermitted(ApiSitePermission.InventoryUpdateLedMode);
  }

  gotoUplinkEntity(uplinkId: string) {
    if (!this.device?.capabilities.has.advancedGateway) this.gotoDeviceDetails(uplinkId);
    else
      void this.navController.navigateForward(this.getPath('network', NetworksRoutePathEnum.WAN, uplinkId, 'overview'));
  }

  protected getWanAddress({ ipAddress, activeIpAssignmentScheme }: InventoryDevice) {
    return AppLocale.inBrackets(this.translate(activeIpAssignmentScheme.getStr()), {
      before: ipAddress.getCIDRAddressStr(),
    });
  }

  protected getAppUpdateAlert() {
    return this.appUpdateService.getAppUpdateAlert();
  }

  protected initContent() {
    // ignores other devices: if the user opens another device, it is selected before this screen is hidden
    const selected = this.inventoryService.getSelectedDevice().pipe(filter(device => device?.id === this.deviceId));
    this.subscription?.add(selected.subscribe(device => device && this.show(device)));
    this.readOnce(
      this.radioManagementDatasource.getOnce(),
      ({ radioManagement }) => (this.siteRadioManagement = radioManagement),
    );
    // the device list lacks new devices, and devices that a filter hides: show the device that the guard has selected
    const current = this.inventoryService.getCurrentDevice();
    this.inventoryService.setSelectedDevice(this.inventoryService.findDeviceById(this.deviceId) ?? current);
  }

  protected deviceUpdate(): Observable<unknown> {
    const { device, formGroup } = this;
    if (!device || !formGroup) return EMPTY;
    const { name, ledMode } = formGroup.controls;
    // waits while the user can still correct an invalid name. If the user leaves the screen without correcting it,
    // saves only the LED mode.
    if (name.invalid && this.screen.isVisible) return EMPTY;
    const settings = { ...(name.valid && { name: name.value }), ledMode: ledMode.value };
    ledMode.markAsPristine();
    return this.saveSettings(device, 'name', settings, copy => this.inventoryDatasource.typedUpdate(copy)).pipe(
      tap(saved => this.updateSelectedDevice(saved)),
    );
  }

  protected addMenuItems(items: MoreMenuItem[]) {
    if (this.device?.statusInfo.isUp) {
      this.addMenuItemLocate(items);
      if (this.isPermitted(ApiSitePermission.InventoryExecuteReboot)) this.addMenuItemRestart(items);
      this.addMenuItemCreateStack(items);
      this.addMenuItemSwitchRouting(items);
      this.addMenuItemJumboFrame(items);
      this.addMenuItemLocalManagement(items);
    } else {
      this.addMenuItemReplaceDevice(items);
    }
    this.addMenuItemRemoveDevice(items);
  }

  protected currentDeviceTitle() {
    switch (this.device?.deviceType) {
      case DeviceTypeEnum.ACCESS_POINT:
        return this.device.hasGatewayRole ? 'device-details.title-router' : 'device-details.title-ap';
      case DeviceTypeEnum.GATEWAY:
        return 'device-details.title-gateway';
      case DeviceTypeEnum.SWITCH:
        return 'device-details.title-switch';
      default:
        return '';
    }
  }

  private showAppUpdateAlert() {
    const alert = this.getAppUpdateAlert();
    if (alert) this.navigationService.navigateToAlertDetails(alert.id);
  }

  private addMenuItemCreateStack(items: MoreMenuItem[]) {
    const isStackable =
      this.isPermitted(ApiSitePermission.DeviceStacksCreateAll) &&
      this.device?.capabilities.has.switchStacking &&
      !this.device.config.deviceStackId;
    // a stack needs this switch and at least one more
    if (
      isStackable &&
      (this.inventoryService.getDeviceContainer()?.getSwitchStackingAvailableOnlineDevices().length ?? 0) > 1
    ) {
      this.addMenuItem(
        items,
        DeviceMoreActionEnum.CREATE_STACK,
        'device-details.actions.create-stack.name',
        'create-stack',
      );
    }
  }

  private show(device: InventoryDevice) {
    this.device = device;
    const isFirst = this.setDeviceEntity(device);
    this.formGroup ??= new FormGroup<DeviceForm>({
      name: this.addName('name', device, this.maxNameSize, () => this.inventoryService.deviceList),
      ledMode: new FormControl(device.config.ledMode, { nonNullable: true }),
    });
    this.refreshName('name', device);
    const { name, ledMode } = this.formGroup.controls;
    const { ledMode: latestMode } = this.latest(device, 'name').config;
    if (!this.isTyping && (name.valid || ledMode.pristine) && ledMode.value !== latestMode) ledMode.reset(latestMode);
    if (!isFirst) return;
    this.initPortVisualSelection(!!device.capabilities.has.linkAggregation);
    this.initSubscription();
    this.focusNameField();
  }

  protected override setActions() {
    super.setActions();
    this.setRadioLinkItems();
  }

  private setRadioLinkItems() {
    this.radioLinkItems = [];
    if (!this.device) return;
    const { config } = this.device;
    const add = (path: string, icon: string, testId: string) =>
      this.addLinkItem(this.radioLinkItems, { testId, icon, label: `device-details.radio.${path}-link` }, path);
    if (config.hasRadios && this.capabilitiesService.isAdvancedRadioControlSupported)
      add('radio-details', 'qv-settings', 'device-details-radio-details-link');
    if (config.wirelessNetworks.length)
      add('radio-assignment', 'qv-network-assignment', 'device-details-radio-assignment-link');
  }
}

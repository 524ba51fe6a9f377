import { Component, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ClientConnection } from '@common/clients/client-connection';
import { ClientDetails } from '@common/clients/client-details';
import { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { showPopup } from '@mobile/blocks/popups.component';
import { ApplicationPieChartTinyComponent } from '@mobile/blocks/usage/application-pie-chart-tiny.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { AttachmentComponent } from './attachment.component';

/** One connection of a client: its network, device, port or radio, speed and traffic. */
@Component({
  selector: 'app-client-connection',
  imports: [ApplicationPieChartTinyComponent, AttachmentComponent, StaticFieldComponent, TranslatePipe],
  templateUrl: './client-connection.component.html',
  styleUrl: './client-connection.component.scss',
})
export class ClientConnectionComponent {
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly inventoryFormatterService = inject(InventoryFormatterService);
  private readonly inventoryNavigationService = inject(InventoryNavigationService);
  private readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);
  private readonly translateService = inject(TranslateService);
  private readonly route = inject(ActivatedRoute);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();

  readonly client = input.required<ClientDetails>();
  readonly clientConnection = input.required<ClientConnection>();
  readonly index = input(0);
  /** Undefined until the devices are loaded. */
  readonly deviceByDeviceIdMap = input<Map<string, InventoryDevice>>();
  readonly isApplicationCategorizationEnabled = input(true);

  protected getHostname() {
    const { hostname, dnsDomainSuffix } = this.clientConnection();
    return [hostname, dnsDomainSuffix].filter(Boolean).join('.');
  }

  /** For example "for 3 hours" or "3 hours ago". */
  protected getDuration() {
    const { duration } = this.clientConnection();
    const texts = this.client().isOnline ? 'client-overview.duration' : 'client-overview.duration-ago';
    return duration && this.frame(texts, duration.getFormattedStrEx(true));
  }

  protected getFormattedName() {
    const { deviceId, deviceName } = this.clientConnection();
    return this.inventoryFormatterService.getMemberStackRoleName(deviceId) || deviceName;
  }

  protected getSignalQuality() {
    const { signalQuality, signalToNoiseRatio } = this.clientConnection();
    return (
      signalQuality &&
      signalToNoiseRatio &&
      this.inventoryFormatterService.getSignalQualityFormattedValue(signalQuality, signalToNoiseRatio)
    );
  }

  /** The name of the trunk if the port belongs to one, otherwise the name of the port. */
  protected getInterfaceName() {
    const { portNumber, trunkNumber } = this.clientConnection();
    const { device } = this;
    if (!device) return undefined;
    if (!trunkNumber)
      return portNumber === undefined
        ? undefined
        : device.config.findEthernetPort(portNumber)?.virtualPort.getDisplayName();
    const { deviceStackId } = device.config;
    const owner = deviceStackId ? this.inventoryFormatterService.findStack(deviceStackId) : device;
    return owner?.config.trunkPorts.findTrunkPort(trunkNumber)?.virtualPort.getDisplayName();
  }

  /** For example "using Wi-Fi 6 on 5 GHz radio.". */
  protected getRadioTexts() {
    const { wirelessProtocol, band } = this.clientConnection();
    return [
      wirelessProtocol?.hasStandardizedGenerationalNumbering &&
        this.frame('client-overview.using', this.translate(wirelessProtocol.getStr())),
      band && this.frame('client-overview.on-radio-band', this.translate(band.getStr())),
    ].filter(Boolean);
  }

  protected canShowPortUsage() {
    return this.client().isWired && !this.capabilitiesService.isAdvancedGatewayConfigurationSupported;
  }

  protected getNetworkPath(networkId?: string, isWireless = this.client().isWireless) {
    const page = isWireless ? NetworksRoutePathEnum.WIRELESS_OVERVIEW : NetworksRoutePathEnum.WIRED_OVERVIEW;
    return networkId && sitePath(this.siteId, 'network', page, networkId);
  }

  protected getDevicePath() {
    return this.device && this.inventoryNavigationService.getDeviceEntityDetailsPathFromDevice(this.device);
  }

  protected getInterfacePath() {
    const { deviceId, portNumber, trunkNumber } = this.clientConnection();
    if (!deviceId) return undefined;
    if (trunkNumber) return this.inventoryNavigationService.getDeviceTrunkPortDetailsPath(deviceId, trunkNumber);
    return portNumber === undefined
      ? undefined
      : this.inventoryNavigationService.getDevicePortDetailsPath(deviceId, portNumber);
  }

  protected open(path: string) {
    void this.navController.navigateForward(path);
  }

  /** Opens the page of the device. If it belongs to a stack, the stack's page opens with the ports of this device. */
  protected openDevice(path: string) {
    void this.navController.navigateForward(path, {
      state: { showPortsForDeviceId: this.clientConnection().deviceId },
    });
  }

  protected onTransferred() {
    if (!this.clientConnection().totalDataTransferred.getValueInBytes()) return;
    void this.navController.navigateForward(['client-stats', this.client().id], {
      relativeTo: this.route,
      state: { connectionIndex: this.index() },
    });
  }

  protected onPortUsageHelp() {
    void showPopup(this.popoverController, {
      message: 'client-overview.port-usage-help',
      buttonItems: [{ text: 'popup-confirm.button-ok' }],
    });
  }

  private get device() {
    return this.deviceByDeviceIdMap()?.get(this.clientConnection().deviceId ?? '');
  }

  /**
   * Puts a text between the translations of `before` and `after`, for example "for" + "3 hours" or "3 hours" + "ago".
   */
  private frame(key: string, text: string) {
    return [this.translate(`${key}.before`), text, this.translate(`${key}.after`)].filter(Boolean).join(' ');
  }

  private translate(key: string): string {
    return this.translateService.instant(key);
  }
}

import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { PermissionsService } from '@common/access/permissions.service';
import { DeviceStack } from '@common/devices/device-stack';
import { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { NetworkFormatterService } from '@common/networks/network-formatter.service';
import { WiredNetwork } from '@common/networks/wired-network';
import { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import { EthernetPortVisual } from '@common/ports/faceplate/ethernet-port-visual';
import { EthernetPortsViewComponent } from '@common/ports/faceplate/ethernet-ports-view.component';
import { NetworkPersonalityEnum } from '@common/ports/network-personality-enum';
import { TrunkPort } from '@common/ports/trunk-port';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { showPopup } from '@mobile/blocks/popups.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { TranslatePipe } from '@ngx-translate/core';

import { StackNavigationState } from './device-details-page-base';

/** The ports of a device, with links for the selected port. */
@Component({
  selector: 'app-ethernet-port-selection-content',
  imports: [EthernetPortsViewComponent, FormsModule, LinkItemBlockComponent, SelectBlockComponent, TranslatePipe],
  templateUrl: './ethernet-port-selection-content.component.html',
  styleUrl: './ethernet-port-selection-content.component.scss',
})
export class EthernetPortSelectionContentComponent {
  private readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);
  private readonly inventoryService = inject(InventoryService);
  private readonly inventoryNavigationService = inject(InventoryNavigationService);
  private readonly inventoryFormatterService = inject(InventoryFormatterService);
  private readonly networkFormatterService = inject(NetworkFormatterService);
  private readonly permissionsService = inject(PermissionsService);

  readonly device = input.required<InventoryDevice>();
  readonly deviceStack = input<DeviceStack>();
  readonly portVisual = input.required<EthernetPortVisual>();
  readonly wiredNetworkList = input<WiredNetwork[]>();

  /** The number of the selected port. The port itself isn't stored, because each poll replaces the object. */
  protected readonly portNumber = signal<number | undefined>(undefined);
  protected readonly selectedPort = computed(() => this.device().config.findEthernetPort(this.portNumber()));
  protected readonly selectedTrunk = signal<TrunkPort | undefined>(undefined);
  protected readonly selectedWiredNetwork = linkedSignal(() =>
    this.wiredNetworkList()?.find(({ isManagement }) => isManagement),
  );
  protected readonly wiredNetworkListSelectionOptions = computed(() =>
    (this.wiredNetworkList() ?? []).map(network => ({
      id: network.id,
      value: this.networkFormatterService.getFormattedWiredNetworkName(network, false),
    })),
  );

  protected readonly isLinkAggregation = computed(() => this.portVisual() === EthernetPortVisual.LINK_AGG);
  protected readonly isNetworkChoiceShown = computed(
    () => this.portVisual() === EthernetPortVisual.NETWORK && !!this.wiredNetworkListSelectionOptions().length,
  );
  private readonly trunkPorts = computed(() => (this.deviceStack() ?? this.device()).config.trunkPorts);

  protected selectWiredNetwork(id: unknown) {
    this.selectedWiredNetwork.set(this.wiredNetworkList()?.find(network => network.id === id));
  }

  protected canAddLinkAggregation() {
    // these checks come first, so that the trunk ports are only created if they are needed
    if (!this.isLinkAggregation() || !this.permissionsService.has(ApiSitePermission.InventoryUpdateAll)) return false;
    return !!this.trunkPorts().getFirstUnusedTrunkPort();
  }

  protected isPortConfigurable(port?: EthernetPortStatus) {
    return !!port?.canBeUsedAsDownlink(this.device().isOverTheAirConnectivity);
  }

  protected canShowLinkAggregationDetails() {
    return this.isLinkAggregation() && !!this.selectedTrunk();
  }

  protected canGoToForwardingTableDevices() {
    return this.isLinkAggregation() ? !!this.selectedTrunk() : this.carriesClients(this.selectedPort());
  }

  protected gotoPortDetails() {
    void this.navController.navigateForward(this.getPortPath());
  }

  protected gotoForwardingTableDevices() {
    void this.navController.navigateForward(this.getForwardingTableDevicesPath());
  }

  protected gotoLinkAggregationDetails(isAdd = false) {
    const trunk = isAdd ? this.trunkPorts().getFirstUnusedTrunkPort() : this.selectedTrunk();
    const stackId = this.deviceStack()?.id;
    const isConnectedToSameStack = !!stackId && this.selectedPort()?.directlyConnectedStackId === stackId;
    void this.navController.navigateForward(this.getTrunkPath(trunk), { state: { isAdd, isConnectedToSameStack } });
  }

  /** Returns the name of the connected device, without the name of its stack if both devices are in the same stack. */
  protected getConnectedDeviceName(port: EthernetPortStatus) {
    return this.inventoryFormatterService.getFormattedNameInPort(
      port,
      !this.device().isSameStack(port.directlyConnectedStackId),
    );
  }

  protected gotoDeviceDetails(port: EthernetPortStatus) {
    const { directlyConnectedDeviceId: deviceId } = port;
    const stack = this.inventoryService.getDeviceStackContainer()?.findStackByDeviceId(deviceId);
    if (!stack) {
      void this.navController.navigateForward(this.inventoryNavigationService.getDeviceEntityDetailsPathFromPort(port));
      return;
    }
    const state: StackNavigationState = { showPortsForDeviceId: deviceId };
    this.inventoryService.selectedDeviceById(deviceId);
    void this.navController.navigateForward(this.inventoryNavigationService.getDeviceStackDetailsPath(stack.id), {
      state,
    });
  }

  protected explainUnrecognizedTransceiver() {
    const message = 'device-details.ethernet-ports.unrecognized-transceiver-popup-message';
    void showPopup(this.popoverController, { message, buttonItems: [{ text: 'popup-confirm.button-ok' }] });
  }

  private carriesClients(port?: EthernetPortStatus) {
    return !!port?.isActive && !port.isDestinationMirroringPort && port.personality === NetworkPersonalityEnum.LAN;
  }

  private getPortPath() {
    return this.inventoryNavigationService.getDevicePortDetailsPath(
      this.device().id,
      this.selectedPort()?.portNumber ?? 0,
    );
  }

  private getTrunkPath(trunk?: TrunkPort) {
    return this.inventoryNavigationService.getDeviceTrunkPortDetailsPath(this.device().id, trunk?.trunkNumber ?? 0);
  }

  private getForwardingTableDevicesPath() {
    return `${this.isLinkAggregation() ? this.getTrunkPath(this.selectedTrunk()) : this.getPortPath()}/port-clients-and-devices`;
  }
}

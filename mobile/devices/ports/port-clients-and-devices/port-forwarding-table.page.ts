import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { AppLocale } from '@common/core/app-locale';
import { ReplacePipe } from '@common/core/replace.pipe';
import { DeviceDetailsDatasource } from '@common/devices/device-details.datasource';
import { DeviceForwardingTable, ForwardingTableEntry } from '@common/devices/device-forwarding-table';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { AllowListStateEnum } from '@common/networks/allow-list-state-enum';
import { NetworkFormatterService } from '@common/networks/network-formatter.service';
import type { WiredNetwork } from '@common/networks/wired-network';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import type { SelectItem } from '@mobile/blocks/fields/select-block.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { LongListComponent } from '@mobile/blocks/long-list.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { NavigationEntityKind, NavigationService } from '@mobile/site/navigation.service';
import { PORT_EDITOR } from '@mobile/site/port-editors';
import { PortManagementService } from '@mobile/site/port-management.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { PORT_ALLOW_LIST, PortAllowListService } from './port-allow-list.service';

/** The clients and devices that a port or a link aggregation has detected, and those on its allow list. */
@Component({
  selector: 'app-port-forwarding-table',
  imports: [PAGE_PARTS, EmptyStateComponent, FormsModule, LongListComponent, SubBannerComponent],
  providers: [PORT_EDITOR, PORT_ALLOW_LIST],
  templateUrl: './port-forwarding-table.page.html',
  styleUrl: './port-forwarding-table.page.scss',
})
export class PortForwardingTablePage {
  private readonly portManagementService = inject(PortManagementService);
  private readonly portAllowListService = inject(PortAllowListService);
  private readonly deviceDetailsDatasource = inject(DeviceDetailsDatasource);
  private readonly inventoryFormatterService = inject(InventoryFormatterService);
  private readonly inventoryNavigationService = inject(InventoryNavigationService);
  private readonly inventoryService = inject(InventoryService);
  private readonly navigationService = inject(NavigationService);
  private readonly networkFormatterService = inject(NetworkFormatterService);
  private readonly translateService = inject(TranslateService);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly screen = injectScreenVisibility();
  private readonly replacePipe = new ReplacePipe();

  protected readonly ALL_NETWORKS_OPTION = this.translate('forwarding-table.all-networks-option');
  protected readonly port = this.portManagementService.getPort()!;
  private readonly device = this.portManagementService.device;
  private readonly deviceStack = this.portManagementService.deviceStack;
  private readonly wiredNetworks = signal<WiredNetwork[]>([]);
  private readonly networkNames = computed(() =>
    this.wiredNetworks().map(network => ({
      network,
      name: this.networkFormatterService.getFormattedWiredNetworkName(network) || network.name,
    })),
  );
  private readonly formattedNetworkNamesByVlanId = computed(
    () => new Map(this.networkNames().map(({ network, name }) => [network.vlanId, name])),
  );
  protected readonly filteringOptions = computed<SelectItem[]>(() => [
    { id: this.ALL_NETWORKS_OPTION, value: this.ALL_NETWORKS_OPTION },
    ...this.networkNames().map(({ network, name }) => ({ id: network.name, value: name })),
  ]);

  protected selectedNetworkOption = this.ALL_NETWORKS_OPTION;
  protected headerOptions: HeaderOptions = {
    headerTitleKey: 'forwarding-table.title',
    backButtonDefaultHref: this.inventoryNavigationService.getDeviceEntityDetailsPathFromDevice(this.device),
    hasAlertsButton: true,
  };
  /** Undefined until loaded. */
  protected rows?: { id: string; entry: ForwardingTableEntry }[];
  private forwardingTableEntries: ForwardingTableEntry[] = [];
  protected readonly loadState = this.screen.read(
    this.deviceDetailsDatasource,
    record => this.showEntries(record.getDeviceDetails()),
    { subPath: this.device.id },
  );

  constructor() {
    const wiredNetworkDatasource = inject(WiredNetworkDatasource);
    this.screen.readOnce(
      () => wiredNetworkDatasource.getOnceRecent(),
      container => this.wiredNetworks.set(container.getWiredNetworks()),
    );
  }

  protected get subBannerLabel() {
    const names = { portName: this.port.getDisplayName(), networkName: this.selectedNetworkOption };
    return this.replacePipe.transform(
      this.translate('forwarding-table.label-banner-port-and-network-connected-to'),
      names,
    );
  }

  protected applyFilter() {
    this.rows = this.filterForwardingTableByNetwork(this.forwardingTableEntries).map(entry => ({
      id: entry.macAddress.getValue(),
      entry,
    }));
  }

  protected getEntryName({ deviceId, isBlocked, name = '' }: ForwardingTableEntry) {
    const shown = this.inventoryFormatterService.getMemberStackRoleName(deviceId) || name;
    return isBlocked
      ? AppLocale.inBrackets(this.translate('forwarding-table.label-blocked'), { before: shown })
      : shown;
  }

  protected getNetworkName({ networkName, vlanId }: ForwardingTableEntry) {
    return this.formattedNetworkNamesByVlanId().get(vlanId) ?? networkName ?? '';
  }

  protected goToEntityDetails({ clientId, deviceId }: ForwardingTableEntry) {
    if (clientId) this.navigationService.navigateToEntity(NavigationEntityKind.CLIENT, clientId);
    else if (deviceId) {
      const stackId = this.inventoryService.getDeviceContainer()?.getEntity(deviceId)?.config.deviceStackId;
      void this.navController.navigateForward(
        this.inventoryNavigationService.getDeviceEntityDetailsPath(deviceId, stackId),
      );
    }
  }

  private filterForwardingTableByNetwork(entries: ForwardingTableEntry[]) {
    const { selectedNetworkOption } = this;
    const isOfNetwork = ({ networkName }: ForwardingTableEntry) =>
      selectedNetworkOption === this.ALL_NETWORKS_OPTION || networkName === selectedNetworkOption;
    return entries.filter(entry => (entry.isOnline || this.showOfflineSwitchPortAllowList) && isOfNetwork(entry));
  }

  private get showOfflineSwitchPortAllowList() {
    return !this.port.isUplink && !this.port.isDirectlyConnectedToDevice;
  }

  private showEntries(deviceDetails: DeviceForwardingTable) {
    this.forwardingTableEntries = [...deviceDetails.getPortToForwardingTableMap(this.port)];
    if (this.port.type === 'trunk' && this.deviceStack) this.addAllowedOfStack(this.port.trunkNumber!);
    this.applyFilter();
    this.portAllowListService.setData(deviceDetails, this.port);
    this.setMoreActions();
  }

  /**
   * Adds the clients and devices on the allow list of a stack's link aggregation. This list is stored with the stack.
   */
  private addAllowedOfStack(trunkNumber: number) {
    const allowed = this.deviceStack!.getAllowedWiredClientsDevicesByTrunkNumberRawData()[trunkNumber];
    if (allowed)
      DeviceForwardingTable.getAllowedWiredClientsDevicesMap(
        { [trunkNumber]: allowed },
        new Map([[trunkNumber, this.forwardingTableEntries]]),
      );
  }

  private setMoreActions() {
    const { allowList } = this.portAllowListService;
    const canShowOptions = !!allowList && allowList.allowListState !== AllowListStateEnum.FORBIDDEN;
    if (canShowOptions === !!this.headerOptions.moreMenuOptions?.canShowOptions) return;
    const item = {
      id: 'port-allow-list',
      label: this.translate('forwarding-table.more-actions.allowed-clients-and-devices'),
      route: ['port-allow-list'],
      routeOptions: { relativeTo: this.route },
    };
    this.headerOptions = { ...this.headerOptions, moreMenuOptions: { canShowOptions, menuItems: [item] } };
  }

  private translate(key: string): string {
    return this.translateService.instant(key);
  }
}

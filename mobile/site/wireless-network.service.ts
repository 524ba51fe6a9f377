import { inject, Injectable } from '@angular/core';
import { deepClone } from '@common/core/records';
import type { AllowList } from '@common/networks/allow-list';
import { IpAddressingModeEnum } from '@common/networks/ip-addressing-mode-enum';
import type { WiredNetworkListMetaData } from '@common/networks/wired-network-meta-data';
import type { WirelessNetwork } from '@common/networks/wireless-network';
import { WirelessNetworkDatasource } from '@common/networks/wireless-network.datasource';

import { NetworkEditServiceBase } from './network-edit-service-base';
import { NetworksRoutePathEnum } from './route-paths';

/** The wireless network that is being edited. */
@Injectable()
export class WirelessNetworkService extends NetworkEditServiceBase<WirelessNetwork> {
  protected readonly editorPath = NetworksRoutePathEnum.WIRELESS_OVERVIEW;
  protected readonly networkConfigDatasource = inject(WirelessNetworkDatasource);

  get wirelessNetwork() {
    return this.network;
  }

  set wirelessNetwork(network: WirelessNetwork) {
    this.network = network;
  }

  get isNewNetwork() {
    return !this.originalNetwork.id;
  }

  get wiredNetworkId() {
    return this.originalNetwork.wiredNetworkId;
  }

  getWiredNetworkId() {
    return this.network.wiredNetworkId;
  }

  /**
   * What is changed of it at once holds for the network as it is stored, too. Whether the list is in use is saved with the
   * network; whether strangers get in never is, or "Done" would let them in again after the search.
   */
  takeInAllowList(allowList?: AllowList) {
    const { isAllowListEnabled = false, isExtendAllowListEnabled = false } = this.network.allowList ?? {};
    this.originalNetwork.allowList = allowList;
    this.network.allowList =
      allowList && Object.assign(deepClone(allowList), { isAllowListEnabled, isExtendAllowListEnabled });
  }

  protected findNetwork(id: string) {
    return this.networkService.getWirelessNetworkList()?.find(network => network.id === id);
  }

  protected createNetwork({ defaultWirelessNetwork }: WiredNetworkListMetaData) {
    return defaultWirelessNetwork.clone();
  }

  /** Its clients may get a subnet of their own at any time. One that it has stays, or they would lose their addresses. */
  protected needsScope(network: WirelessNetwork) {
    return !network.id || !network.dhcpScope?.network.isValid();
  }

  protected hasScope({ ipAddressingMode }: WirelessNetwork) {
    return ipAddressingMode.shown === IpAddressingModeEnum.INTERNAL;
  }

  protected confirmDeletion() {
    return this.askBeforeDeletion('network-overview.deleting-wireless-network-warning');
  }
}

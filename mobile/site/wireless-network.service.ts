import { inject, Injectable } from '@angular/core';
import { deepClone } from '@common/core/records';
import type { AllowList } from '@common/networks/allow-list';
import { IpAddressingModeEnum } from '@common/networks/ip-addressing-mode-enum';
import type { WiredNetworkListMetaData } from '@common/networks/wired-network-meta-data';
import type { WirelessNetwork } from '@common/networks/wireless-network';
import { WirelessNetworkDatasource } from '@common/networks/wireless-network.datasource';

import { NetworkEditServiceBase } from './network-edit-service-base';
import { NetworksRoutePathEnum } from './route-paths';

/** The wireless network that the user edits. */
@Injectable()
export class WirelessNetworkService extends NetworkEditServiceBase<WirelessNetwork> {
  protected readonly editorPath = NetworksRoutePathEnum.WIRELESS_OVERVIEW;
  protected readonly networkConfigDatasource = inject(WirelessNetworkDatasource);
  protected readonly deletionLogText = 'Delete wireless network failed';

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
   * Updates the allow list of the original and of the copy that the user edits, after the list itself has been saved.
   * The copy keeps its own values of two settings:
   * - `isAllowListEnabled`, because the user's choice is saved later, together with the network.
   * - `isExtendAllowListEnabled`, which admits every client during a search for new clients: saving the copy after the
   *   search must not turn it on again.
   */
  updateAllowList(allowList?: AllowList) {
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

  /**
   * Whether to propose a subnet. Each network without a subnet gets a proposal: it appears when the user decides to give
   * the clients a separate subnet. An existing subnet is kept: otherwise the clients would lose their addresses.
   */
  protected shouldProposeScope(network: WirelessNetwork) {
    return !network.id || !network.dhcpScope?.network.isValid();
  }

  protected hasScope({ ipAddressingMode }: WirelessNetwork) {
    return ipAddressingMode.shown === IpAddressingModeEnum.INTERNAL;
  }

  protected confirmDeletion() {
    return this.askBeforeDeletion('network-overview.deleting-wireless-network-warning');
  }
}

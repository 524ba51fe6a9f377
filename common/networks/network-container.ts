import { NetworkTopologyEnum } from '@common/access/network-topology-enum';
import { compareComparable, naturalCompare } from '@common/core/comparators';

import { ComposedNetwork } from './composed-network';
import { NetworkSetupEnum } from './network-setup-enum';
import type { WiredNetworkEntity } from './wired-network-entity';
import type { WirelessNetwork } from './wireless-network';

interface PortNetworkMapping {
  untaggedNetworkId?: string | null;
  taggedNetworkIdList?: readonly string[];
}

/**
 * All networks of a site. The wired and the wireless networks are sorted by health, the most severe first.
 * `sortedComposedNetworks` has a row for each network: each wired network is followed by the wireless networks that are
 * assigned to it.
 */
export abstract class NetworkContainer {
  readonly sortedWiredNetworkList: WiredNetworkEntity[];
  readonly sortedWirelessNetworkList: WirelessNetwork[];
  readonly sortedComposedNetworks: ComposedNetwork[];

  constructor(body: unknown) {
    this.sortedWiredNetworkList = this.initNetworks(body).sort(compareComparable);
    this.sortedWirelessNetworkList = this.sortedWiredNetworkList
      .flatMap(({ wirelessNetworks }) => wirelessNetworks)
      .sort(compareComparable);
    this.sortedComposedNetworks = this.sortedWiredNetworkList.flatMap(wired => [
      NetworkContainer.getComposedWiredNetwork(wired),
      ...wired.wirelessNetworks.map(wireless => NetworkContainer.getComposedWirelessNetwork(wired, wireless)),
    ]);
  }

  protected abstract initNetworks(body: unknown): WiredNetworkEntity[];

  static getComposedWiredNetwork(wiredNetwork: WiredNetworkEntity) {
    return new ComposedNetwork({ setup: NetworkSetupEnum.WIRED, wiredNetwork });
  }

  static getComposedWirelessNetwork(wiredNetwork: WiredNetworkEntity, wirelessNetwork: WirelessNetwork) {
    return new ComposedNetwork({ setup: NetworkSetupEnum.WIRELESS, wiredNetwork, wirelessNetwork });
  }

  getWiredNetworks() {
    return this.sortedWiredNetworkList;
  }

  getWiredNetworksSortedByName() {
    return this.sortedWiredNetworkList.toSorted((a, b) => naturalCompare(a.getName(), b.getName()));
  }

  getManagementNetwork() {
    return this.sortedWiredNetworkList.find(({ isManagement }) => isManagement);
  }

  findWiredNetwork(id?: string | null) {
    return this.sortedWiredNetworkList.find(network => network.id === id);
  }

  getWireless() {
    return this.sortedWirelessNetworkList;
  }

  findWirelessNetwork(id?: string | null) {
    return this.sortedWirelessNetworkList.find(network => network.id === id);
  }

  getWirelessBssCount() {
    return this.sortedWirelessNetworkList.reduce((count, network) => count + network.bssCount, 0);
  }

  getSortedEntities() {
    return this.sortedComposedNetworks;
  }

  getEntity(id: string) {
    return this.sortedComposedNetworks.find(network => network.id === id);
  }

  /**
   * Returns the rows for the list of networks. On a site without wired networking, these are only the wireless
   * networks.
   */
  getComposedNetworkList(topology: NetworkTopologyEnum) {
    return topology === NetworkTopologyEnum.WIRELESS
      ? this.sortedComposedNetworks.filter(({ isWireless }) => isWireless)
      : this.sortedComposedNetworks;
  }

  findAssignedNetworksWithoutSecurityProtections(port?: PortNetworkMapping) {
    const ids = new Set([...(port?.taggedNetworkIdList ?? []), port?.untaggedNetworkId]);
    const assignedActiveNetworks = this.sortedWiredNetworkList.filter(({ id, active }) => active && ids.has(id));
    const hasAnyNetworkWithUntrustedProtection = assignedActiveNetworks.some(
      network => network.shouldApplyNetworkSecurityProtections,
    );
    return { assignedActiveNetworks, hasAnyNetworkWithUntrustedProtection };
  }
}

import {
  isWiredNetworkDescription,
  isWirelessNetworkDescription,
  WiredNetworkDescription,
  WirelessNetworkDescription,
} from '@common/networks/network-description';

import { EntitiesSelection } from './entities-selection';
import { EntitiesSelectionEnum } from './entities-selection-enum';
import type { NetworksSelectionBody } from './policy-reply';

export type NetworkDescription = WiredNetworkDescription | WirelessNetworkDescription;

export class NetworksSelection<
  Network extends NetworkDescription = NetworkDescription,
> extends EntitiesSelection<Network> {
  /** Ignores selected networks that are missing in `networks`. */
  constructor(body?: NetworksSelectionBody | null, networks: readonly Network[] = []) {
    super(
      body ?? undefined,
      (body?.specificEntityIds ?? []).flatMap(id => networks.find(network => network.id === id) ?? []),
    );
  }

  static fromNetworkDescriptions<Network extends NetworkDescription>(networks: Network[]) {
    return Object.assign(new NetworksSelection<Network>(), {
      selection: EntitiesSelectionEnum.SPECIFIC,
      specificEntities: networks,
    });
  }

  getSpecificWiredNetworksSelection() {
    return this.getSpecificSelection().filter(isWiredNetworkDescription);
  }

  hasSpecificWiredNetworks() {
    return this.getSpecificSelection().some(isWiredNetworkDescription);
  }

  hasSpecificWirelessNetworks() {
    return this.getSpecificSelection().some(isWirelessNetworkDescription);
  }

  override prepareData() {
    return { ...super.prepareData(), specificEntityIds: this.specificEntities.map(({ id }) => id) };
  }
}

import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { compareComparable } from '@common/core/comparators';
import { map } from 'rxjs';

import { WirelessNetwork, WirelessNetworkReply } from './wireless-network';

export class WirelessNetworkList {
  private readonly networks: WirelessNetwork[];

  constructor(body?: { elements?: WirelessNetworkReply[] } | null) {
    this.networks = (body?.elements ?? []).map(network => new WirelessNetwork(network)).sort(compareComparable);
  }

  getSortedEntities() {
    return this.networks;
  }

  getEntity(id: string) {
    return this.networks.find(network => network.id === id);
  }
}

/** The wireless networks of the site alone. Most screens take them from the wired networks, which carry them. */
@Injectable({ providedIn: 'root' })
export class WirelessNetworkDatasource extends RestDatasource<WirelessNetworkList> {
  protected readonly resourcePath = 'networksSummary';
  protected readonly objectType = WirelessNetworkList;

  typedCreate(network: WirelessNetwork) {
    return this.create<WirelessNetworkReply>(network).pipe(map(reply => new WirelessNetwork(reply)));
  }

  typedUpdate(network: WirelessNetwork) {
    return this.update<WirelessNetworkReply>(network).pipe(map(reply => new WirelessNetwork(reply)));
  }
}

import { Injectable } from '@angular/core';
import { StoredRecord } from '@common/backend/record-saver';
import { RestDatasource, UpdateOptions } from '@common/backend/rest.datasource';
import { readEach } from '@common/core/lists';
import { ApiWiredNetworkAction } from '@common/wire/networks';
import { map, Observable } from 'rxjs';

import { NetworkContainer } from './network-container';
import { NetworkIpSettings } from './network-ip-settings';
import type { SharedServiceGroup } from './shared-service';
import type { WiredNetwork } from './wired-network';
import { WiredNetworkEntity, WiredNetworkEntityReply } from './wired-network-entity';
import { WiredNetworkListMetaData, WiredNetworkListMetaDataReply } from './wired-network-meta-data';

interface WiredNetworksReply {
  elements?: WiredNetworkEntityReply[];
  metaData?: WiredNetworkListMetaDataReply;
}

export class WiredNetworkContainer extends NetworkContainer {
  readonly metaData: WiredNetworkListMetaData;

  constructor(body?: WiredNetworksReply | null) {
    super(body);
    this.metaData = new WiredNetworkListMetaData(body?.metaData);
  }

  protected initNetworks(body?: WiredNetworksReply | null) {
    return readEach(body?.elements, network => new WiredNetworkEntity(network));
  }
}

const EMPTY_SCOPE = { ...new NetworkIpSettings().prepareData(), ipReservations: [] };

/** The wired networks of the site, each with the wireless networks that it carries. */
@Injectable({ providedIn: 'root' })
export class WiredNetworkDatasource extends RestDatasource<WiredNetworkContainer> {
  protected readonly resourcePath = 'wiredNetworks';
  protected readonly objectType = WiredNetworkContainer;
  protected override readonly toModel = (reply: WiredNetworkEntityReply) => new WiredNetworkEntity(reply);
  protected override readonly nameKey = 'wiredNetworkName';
  protected override readonly atomicKeys = [['network', 'netmask'], ['ipRoutingConfig']];

  typedCreate(network: WiredNetwork) {
    return this.create<WiredNetworkEntityReply>(network).pipe(map(this.toModel));
  }

  typedUpdate(network: WiredNetwork, options?: UpdateOptions): Observable<WiredNetworkEntity> {
    return this.update(network, options);
  }

  override update<R = WiredNetworkEntity>(network: WiredNetwork, options?: UpdateOptions): Observable<R> {
    return super.update<WiredNetworkEntityReply>(network, options).pipe(map(reply => this.toModel(reply) as R));
  }

  /**
   * If two users have both added a DHCP scope, merges the two scopes: settings that this user hasn't filled in keep the
   * values of the other user.
   */
  protected override mergeChanges(stored: StoredRecord | undefined, before: unknown, after: unknown) {
    const [original, edited] = [before, after] as (WiredNetworkEntityReply | undefined)[];
    const isScopeAdded = original?.dhcpScope === null && edited?.dhcpScope;
    return super.mergeChanges(stored, isScopeAdded ? { ...original, dhcpScope: EMPTY_SCOPE } : before, after);
  }

  /**
   * Saves all services. `switched` contains the services that the user has changed. After a lost response, the request
   * counts as successful if the server's record contains these changes.
   */
  updateSharedServiceList(wiredNetworkId: string, services: SharedServiceGroup[], switched = services) {
    const prepareData = () => ({ updateList: services.flatMap(group => group.prepareData()) });
    const isDone = (latest: WiredNetworkContainer) => {
      const stored = latest.getWiredNetworks().find(({ id }) => id === wiredNetworkId)?.otherNetworkSharedServices;
      if (!stored) return false;
      return switched.every(({ id, isShared }) => {
        const current = stored.find(service => service.id === id);
        return (current?.isShared ?? isShared) === isShared;
      });
    };
    return this.executeAction(
      { id: wiredNetworkId, prepareData },
      { action: ApiWiredNetworkAction.UpdateSharedService, isDone },
    ).pipe(map(() => services));
  }
}

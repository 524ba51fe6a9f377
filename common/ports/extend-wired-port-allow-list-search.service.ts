import { inject, Injectable } from '@angular/core';
import { ExtendWiredPortAllowListDatasource } from '@common/networks/allow-list.datasource';
import { ExtendAllowListSearchService } from '@common/networks/extend-allow-list-search.service';

import type { EthernetPortStatus } from './ethernet-port-status';
import type { TrunkPort } from './trunk-port';

/** Searches for clients and devices to add to the allow list of a port or a link aggregation. */
@Injectable()
export abstract class ExtendWiredPortAllowListSearchService extends ExtendAllowListSearchService {
  readonly baseStringKey = 'wired-port-allow-list.add-clients.';
  protected readonly allowListDatasource = inject(ExtendWiredPortAllowListDatasource);

  abstract readonly port: EthernetPortStatus | TrunkPort;

  getEntityName() {
    return this.port.getDisplayName();
  }

  protected override getParams() {
    return ExtendWiredPortAllowListDatasource.getParams(this.port);
  }
}

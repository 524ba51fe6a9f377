import { inject, Injectable } from '@angular/core';
import { ExtendWiredPortAllowListDatasource } from '@common/networks/allow-list.datasource';
import { ExtendAllowListSearchService } from '@common/networks/extend-allow-list-search.service';

import type { EthernetPortStatus } from './ethernet-port-status';
import type { TrunkPort } from './trunk-port';

/** Looks for clients and devices that a port or a link aggregation shall let in. */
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

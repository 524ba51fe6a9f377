import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { BlockedClientList } from './blocked-client';

@Injectable({ providedIn: 'root' })
export class ClientBlacklistDatasource extends RestDatasource<BlockedClientList> {
  protected readonly resourcePath = 'clientBlacklist';
  protected readonly objectType = BlockedClientList;
  protected override readonly isLarge = true;
}

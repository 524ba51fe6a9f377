import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { Observable } from 'rxjs';

import { BlockedClient, BlockedClientList } from './blocked-client';

@Injectable({ providedIn: 'root' })
export class ClientBlacklistDatasource extends RestDatasource<BlockedClientList> {
  protected readonly resourcePath = 'clientBlacklist';
  protected readonly objectType = BlockedClientList;
  protected override readonly isLarge = true;

  override create<R = unknown>(client: BlockedClient): Observable<R> {
    return super.create(client, {
      isDone: list => list.clientBlacklist.some(({ macAddress }) => macAddress.isSame(client.macAddress)),
    });
  }
}

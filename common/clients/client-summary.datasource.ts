import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { ClientList } from './client-list';

@Injectable({ providedIn: 'root' })
export class ClientSummaryDatasource extends RestDatasource<ClientList> {
  protected readonly resourcePath = 'clientSummary';
  protected readonly objectType = ClientList;
  protected override readonly isLarge = true;
}

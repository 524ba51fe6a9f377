import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { ApiWatchlistAction } from '@common/wire/clients';
import { catchError, map, Observable, of } from 'rxjs';

import { ClientDetails, ClientDetailsReply } from './client-details';

export class ClientDetailsResponse extends replyOf(
  'clientDetails',
  (reply: ClientDetailsReply) => new ClientDetails(reply),
) {
  getClientDetails() {
    return this.clientDetails;
  }
}

/** Details of one client, and the actions to change the user's watch list. */
@Injectable({ providedIn: 'root' })
export class ClientDetailsDatasource extends RestDatasource<ClientDetailsResponse> {
  protected readonly resourcePath = 'clientDetails';
  protected readonly objectType = ClientDetailsResponse;
  protected override readonly toModel = (reply: ClientDetailsReply) => new ClientDetails(reply);

  /** Emits `null` if the request fails, for example because the client no longer exists. */
  getClientDetailsWithNull(clientId: string): Observable<ClientDetails | null> {
    return this.repeatReadAfterWrite(() => this.getOnceWithSubPath(clientId)).pipe(
      map(response => response.getClientDetails()),
      catchError(() => of(null)),
    );
  }

  addClientToWatchlist(clientId: string): Observable<ClientDetails> {
    return this.executeAction<ClientDetailsReply>({ id: clientId }, { action: ApiWatchlistAction.AddToWatchlist }).pipe(
      map(this.toModel),
    );
  }

  removeClientFromWatchlist(clientId: string): Observable<ClientDetails | null> {
    return this.executeAction<ClientDetailsReply | null>(
      { id: clientId },
      { action: ApiWatchlistAction.RemoveFromWatchlist },
    ).pipe(map(reply => reply && this.toModel(reply)));
  }
}

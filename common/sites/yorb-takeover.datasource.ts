import { Injectable } from '@angular/core';
import { RestDatasource, Sendable } from '@common/backend/rest.datasource';

import { YorbTakeoverContainer } from './yorb-takeover';

@Injectable({ providedIn: 'root' })
export class YorbTakeoverDatasource extends RestDatasource<YorbTakeoverContainer> {
  protected readonly resourcePath = 'yorbTakeover';
  protected readonly objectType = YorbTakeoverContainer;
  protected override siteRelated = false;

  acceptMspTakeoverRequest(siteIds: string[]) {
    return this.executeAction({ siteIds } as Sendable, { action: 'acceptYorbTakeoverRequest' });
  }

  denyMspTakeoverRequest() {
    return this.executeAction(undefined, { action: 'denyYorbTakeoverRequest' });
  }
}

import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { ApiTakeoverAction } from '@common/wire/sites';
import { Observable } from 'rxjs';

import { YorbTakeoverContainer } from './yorb-takeover';

@Injectable({ providedIn: 'root' })
export class YorbTakeoverDatasource extends RestDatasource<YorbTakeoverContainer> {
  protected readonly resourcePath = 'yorbTakeover';
  protected readonly objectType = YorbTakeoverContainer;
  protected override siteRelated = false;

  acceptMspTakeoverRequest(siteIds: string[]) {
    return this.answer(ApiTakeoverAction.AcceptYorbTakeoverRequest, { siteIds });
  }

  denyMspTakeoverRequest() {
    return this.answer(ApiTakeoverAction.DenyYorbTakeoverRequest, {});
  }

  private answer(action: ApiTakeoverAction, body: object): Observable<unknown> {
    // once it has been answered there is no request any more
    return this.executeAction({ prepareData: () => body }, { action, isDone: pending => !pending });
  }
}

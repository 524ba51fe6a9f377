import { Injectable } from '@angular/core';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { hasLostAnswer } from '@common/backend/lost-answer';
import { RestDatasource } from '@common/backend/rest.datasource';
import { ApiTakeoverAction } from '@common/wire/sites';
import { catchError, Observable, of, switchMap, timeout } from 'rxjs';

import { YorbTakeoverContainer } from './yorb-takeover';

const LONGEST_READING_MS = 10_000;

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
    return this.executeAction({ prepareData: () => body }, { action }, error => {
      const fail = () => this.connectivityIssueService.handleActionError(error);
      if (!hasLostAnswer(error)) return fail();
      // once it has been answered there is no request any more
      return this.getOnce().pipe(
        timeout(LONGEST_READING_MS),
        catchError((reason: unknown) => (ConnectivityIssueService.isNotFoundError(reason) ? of(undefined) : fail())),
        switchMap(pending => (pending ? fail() : of(undefined))),
      );
    });
  }
}

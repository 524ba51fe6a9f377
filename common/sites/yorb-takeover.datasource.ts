import { Injectable } from '@angular/core';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { RestDatasource } from '@common/backend/rest.datasource';
import { ApiTakeoverAction } from '@common/wire/sites';
import { catchError, ignoreElements, Observable, of, throwError } from 'rxjs';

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
    return this.executeAction(
      { prepareData: () => body },
      {
        action,
        isIdempotent: false,
        check: () => this.checkIfAnswered(),
        // the caller reports that the request no longer exists
        processError: error => !ConnectivityIssueService.isNotFoundError(error),
      },
    );
  }

  /** Checks after a lost response whether the takeover request has been answered: it then no longer exists. */
  private checkIfAnswered() {
    return this.getOnce().pipe(
      ignoreElements(),
      catchError((error: unknown) =>
        ConnectivityIssueService.isNotFoundError(error) ? of(undefined) : throwError(() => error),
      ),
    );
  }
}

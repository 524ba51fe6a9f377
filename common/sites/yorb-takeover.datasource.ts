import { Injectable } from '@angular/core';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { ReadOptions, RestDatasource } from '@common/backend/rest.datasource';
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
        check: options => this.checkIfAnswered(options),
        // show no error message for a 404: the caller informs the user that the takeover request no longer exists
        processError: error => !ConnectivityIssueService.isNotFoundError(error),
      },
    );
  }

  /**
   * After a lost response, checks whether the user's answer has arrived. If so, the takeover request no longer exists.
   */
  private checkIfAnswered(options: ReadOptions) {
    return this.getOnce(options).pipe(
      ignoreElements(),
      catchError((error: unknown) =>
        ConnectivityIssueService.isNotFoundError(error) ? of(undefined) : throwError(() => error),
      ),
    );
  }
}

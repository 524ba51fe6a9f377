import { inject, Injectable } from '@angular/core';
import { CanActivate, GuardResult, Router } from '@angular/router';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import {
  entityDeletedMessage,
  NotificationDisplayService,
  READ_FAILED_MESSAGE,
} from '@common/backend/notification-display.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { TranslateService } from '@ngx-translate/core';
import { catchError, map, Observable, of } from 'rxjs';

import { YorbTakeoverDatasource } from './yorb-takeover.datasource';
import { YorbTakeoverService } from './yorb-takeover.service';

/** Opens the pages for a takeover request only if there is one. */
@Injectable()
export class SiteTakeoverGuard implements CanActivate {
  private readonly yorbTakeoverDatasource = inject(YorbTakeoverDatasource);
  private readonly yorbTakeoverService = inject(YorbTakeoverService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly translateService = inject(TranslateService);
  private readonly router = inject(Router);
  private readonly logger = inject(Logger);

  canActivate(): Observable<GuardResult> {
    // after a 403, show a message: the default redirect leads to the site list, where the user may already be
    return this.yorbTakeoverDatasource.getOnce({ isBackground: true, failsIfDenied: true }).pipe(
      map(container => {
        this.yorbTakeoverService.setMspTakeover(container.getYorbTakeover());
        this.logger.debug('[SiteTakeoverGuard:canActivate] Route activated: true');
        return true;
      }),
      catchError((error: unknown) => {
        this.logger.error(`[SiteTakeoverGuard:canActivate] Route activated: false ${describeError(error)}`);
        this.notificationDisplayService.showNotification(
          ConnectivityIssueService.isNotFoundError(error)
            ? entityDeletedMessage(this.translateService.instant('msp-takeover.title') as string)
            : READ_FAILED_MESSAGE,
        );
        // if the application was opened with a link, there is no previous page to stay on
        return of(this.router.navigated ? false : this.router.parseUrl('/site-list'));
      }),
    );
  }
}

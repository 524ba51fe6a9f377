import { inject, Injectable } from '@angular/core';
import {
  defer,
  filter,
  finalize,
  first,
  merge,
  MonoTypeOperatorFunction,
  NEVER,
  skip,
  Subject,
  switchMap,
  takeUntil,
  tap,
  timer,
} from 'rxjs';

import { appIsPaused } from './app-is-paused';
import { ConnectivityIssueService } from './connectivity-issue.service';
import { ConnectivityService, ConnectivityStatusEnum } from './connectivity.service';
import { HttpConstants } from './http-constants';
import { hasNoResponse, MAX_PROCESSING_MS } from './lost-response';
import { NotificationDisplayService, NotificationSeverityEnum } from './notification-display.service';
import { UserSession } from './user-session';

const { INFORMATION, WARNING, ERROR } = NotificationSeverityEnum;
const REFUSED_KEY = 'global-common-errors.refused';
const SYSTEM_ERROR_KEY = 'global-common-errors.unexpected-system-error';
/**
 * If a write gets no response within this time, the connection is checked: the phone may not have noticed yet that it
 * is offline.
 */
const SLOW_RESPONSE_MS = HttpConstants.REQUEST_SHORT_TIMEOUT_MS;

/** Notifies the user if the connection is lost during a write, and reports the result once it is known. */
@Injectable({ providedIn: 'root' })
export class InterruptedWritesService {
  private readonly connectivityService = inject(ConnectivityService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly userSession = inject(UserSession);

  private readonly connectionLost = this.connectivityService.getConnectivityStatusObservable().pipe(
    skip(1),
    filter(status => status === ConnectivityStatusEnum.OFFLINE),
  );

  /**
   * Emits when a write starts to wait for the connection. That may take long, so screens stop waiting for the write.
   */
  readonly interruption = new Subject<void>();

  private waiting = 0;
  /**
   * Whether one of the interrupted writes has failed. The success of another write then isn't reported, because its
   * message would replace the error message.
   */
  private hasFailed = false;

  /**
   * Returns an operator that monitors a write. `siteOrBrand` is the name of the changed site, or of the brand if the
   * write doesn't belong to a site. The message about the result contains this name, because the user may have opened
   * another site meanwhile.
   */
  monitor<R>(siteOrBrand: string, timeoutMs: number = HttpConstants.REQUEST_TIMEOUT_MS): MonoTypeOperatorFunction<R> {
    return write =>
      defer(() => {
        const { current } = this.userSession;
        const isSignedIn = () => current === this.userSession.current;
        let isInterrupted = false;
        // after a time-out, the result is checked for up to `MAX_PROCESSING_MS`: only a longer wait is an interruption.
        // The wait begins again when the user returns, because a suspended application receives no responses
        const longWait = appIsPaused.pipe(
          switchMap(isPaused => (isPaused ? NEVER : timer(timeoutMs + MAX_PROCESSING_MS + SLOW_RESPONSE_MS))),
        );
        const monitoring = merge(this.connectionLost, longWait)
          .pipe(first())
          .subscribe(() => {
            isInterrupted = true;
            this.waiting++;
            this.reportWaiting();
            this.interruption.next();
          });
        monitoring.add(timer(SLOW_RESPONSE_MS).subscribe(() => this.connectivityService.verifyHealthStatus()));
        return write.pipe(
          tap({
            next: () =>
              isInterrupted && !this.hasFailed && isSignedIn() && this.report('applied', INFORMATION, siteOrBrand),
            error: (error: unknown) => {
              if (!isInterrupted) {
                // after a lost response, the write may have succeeded
                if (!hasNoResponse(error)) this.reportInOutage(siteOrBrand);
                return;
              }
              this.hasFailed = true;
              // a request that fails after the sign-out is reported as "access denied": hide this message, because the
              // write may have succeeded
              if (!isSignedIn()) this.notificationDisplayService.hideNotification(REFUSED_KEY);
              // don't report a lost response: the caller may check whether the write succeeded
              else if (!ConnectivityIssueService.hasOwnMessage(error) && !hasNoResponse(error))
                this.report('not-applied', ERROR, siteOrBrand);
            },
          }),
          finalize(() => {
            monitoring.unsubscribe();
            if (isInterrupted && !--this.waiting) this.hasFailed = false;
          }),
        );
      });
  }

  reportWaiting() {
    this.report('waiting', WARNING);
  }

  /**
   * If the failed write turns out to be the first sign of an outage, reports that the change wasn't applied: the outage
   * page replaces the current page and hides the message about a system error.
   */
  private reportInOutage(siteOrBrand: string) {
    this.connectionLost
      .pipe(
        first(),
        // don't replace a more specific message of the caller
        filter(() => this.notificationDisplayService.isVisible(SYSTEM_ERROR_KEY)),
        takeUntil(timer(SLOW_RESPONSE_MS)),
      )
      .subscribe(() => this.report('not-applied', ERROR, siteOrBrand));
  }

  private report(text: string, severity: NotificationSeverityEnum, siteOrBrand = '') {
    this.notificationDisplayService.showNotification({
      severity,
      messageKey: `interrupted-write.${text}`,
      templateReplaceMapping: { place: siteOrBrand },
      delayedHide: true,
    });
  }
}

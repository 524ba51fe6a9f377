import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Logger } from '@common/core/logger';
import {
  BehaviorSubject,
  defer,
  filter,
  map,
  MonoTypeOperatorFunction,
  Observable,
  of,
  race,
  Subscription,
  switchMap,
  tap,
  timeout,
  timer,
} from 'rxjs';

import { appIsPaused } from './app-is-paused';
import { RequestNotSentError } from './captive-portal-response';
import { ConnectivityIssueService, RequestErrorEnum } from './connectivity-issue.service';
import { HealthCheckDatasource } from './health-check.datasource';
import { HttpConstants } from './http-constants';
import {
  NotificationDisplayService,
  NotificationSeverityEnum,
  READ_FAILED_MESSAGE,
} from './notification-display.service';
import { OfflineError } from './offline-error';
import { ServiceHealthStatus } from './service-health-status';

export enum ConnectivityStatusEnum {
  ONLINE = 'online',
  OFFLINE = 'offline',
}

/** Messages for requests that got no response. */
const NO_RESPONSE_MESSAGES: Partial<Record<RequestErrorEnum, string>> = {
  [RequestErrorEnum.OFFLINE]: 'global-common-errors.offline',
  [RequestErrorEnum.NO_RESPONSE]: 'global-common-errors.no-response',
};
/** The time-out of the health check that precedes each write while the application is offline. */
const RECHECK_MS = 1_000;

/** Monitors whether the service can be reached, and notifies the user if it can't. */
@Injectable({ providedIn: 'root' })
export class ConnectivityService {
  private static readonly HEALTH_PERIOD_MS = HttpConstants.REQUEST_TIMEOUT_MS + 5_000;

  protected readonly applicationErrorKey = 'global-common-errors.unexpected-system-error';
  protected readonly connectivityLostKey = 'portal-unreachable';
  protected readonly operationFailedKey = 'global-common-errors.operation-failed';
  protected readonly operationFailedReloadKey = 'global-common-errors.operation-failed-reload';
  protected readonly updateFailedKey = 'global-common-errors.update-failed';
  protected readonly goneKey = 'global-common-errors.gone';
  protected readonly refusedKey = 'global-common-errors.refused';
  protected readonly updateFailedReloadKey = 'global-common-errors.update-failed-reload';

  protected readonly connectivityIssueService = inject(ConnectivityIssueService);
  protected readonly healthCheckDatasource = inject(HealthCheckDatasource);
  protected readonly notificationDisplayService = inject(NotificationDisplayService);
  protected readonly logger = inject(Logger);

  protected isPaused = false;
  private readonly lastStatus = new BehaviorSubject(ConnectivityStatusEnum.ONLINE);
  private isCheckPending = false;
  /** Whether an outage caused the latest change to `OFFLINE`. */
  private isInOutage = false;
  /** Whether any response has arrived since the last health check began. */
  private hasReceivedResponse = false;
  private check?: Subscription;
  private polling?: Subscription;
  private observation?: Subscription;

  initConnectivityService() {
    this.isCheckPending = false;
    this.resetConnectivityStatus(true);
    this.startHealthPolling();
    this.observeConnectivityIssues();
  }

  getConnectivityStatusObservable(): Observable<ConnectivityStatusEnum> {
    return this.lastStatus.asObservable();
  }

  getConnectivityStatus(): BehaviorSubject<ConnectivityStatusEnum> {
    return this.lastStatus;
  }

  isOffline(): boolean {
    return this.lastStatus.value === ConnectivityStatusEnum.OFFLINE;
  }

  /**
   * Emits if there is a connection, and fails with an `OfflineError` if not, or with a `RequestNotSentError` during an
   * outage. While offline, checks the health first, because the connection may be back.
   */
  requireConnection(): Observable<unknown> {
    return defer(() => {
      // hide the error of the previous attempt: otherwise, it would stay after this one has succeeded
      this.notificationDisplayService.hideNotification(this.applicationErrorKey);
      if (!this.isOffline()) return of(undefined);
      return this.healthCheckDatasource.getOnce().pipe(
        timeout({ first: RECHECK_MS, with: () => of(undefined) }),
        map(health => {
          if (!health) throw new OfflineError();
          // the phone is online during an outage: let the caller report what wasn't saved
          if (health.isPortalInOutage) throw new RequestNotSentError();
          this.resetConnectivityStatus(true);
        }),
      );
    });
  }

  /**
   * Returns an operator that fails like `requireConnection` if there is no connection. If the connection is lost or an
   * outage begins before the source emits a value, it fails with an `OfflineError` or a 503.
   */
  whileConnected<T>(): MonoTypeOperatorFunction<T> {
    const lost = this.requireConnection().pipe(
      switchMap(() => this.lastStatus),
      filter(status => status === ConnectivityStatusEnum.OFFLINE),
      map(() => {
        throw this.isInOutage
          ? new HttpErrorResponse({ status: HttpConstants.HTTP_STATUS_SERVICE_UNAVAILABLE })
          : new OfflineError();
      }),
    );
    return work => race(work, lost);
  }

  /**
   * Checks the health of the service, unless a check is pending. While offline, the service is polled anyway, so this
   * method only sends a request if `force` is set.
   */
  verifyHealthStatus(force = false) {
    this.logger.debug(`Verifying health: last status ${this.lastStatus.value}, check pending ${this.isCheckPending}`);
    if (this.isCheckPending || (this.isOffline() && !force)) return;
    this.isCheckPending = true;
    this.hasReceivedResponse = false;
    this.check?.unsubscribe();
    this.check = this.healthCheckDatasource.getOnce().subscribe(health => {
      this.isCheckPending = false;
      this.logger.debug(`Health received: ${!!health}, in outage: ${health?.isPortalInOutage ?? 'unknown'}`);
      // the phone may block the network in the background. The next check follows when the user returns
      if (!health && appIsPaused.value) return;
      if (health ? !health.isPortalInOutage : this.hasReceivedResponse) {
        this.resetConnectivityStatus(true);
        return;
      }
      this.isInOutage = !!health;
      this.lastStatus.next(ConnectivityStatusEnum.OFFLINE);
      if (health) this.explainOutage(health);
      else this.showConnectivityLostNotification();
    });
  }

  /** Call this for every response: it proves that there is a connection, even if the health check times out. */
  onResponse() {
    this.hasReceivedResponse = true;
    if (this.isOffline()) this.resetConnectivityStatus(true);
  }

  resetConnectivityStatus(hideLost = false) {
    this.lastStatus.next(ConnectivityStatusEnum.ONLINE);
    this.notificationDisplayService.hideNotification(hideLost ? this.connectivityLostKey : undefined);
  }

  showConnectivityLostNotification() {
    this.notificationDisplayService.showNotification({
      severity: NotificationSeverityEnum.WARNING,
      messageKey: this.connectivityLostKey,
      isPersistent: true,
    });
  }

  /** Called when the service reports an outage. On a phone, the subclass opens a page that explains it. */
  protected handleHealthStatus(_health: ServiceHealthStatus) {}

  protected getOperationFailedKey(_issue: RequestErrorEnum): string {
    return this.operationFailedKey;
  }

  protected startHealthPolling() {
    this.polling?.unsubscribe();
    this.polling = timer(0, ConnectivityService.HEALTH_PERIOD_MS)
      .pipe(
        tap(() => this.logger.trace(`Health polling: paused ${this.isPaused}, last status ${this.lastStatus.value}`)),
        filter(() => !this.isPaused && this.isOffline()),
        switchMap(() => this.healthCheckDatasource.getOnce()),
      )
      .subscribe(health => {
        if (health?.isPortalInOutage) this.explainOutage(health);
        else if (health) this.resetConnectivityStatus(true);
      });
  }

  protected observeConnectivityIssues() {
    this.observation?.unsubscribe();
    this.observation = this.connectivityIssueService
      .getConnectivityIssueObservable()
      .subscribe(issue => this.handleIssue(issue));
  }

  /** Explains the outage, and hides the messages about its consequences. */
  private explainOutage(health: ServiceHealthStatus) {
    this.notificationDisplayService.hideNotification(this.connectivityLostKey);
    this.notificationDisplayService.hideNotification(this.applicationErrorKey);
    this.handleHealthStatus(health);
  }

  private handleIssue(issue: RequestErrorEnum) {
    const severity = NotificationSeverityEnum.ERROR;
    switch (issue) {
      case RequestErrorEnum.HOST_UNREACHABLE:
        this.verifyHealthStatus();
        break;
      case RequestErrorEnum.SERVER_ERROR:
      case RequestErrorEnum.READ_FAILED:
        // while offline, the outage page or the message about the lost connection already explains the error
        if (this.isOffline()) break;
        this.notificationDisplayService.showNotification({
          severity,
          messageKey: this.applicationErrorKey,
          showClose: true,
        });
        if (issue === RequestErrorEnum.SERVER_ERROR) this.verifyHealthStatus();
        break;
      case RequestErrorEnum.SEARCH_REFUSED:
        this.notificationDisplayService.showNotification(READ_FAILED_MESSAGE);
        break;
      default:
        this.notificationDisplayService.showNotification({
          severity,
          messageKey: NO_RESPONSE_MESSAGES[issue] ?? this.getOperationFailedKey(issue),
          delayedHide: true,
        });
    }
  }
}

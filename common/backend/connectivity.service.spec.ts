import { HttpErrorResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { catchError, of, Subject } from 'rxjs';

import { appIsPaused } from './app-is-paused';
import { ConnectivityIssueService, RequestErrorEnum } from './connectivity-issue.service';
import { ConnectivityService } from './connectivity.service';
import { HealthCheckDatasource } from './health-check.datasource';
import { NotificationContent, NotificationDisplayService } from './notification-display.service';
import { ServiceHealthStatus } from './service-health-status';

@Injectable()
class NotedNotifications extends NotificationDisplayService {
  shown: string[] = [];
  protected override handleShowNotification({ messageKey }: NotificationContent) {
    this.shown.push(messageKey);
  }
  protected override handleHideNotification() {
    this.shown.push('hidden');
  }
}

const HEALTHY = new ServiceHealthStatus({ status: 'ok' });
const SYSTEM_ERROR = 'global-common-errors.unexpected-system-error';

describe('ConnectivityService', () => {
  let service: ConnectivityService;
  let issues: ConnectivityIssueService;
  let notifications: NotedNotifications;
  let answer: Subject<ServiceHealthStatus | undefined>;
  const getOnce = vi.fn();

  beforeEach(() => {
    vi.useFakeTimers();
    answer = new Subject();
    getOnce.mockReset().mockImplementation(() => answer);
    TestBed.configureTestingModule({
      providers: [
        { provide: HealthCheckDatasource, useValue: { getOnce } },
        { provide: NotificationDisplayService, useClass: NotedNotifications },
      ],
    });
    service = TestBed.inject(ConnectivityService);
    issues = TestBed.inject(ConnectivityIssueService);
    notifications = TestBed.inject(NotificationDisplayService) as NotedNotifications;
    service.initConnectivityService();
    notifications.shown = [];
  });

  afterEach(() => vi.useRealTimers());

  it.each([
    ['handleReadError', 404, [SYSTEM_ERROR], 0],
    ['handleReadError', 503, [SYSTEM_ERROR], 1],
    ['handleUpdateError', 409, ['global-common-errors.operation-failed'], 0],
    ['handleAddError', 0, ['global-common-errors.no-response'], 0],
    ['handleReadError', 0, [], 0],
    ['verifyHostUnreachableError', 0, [], 1],
    ['verifyHostUnreachableError', 404, [], 0],
  ] as const)('reacts to %s of status %i', (handle, status, messages, checks) => {
    const error = new HttpErrorResponse({ status });
    const outcome = issues[handle](error);
    expect(notifications.shown).toEqual(messages);
    expect(getOnce).toHaveBeenCalledTimes(checks);
    if (handle === 'verifyHostUnreachableError') expect(outcome).toBe(status ? error : undefined);
  });

  it('checks the health once if several requests fail, then polls until the service is back', () => {
    for (let i = 0; i < 3; i++) issues.connectivityIssueDetected(RequestErrorEnum.HOST_UNREACHABLE);
    expect(getOnce).toHaveBeenCalledTimes(1);
    answer.next(undefined);
    expect([service.isOffline(), notifications.shown]).toEqual([true, ['portal-unreachable']]);

    issues.connectivityIssueDetected(RequestErrorEnum.HOST_UNREACHABLE);
    expect(getOnce).toHaveBeenCalledTimes(1);
    getOnce.mockReturnValue(of(HEALTHY));
    vi.advanceTimersByTime(25_000);
    expect([service.isOffline(), notifications.shown]).toEqual([false, ['portal-unreachable', 'hidden']]);
    vi.advanceTimersByTime(60_000);
    expect(getOnce).toHaveBeenCalledTimes(2);
  });

  it('explains an outage, and hides the messages about errors that it causes', () => {
    const explain = vi.spyOn(service as unknown as { handleHealthStatus: () => void }, 'handleHealthStatus');
    const outage = new ServiceHealthStatus({ status: 'maintenance' });
    issues.connectivityIssueDetected(RequestErrorEnum.SERVER_ERROR);
    answer.next(outage);
    expect([explain.mock.calls, notifications.shown]).toEqual([[[outage]], [SYSTEM_ERROR, 'hidden']]);
    for (const issue of [RequestErrorEnum.SERVER_ERROR, RequestErrorEnum.READ_FAILED])
      issues.connectivityIssueDetected(issue);
    expect(notifications.shown).toHaveLength(2);
  });

  it('explains an outage that begins with a lost connection', () => {
    const explain = vi.spyOn(service as unknown as { handleHealthStatus: () => void }, 'handleHealthStatus');
    service.verifyHealthStatus();
    answer.next(undefined);
    getOnce.mockReturnValue(of(new ServiceHealthStatus({ status: 'maintenance' })));
    vi.advanceTimersByTime(0);
    expect([explain.mock.calls.length, notifications.shown]).toEqual([1, ['portal-unreachable', 'hidden']]);
  });

  it.each([
    ['a lost connection', undefined, 'global-common-errors.offline'],
    ['an outage', new ServiceHealthStatus({ status: 'maintenance' }), 'global-common-errors.operation-failed'],
  ])("doesn't send a change during %s, and gives the true reason", (_, health, message) => {
    getOnce.mockReturnValue(of(health));
    service.verifyHealthStatus();
    const send = vi.fn();
    service
      .requireConnection()
      .pipe(catchError((error: unknown) => issues.handleUpdateError(error)))
      .subscribe({ next: send, error: () => undefined });
    expect([send.mock.calls, notifications.shown.at(-1)]).toEqual([[], message]);
  });

  it('hides the system error when the user tries again', () => {
    issues.handleUpdateError(new HttpErrorResponse({ status: 500 }));
    service.requireConnection().subscribe();
    expect(notifications.shown).toEqual([SYSTEM_ERROR, 'hidden']);
  });

  it('counts as online after any response, even if the health check fails', () => {
    service.verifyHealthStatus();
    service.onResponse();
    answer.next(undefined);
    expect(service.isOffline()).toBe(false);
    service.verifyHealthStatus();
    answer.next(undefined);
    expect(service.isOffline()).toBe(true);
    service.onResponse();
    expect([service.isOffline(), notifications.shown.at(-1)]).toEqual([false, 'hidden']);
  });

  it("doesn't count as offline because a health check fails in the background", () => {
    service.verifyHealthStatus();
    appIsPaused.next(true);
    answer.next(undefined);
    expect(service.isOffline()).toBe(false);
    appIsPaused.next(false);
    service.verifyHealthStatus(true);
    answer.next(undefined);
    expect(service.isOffline()).toBe(true);
  });

  it('shows a message once until it closes, and hides only the message with the given key', () => {
    const content = { messageKey: 'a', showClose: true };
    notifications.showNotification(content);
    notifications.showNotification({ ...content });
    notifications.hideNotification('b');
    notifications.showNotification({ messageKey: 'a' });
    notifications.notificationDismissed();
    notifications.showNotification({ messageKey: 'a' });
    expect(notifications.shown).toEqual(['a', 'a', 'a']);
  });

  it.each([
    ['de-ch', { de: ['Wartung', 'bis 8 Uhr'], en: ['Maintenance'] }, ['Wartung', 'bis 8 Uhr']],
    ['fr', { en: 'Maintenance' }, ['Maintenance']],
    ['fr', undefined, undefined],
  ])('returns the messages about an outage in %s', (locale, messages, expected) => {
    expect(new ServiceHealthStatus({ status: 'down', messages }).getMessages(locale)).toEqual(expected);
  });
});

import {
  HTTP_INTERCEPTORS,
  HttpClient,
  HttpContext,
  HttpErrorResponse,
  provideHttpClient,
  withInterceptorsFromDi,
} from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { defer, of, throwError } from 'rxjs';
import type { Mock } from 'vitest';

import { ConfigService } from './config.service';
import { ConnectivityService, ConnectivityStatusEnum } from './connectivity.service';
import { EntitySubscriberService } from './entity-subscriber.service';
import { RequestNotSentError } from './captive-portal-response';
import { IS_BACKGROUND, NOT_IDEMPOTENT, RETRY_COUNT } from './http-constants';
import { RequestHeadersInterceptor, RetryInterceptor, SecuredRequestInterceptor } from './interceptors';
import { UserChangedError } from './user-changed-error';
import { SecurityService } from './security.service';
import { UserSession } from './user-session';

describe('interceptors', () => {
  const url = 'https://cloud.example/api/things';
  let http: HttpTestingController;
  let token: string;
  let securityService: { getAccessToken: unknown; replaceAccessToken: Mock; handleSecuredRequestErrors: Mock };

  beforeEach(() => {
    vi.useFakeTimers();
    token = 'old';
    securityService = {
      replaceAccessToken: vi.fn(() => defer(() => of((token = 'new')))),
      getAccessToken: () => defer(() => of(token)),
      handleSecuredRequestErrors: vi.fn((error: unknown) => throwError(() => error)),
    };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptorsFromDi()),
        provideHttpClientTesting(),
        ...[RequestHeadersInterceptor, SecuredRequestInterceptor, RetryInterceptor].map(useClass => ({
          provide: HTTP_INTERCEPTORS,
          useClass,
          multi: true,
        })),
        { provide: SecurityService, useValue: securityService },
      ],
    });
    vi.spyOn(TestBed.inject(ConfigService), 'getSettingsParamsAttribute').mockReturnValue(of('https://cloud.example'));
    http = TestBed.inject(HttpTestingController);
  });

  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  const send = (address: string, context = new HttpContext()) => {
    const outcome: { error?: unknown; value?: unknown; done?: boolean } = {};
    TestBed.inject(HttpClient)
      .get(address, { context })
      .subscribe({
        next: value => (outcome.value = value),
        error: (error: unknown) => (outcome.error = error),
        complete: () => (outcome.done = true),
      });
    return outcome;
  };

  it('uses the current token for a retry', () => {
    send(url, new HttpContext().set(RETRY_COUNT, 10));
    expect(http.expectOne(url).request.headers.get('Authorization')).toBe('Bearer old');
    token = 'new';
    vi.advanceTimersByTime(22_000);
    const again = http.expectOne(url);
    expect(again.request.headers.get('Authorization')).toBe('Bearer new');
    again.flush({});
  });

  it('retries once with a new token before a 401 signs the user out', () => {
    const refuseToken = () => {
      const request = http.expectOne(url);
      request.flush(null, { status: 401, statusText: 'Unauthorized' });
      return request.request.headers.get('Authorization');
    };
    send(url);
    expect([refuseToken(), securityService.handleSecuredRequestErrors.mock.calls]).toEqual(['Bearer old', []]);
    expect(securityService.replaceAccessToken).toHaveBeenCalledExactlyOnceWith('old');
    expect([refuseToken(), securityService.handleSecuredRequestErrors.mock.calls.length]).toEqual(['Bearer new', 1]);
  });

  const lose = (request: TestRequest) => request.error(new ProgressEvent('error'));
  const refuse = (request: TestRequest) => request.flush(null, { status: 403, statusText: 'refused' });

  it.each([
    ['lost', lose, undefined, { done: true }],
    ['lost', lose, {}, { error: new UserChangedError() }],
    ['refused', refuse, {}, { error: new UserChangedError() }],
    ['answered', (request: TestRequest) => request.flush('theirs'), {}, { error: new UserChangedError() }],
  ])(
    'ends a request that is %s after its user has signed out, without a retry or a redirect',
    (_, end, next, expected) => {
      const person = TestBed.inject(UserSession);
      person.current = {};
      const outcome = send(url);
      person.current = next;
      end(http.expectOne(url));
      vi.advanceTimersByTime(2_000);
      expect(outcome).toEqual(expected);
      expect(securityService.handleSecuredRequestErrors).not.toHaveBeenCalledWith(expect.any(HttpErrorResponse));
    },
  );

  it.each([
    ['one', 1],
    ['another', 0],
  ])('redirects after a 403 in one site while %s site is open: %i times', (siteId, times) => {
    const selected = TestBed.inject(EntitySubscriberService);
    selected.setSelected({ id: 'one' });
    send(url);
    selected.setSelected({ id: siteId });
    refuse(http.expectOne(url));
    expect(securityService.handleSecuredRequestErrors).toHaveBeenCalledTimes(times);
  });

  it('keeps the user on the page if a background request gets 403', () => {
    const outcome = send(url, new HttpContext().set(IS_BACKGROUND, true));
    refuse(http.expectOne(url));
    expect(outcome).toEqual({ done: true });
    expect(securityService.handleSecuredRequestErrors).not.toHaveBeenCalled();
  });

  it.each([401, 403, 511])('treats the login page of a captive portal (%i) as being offline', status => {
    const outcome = send(url);
    for (let i = 0; i < 2; i++) {
      http.expectOne(url).flush('<html>Welcome</html>', { status, statusText: 'Log in' });
      vi.advanceTimersByTime(2_000);
    }
    expect(outcome.error).toBeInstanceOf(RequestNotSentError);
    expect(securityService.handleSecuredRequestErrors).toHaveBeenCalledExactlyOnceWith(outcome.error);
  });

  it.each(['Name taken', '', null])("accepts an error response of the server that isn\'t JSON (%o)", text => {
    const outcome = send(url);
    http.expectOne(url).flush(text, { status: 409, statusText: 'Conflict' });
    expect(outcome.error).toMatchObject({ status: 409 });
  });

  it('retries requests that the user waits for while offline, and so detects the connection', () => {
    const connectivity = TestBed.inject(ConnectivityService);
    connectivity.getConnectivityStatus().next(ConnectivityStatusEnum.OFFLINE);
    const [polled, awaited] = [send(url), send(url, new HttpContext().set(RETRY_COUNT, 10))];
    http.match(url).forEach(lose);
    vi.advanceTimersByTime(2_000);
    http.expectOne(url).flush('known');
    expect([awaited.value, connectivity.isOffline()]).toEqual(['known', false]);
    http.expectOne(url).flush('known');
    expect(polled.value).toBe('known');
  });

  it("doesn't send a record again once the connection is back, as other users may have changed it", () => {
    const status = TestBed.inject(ConnectivityService).getConnectivityStatus();
    const failed = vi.fn();
    TestBed.inject(HttpClient).put(url, {}).subscribe({ error: failed });
    status.next(ConnectivityStatusEnum.OFFLINE);
    lose(http.expectOne(url));
    status.next(ConnectivityStatusEnum.ONLINE);
    vi.advanceTimersByTime(20_000);
    http.expectNone(url);
    expect(failed).toHaveBeenCalledOnce();
  });

  it('never sends the token to another host, not even in a retry', () => {
    send('https://other.example/api/things');
    const isWithout = () => {
      const request = http.expectOne('https://other.example/api/things');
      expect(request.request.headers.has('Authorization')).toBe(false);
      request.error(new ProgressEvent('error'));
    };
    isWithout();
    vi.advanceTimersByTime(2_000);
    isWithout();
  });

  it.each([
    ['a request again after a lost response', 0, 2, new HttpContext()],
    ['a request only once if the server refuses it', 404, 1, new HttpContext().set(RETRY_COUNT, 10)],
    ["a request only once if it isn\'t idempotent", 0, 1, new HttpContext().set(NOT_IDEMPOTENT, true)],
  ])('sends %s', (_, status, times, context) => {
    const outcome = send(url, context);
    for (let i = 0; i < times; i++) {
      expect(outcome.error).toBeUndefined();
      const request = http.expectOne(url);
      if (status) request.flush(null, { status, statusText: 'refused' });
      else request.error(new ProgressEvent('error'));
      vi.advanceTimersByTime(2_000);
    }
    expect(outcome.error).toMatchObject({ status });
  });
});

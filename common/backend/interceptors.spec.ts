import { HTTP_INTERCEPTORS, HttpClient, HttpContext, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { defer, of, throwError } from 'rxjs';

import { ConfigService } from './config.service';
import { NOT_REPEATABLE, RETRY_COUNT } from './http-constants';
import { RequestHeadersInterceptor, RetryInterceptor, SecuredRequestInterceptor } from './interceptors';
import { SecurityService } from './security.service';

describe('the way of a request', () => {
  const url = 'https://cloud.example/api/things';
  let http: HttpTestingController;
  let token: string;

  beforeEach(() => {
    vi.useFakeTimers();
    token = 'old';
    const securityService = { getAccessToken: () => defer(() => of(token)), handleSecuredRequestErrors: (error: unknown) => throwError(() => error) };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptorsFromDi()),
        provideHttpClientTesting(),
        ...[RequestHeadersInterceptor, SecuredRequestInterceptor, RetryInterceptor].map(useClass => ({ provide: HTTP_INTERCEPTORS, useClass, multi: true })),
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
    const outcome: { error?: unknown } = {};
    TestBed.inject(HttpClient)
      .get(address, { context })
      .subscribe({ error: (error: unknown) => (outcome.error = error) });
    return outcome;
  };

  it('takes the token that holds when a request is sent again', () => {
    send(url, new HttpContext().set(RETRY_COUNT, 10));
    expect(http.expectOne(url).request.headers.get('Authorization')).toBe('Bearer old');
    token = 'new';
    vi.advanceTimersByTime(22_000);
    const again = http.expectOne(url);
    expect(again.request.headers.get('Authorization')).toBe('Bearer new');
    again.flush({});
  });

  it('gives the token to no other host, however often', () => {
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
    ['again what was lost', 0, 2, new HttpContext()],
    ['once what is refused', 404, 1, new HttpContext().set(RETRY_COUNT, 10)],
    ['once what could be done twice', 0, 1, new HttpContext().set(NOT_REPEATABLE, true)],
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

import { HttpErrorResponse, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ServerClock } from '@common/core/server-clock';
import { provideTranslateService } from '@ngx-translate/core';
import { createHash } from 'node:crypto';
import { Observable, of, Subject, TimeoutError } from 'rxjs';

import { ConfigService, SettingsParams } from './config.service';
import { SecurityStorage } from './security-storage';
import { SecurityService } from './security.service';
import { UserSession } from './user-session';
import { AuthenticationFlowEnum, SsoErrorEnum } from './sso-error-enum';
import { OAuthTokens, TokenStateEnum } from './token-storage';

const SSO = 'https://sso.vantrel.example';
const ACCESS_KEY = 'com.vantrel.mobile.ACCESS_TOKEN';
const REFRESH_KEY = 'com.vantrel.mobile.REFRESH_TOKEN';
const SETTINGS: Partial<SettingsParams> = {
  ssoFqdn: SSO,
  ssoRedirectUrl: 'https://portal.vantrel.example',
  ssoClientId: 'client',
  ssoAdminToken: 'admin',
  ssoResetRedirectUrl: 'vantrel://callback',
};

@Injectable()
class TestConfig extends ConfigService {
  override getSettingsParamsAttribute = (name: keyof SettingsParams) => of(SETTINGS[name] ?? '');
}

/** Simulates the redirects of the sign-on service, and records the URLs that are opened. */
@Injectable()
class TestSecurityService extends SecurityService {
  readonly ledTo: string[] = [];
  landOn = (state: string) => `https://portal.vantrel.example?code=abc&state=${state}`;

  override handleOidcCallback(url: string) {
    this.ledTo.push(url);
    return of(this.extractOidcAuthFlowCallbackDetails(this.landOn(new URL(url).searchParams.get('state') ?? '')));
  }

  protected override openLocation(url: string) {
    this.ledTo.push(url);
  }

  protected override handleUnauthorizedError() {
    this.ledTo.push('/login');
    return super.handleUnauthorizedError();
  }

  protected override handleForbiddenError() {
    this.ledTo.push('/');
    return super.handleForbiddenError();
  }
}

/** The ages of tokens that are valid for an hour, in seconds. */
const AGES = { new: 0, valid: 900, expiring: 2700, expired: 3700 };

function token(age: keyof typeof AGES, claims: object = {}) {
  const iat = Math.floor(Date.now() / 1000) - AGES[age];
  return `head.${btoa(JSON.stringify({ iat, exp: iat + 3600, email: 'owner@demo.example', ...claims })).replace(/=+$/, '')}.sign`;
}

interface Outcome {
  values: unknown[];
  error?: unknown;
  done?: boolean;
}

function watch(source: Observable<unknown>): Outcome {
  const outcome: Outcome = { values: [] };
  source.subscribe({
    next: value => outcome.values.push(value),
    error: error => (outcome.error = error),
    complete: () => (outcome.done = true),
  });
  return outcome;
}

describe('SecurityService', () => {
  let http: HttpTestingController;

  function start(held: { access?: string; refresh?: string } = {}, storage?: SecurityStorage): TestSecurityService {
    if (held.access) localStorage.setItem(ACCESS_KEY, held.access);
    if (held.refresh) localStorage.setItem(REFRESH_KEY, held.refresh);
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideTranslateService(),
        { provide: ConfigService, useClass: TestConfig },
        { provide: SecurityService, useClass: TestSecurityService },
        ...(storage ? [{ provide: SecurityStorage, useValue: storage }] : []),
      ],
    });
    http = TestBed.inject(HttpTestingController);
    return TestBed.inject(SecurityService) as TestSecurityService;
  }

  const expectToken = () => http.expectOne(`${SSO}/as/token.oauth2`);
  const refuse = (request: TestRequest, body: object = { error: 'invalid_grant' }) =>
    request.flush(body, { status: 400, statusText: 'Bad Request' });

  beforeEach(() => {
    localStorage.clear();
    sessionStorage.clear();
  });

  afterEach(() => {
    vi.useRealTimers();
    // reset the server's time: `setTokens` has set it to the time of an old token
    ServerClock.set(Date.now() / 1000);
    http?.verify();
  });

  describe('sign-in', () => {
    const logIn = async (service: TestSecurityService) => {
      const signIn = watch(service.fullAuthentication('a+b@demo.example', 'p&=+ /', '123'));
      const check = http.expectOne(`${SSO}/kwz/api/v1/mfa/validate/full`);
      expect(check.request.body.toString()).toBe('username=a%2Bb%40demo.example&password=p%26%3D%2B%20%2F&otp=123');
      check.flush({ access_token: 'session/1' });
      await vi.waitFor(() => expect(service.ledTo).toHaveLength(1));
      return signIn;
    };

    it('exchanges credentials for tokens, with a verifier that matches its challenge', async () => {
      const service = start();
      const signIn = await logIn(service);
      const query = new URL(service.ledTo[0]).searchParams;
      expect([...query.keys()].join()).toBe(
        'client_id,redirect_uri,response_type,scope,state,code_challenge_method,code_challenge,sessionToken',
      );
      expect(query.get('sessionToken')).toBe('session/1');
      expect(query.get('state')).toMatch(/^[A-Za-z0-9]{32}$/);

      const exchange = expectToken();
      const verifier = exchange.request.body.get('code_verifier');
      expect(verifier).toMatch(/^[A-Za-z0-9]{75}$/);
      expect(createHash('sha256').update(verifier).digest('base64url')).toBe(query.get('code_challenge'));
      expect(exchange.request.body.get('code')).toBe('abc');
      exchange.flush({ access_token: token('valid'), refresh_token: 'refresh' });

      expect(signIn).toEqual({ values: [undefined], done: true });
      expect(service.getCurrentUser()).toBe('owner@demo.example');
      expect(localStorage.getItem(REFRESH_KEY)).toBe('refresh');
      expect(sessionStorage).toHaveLength(0);
    });

    it.each([
      ['another state', () => 'https://portal.vantrel.example?code=abc&state=other'],
      ['no code', () => 'https://sso.vantrel.example/refused'],
      ['an empty code', (state: string) => `https://portal.vantrel.example?code=&state=${state}`],
    ])('refuses a callback with %s and forgets state and verifier', async (_, landOn) => {
      const service = start();
      service.landOn = landOn;
      const signIn = await logIn(service);
      expect(signIn.error).toEqual(new Error('Submitted and echoed states do not match'));
      expect(sessionStorage).toHaveLength(0);
    });

    it('rejects a callback if no sign-in is in progress', () => {
      const service = start();
      const details = service.extractOidcAuthFlowCallbackDetails('https://portal.vantrel.example');
      expect(watch(service.completeLoginFlow(details)).error).toBeInstanceOf(Error);
    });

    it('recognises an error that is sent with status 200', () => {
      const service = start();
      const signIn = watch(service.fullAuthentication('mfa@demo.example', 'secret'));
      http
        .expectOne(`${SSO}/kwz/api/v1/mfa/validate/full`)
        .flush({ error: 'invalid_grant', error_description: 'Invalid OTP' });
      expect((signIn.error as HttpErrorResponse).status).toBe(400);
      expect(service.getSSOErrorEnumValue(signIn.error)).toBe(SsoErrorEnum.INVALID_OTP);
    });
  });

  describe('access token', () => {
    it('is refreshed once for all waiting requests, and the refresh token stays', () => {
      const service = start({ access: token('expired'), refresh: 'refresh' });
      const requests = [1, 2, 3].map(() => watch(service.getAccessToken()));
      const fresh = token('valid');
      expectToken().flush({ access_token: fresh, refresh_token: 'other' });
      expect(requests).toEqual([1, 2, 3].map(() => ({ values: [fresh], done: true })));
      expect(localStorage.getItem(REFRESH_KEY)).toBe('refresh');
      expect(watch(service.getAccessToken()).values).toEqual([fresh]);
    });

    it('is replaced once, even if the service rejects several requests', () => {
      const old = token('valid');
      const service = start({ access: old, refresh: 'refresh' });
      const seen: string[] = [];
      const replace = () => service.replaceAccessToken(old).subscribe(access => seen.push(access));
      replace();
      replace();
      const fresh = token('valid', { isMfaEnabled: true });
      expectToken().flush({ access_token: fresh });
      replace();
      expect(seen).toEqual([fresh, fresh, fresh]);
    });

    it('can still be used while it is refreshed before it expires', () => {
      const old = token('expiring');
      const service = start({ access: old, refresh: 'refresh' });
      expect([watch(service.getAccessToken()), watch(service.getAccessToken())].map(({ values }) => values)).toEqual([
        [old],
        [old],
      ]);
      expectToken().flush({ access_token: token('valid') });
      expect(service.getAccessTokenState()).toBe(TokenStateEnum.VALID);
    });

    it.each([-2, 2])('expires at the right time on a phone whose clock is wrong by %i hours', hours => {
      const fresh = token('new');
      vi.useFakeTimers({ now: Date.now() + hours * 3_600_000 });
      const service = start({ access: fresh, refresh: 'refresh' });
      service.getAccessToken().subscribe();
      expectToken().flush({ access_token: fresh });
      const states = [0, 1700, 200, 1800].map(seconds => {
        vi.advanceTimersByTime(seconds * 1000);
        return service.getAccessTokenState();
      });
      expect(states).toEqual([
        TokenStateEnum.VALID,
        TokenStateEnum.VALID,
        TokenStateEnum.EXPIRING,
        TokenStateEnum.EXPIRED,
      ]);
    });

    it.each([
      ['no network', (request: TestRequest) => request.error(new ProgressEvent('error')), 0],
      ['an outage', (request: TestRequest) => request.flush(null, { status: 503, statusText: 'Unavailable' }), 503],
    ])(
      'fails the waiting requests if the refresh fails because of %s, and the user stays signed in',
      (_, fail, status) => {
        const service = start({ refresh: 'refresh' });
        const requests = [1, 2].map(() => watch(service.getAccessToken()));
        fail(expectToken());
        expect(requests.map(({ error }) => (error as HttpErrorResponse).status)).toEqual([status, status]);
        expect(watch(service.isLoggedInObservable()).values).toEqual([true]);

        const next = watch(service.getAccessToken());
        expectToken().flush({ access_token: token('valid') });
        expect(next.values).toHaveLength(1);
      },
    );

    it('ends the session if the refresh token is rejected', () => {
      const service = start({ refresh: 'refresh' });
      const isLoggedIn = watch(service.isLoggedInObservable());
      const requests = [1, 2].map(() => watch(service.getAccessToken()));
      refuse(expectToken());
      expect(requests.map(({ error }) => (error as Error).name)).toEqual(['TokenRefreshError', 'TokenRefreshError']);
      expect(isLoggedIn.values).toEqual([true, false]);
      expect(localStorage).toHaveLength(0);
    });

    it('is not stored if the user signs out during the refresh', () => {
      const service = start({ refresh: 'refresh' });
      const request = watch(service.getAccessToken());
      const refresh = expectToken();
      service.signOut().subscribe();
      expect(refresh.cancelled).toBe(true);
      expect((request.error as Error).name).toBe('Error');
      http.expectOne(`${SSO}/as/revoke_token.oauth2`).flush(null);
      expect(localStorage).toHaveLength(0);
    });

    it('is refreshed again when its claims have changed, even during a refresh', () => {
      const service = start({ access: token('expiring'), refresh: 'refresh' });
      service.refreshAccessToken();
      const verified = watch(service.verifyMfa('owner@demo.example', '123456', 'other@demo.example'));
      http.expectOne(`${SSO}/kwz/api/v1/mfa/enroll/verify`).flush({});
      expectToken().flush({ access_token: token('valid') });
      expectToken().flush({ access_token: token('valid', { isMfaEnabled: true }) });
      expect(verified.values).toEqual([expect.objectContaining({ isMfaEnabled: true })]);
    });

    it('waits until the stored refresh token has been read', () => {
      const stored = new Subject<string>();
      class SlowStorage extends SecurityStorage {
        override readRefreshToken = () => stored;
        override readAccessToken = () => '';
      }
      const service = start({}, new SlowStorage());
      const request = watch(service.getAccessToken());
      const isLoggedIn = watch(service.isLoggedInObservable());
      expect([request.values, isLoggedIn.values]).toEqual([[], []]);
      stored.next('refresh');
      expect(isLoggedIn.values).toEqual([true]);
      expectToken().flush({ access_token: token('valid') });
      expect(request.values).toHaveLength(1);
    });

    it.each(['two.parts', 'a.bcdef.c', `a.${btoa('no JSON')}.c`, `a.${btoa('null')}.c`])(
      "that can't be read (%s) counts as absent",
      stored => {
        const service = start({ access: stored, refresh: 'refresh' });
        expect([service.isUserLoggedIn(), service.getCurrentUser(), service.getAccessTokenState()]).toEqual([
          false,
          '',
          TokenStateEnum.EXPIRED,
        ]);
      },
    );

    it('is decoded as base64url and UTF-8', () => {
      const claims = btoa(String.fromCharCode(...new TextEncoder().encode('{"email":"ÿ~ü?@x"}')));
      const service = start({ access: `a.${claims.replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '')}.c` });
      expect(service.getCurrentUser()).toBe('ÿ~ü?@x');
    });
  });

  describe('sign-out', () => {
    it('deletes all tokens and revokes the refresh token once, even if the revocation fails', () => {
      const service = start({ access: token('valid'), refresh: 'refresh' });
      const isLoggedIn = watch(service.isLoggedInObservable());
      const [first, second] = [watch(service.signOut()), watch(service.signOut())];
      expect(localStorage).toHaveLength(0);
      expect(isLoggedIn.values).toEqual([true]);
      const revocation = http.expectOne(`${SSO}/as/revoke_token.oauth2`);
      expect(revocation.request.body.toString()).toBe('client_id=client&token=refresh');
      revocation.error(new ProgressEvent('error'));
      expect([first, second]).toEqual([
        { values: [undefined], done: true },
        { values: [], done: true },
      ]);
      expect(isLoggedIn.values).toEqual([true, false]);
    });

    it('revokes nothing if there is no refresh token', () => {
      expect(watch(start({ access: token('valid') }).signOut()).values).toHaveLength(1);
      expect(localStorage).toHaveLength(0);
    });

    it('in another tab applies to this one, too', () => {
      const service = start({ access: token('valid'), refresh: 'refresh' });
      const isLoggedIn = watch(service.isLoggedInObservable());
      window.dispatchEvent(new StorageEvent('storage', { key: REFRESH_KEY, newValue: null }));
      expect(isLoggedIn.values).toEqual([true, false]);
      expect(service.isUserLoggedIn()).toBe(false);
    });
  });

  describe('change of user', () => {
    const next = token('valid', { email: 'next@demo.example' });
    const inOtherView = (access: string) => () => {
      localStorage.setItem(ACCESS_KEY, access);
      localStorage.setItem(REFRESH_KEY, 'next');
      window.dispatchEvent(new StorageEvent('storage', { key: REFRESH_KEY, newValue: 'next' }));
    };

    it.each([
      ['signs in over the former', (service: SecurityService) => service.setTokens(new OAuthTokens(next, 'next')), []],
      ['signs in in another view', inOtherView(next), ['/']],
    ])('%s: the data of the previous user is dropped before the new token is announced', (_, signIn, ledTo) => {
      const service = start({ access: token('valid'), refresh: 'refresh' });
      const person = TestBed.inject(UserSession);
      const { current: former } = person;
      const seen: unknown[] = [];
      service.userSignedOut.subscribe(() => seen.push([service.getCurrentUser(), person.current]));
      service.getRefreshTokenOnChange().subscribe(refreshToken => seen.push(refreshToken));
      signIn(service);
      expect(seen).toEqual(['refresh', ['', undefined], 'next']);
      expect(service.getCurrentUser()).toBe('next@demo.example');
      expect(person.current).not.toBe(former);
      expect(service.ledTo).toEqual(ledTo);
      expect(localStorage.getItem(REFRESH_KEY)).toBe('next');
    });

    it('does not happen if the same user signs in again in another tab', () => {
      const service = start({ access: token('valid'), refresh: 'refresh' });
      const person = TestBed.inject(UserSession);
      const { current } = person;
      inOtherView(token('valid'))();
      expect([person.current === current, service.ledTo, watch(service.getRefreshToken()).values]).toEqual([
        true,
        [],
        ['next'],
      ]);
    });
  });

  it.each([
    [new HttpErrorResponse({ status: 401 }), ['/login'], true],
    [new HttpErrorResponse({ status: 403 }), ['/'], true],
    [new HttpErrorResponse({ status: 404 }), [], false],
    [new TimeoutError(), [], false],
  ])('handles the failure of a secured request: %s', (error, ledTo, isSwallowed) => {
    const service = start();
    const outcome = watch(service.handleSecuredRequestErrors(error));
    expect(service.ledTo).toEqual(ledTo);
    expect(outcome).toEqual(isSwallowed ? { values: [], done: true } : { values: [], error });
  });

  it('creates an account with an administrative session', () => {
    const service = start();
    service.signUp('new@demo.example', 'secret', 'CA', { promotionalOffers: true }).subscribe();
    const session = http.expectOne(`${SSO}/kwz/api/v1/session_token`);
    expect(session.request.headers.get('Authorization')).toBe('Bearer admin');
    session.flush({ sessionToken: 'short' });
    const account = http.expectOne(`${SSO}/kwz/api/v1/scim`);
    expect(account.request.headers.get('Authorization')).toBe('Bearer short');
    expect(account.request.body).toMatchObject({
      userName: 'new@demo.example',
      addresses: [{ country: 'CA', type: 'work' }],
      marketing: { email: true },
    });
  });

  const accept = (request: TestRequest) => request.flush({});
  const lose = (request: TestRequest) => request.error(new ProgressEvent('lost'));
  it.each<[string, (check: TestRequest) => void, SsoErrorEnum | 'done']>([
    ['the password was changed', accept, 'done'],
    ['the password was not changed', refuse, SsoErrorEnum.NOT_APPLIED],
    ['the result is unknown', lose, SsoErrorEnum.RESULT_UNKNOWN],
  ])('finds out after a lost response that %s, and tries the new password only once', (_, answer, result) => {
    vi.useFakeTimers();
    const service = start();
    const outcome = watch(service.resetPassword('owner@demo.example', 'old', 'new'));
    lose(http.expectOne(`${SSO}/kwz/api/v1/change_password`));
    vi.advanceTimersByTime(10_000);
    const check = http.expectOne(`${SSO}/kwz/api/v1/mfa/validate/full`);
    expect(check.request.body.toString()).toContain('password=new');
    answer(check);
    vi.advanceTimersByTime(600_000);
    vi.useRealTimers();
    http.verify();
    expect(outcome.values.length ? 'done' : service.getSSOErrorEnumValue(outcome.error)).toBe(result);
  });

  it.each([
    [{ error: 'invalid_grant', error_description: 'Account LOCKED' }, undefined, SsoErrorEnum.ACCOUNT_LOCKED],
    [{ error: 'invalid_grant', error_description: 'is disabled' }, undefined, SsoErrorEnum.ACCOUNT_DISABLED],
    [{ error: 'invalid_grant', error_description: 'is DISABLED' }, undefined, SsoErrorEnum.INVALID_CREDENTIALS],
    [{ error: 'invalid_credentials', error_description: 'OTP' }, undefined, SsoErrorEnum.INVALID_CREDENTIALS],
    [{ error: 'invalid_credentials' }, undefined, SsoErrorEnum.INVALID_CREDENTIALS],
    [{ error: 'invalid_otp' }, undefined, SsoErrorEnum.INVALID_OTP_ACTIVATION],
    [{ code: 32 }, AuthenticationFlowEnum.FORGOT_PASSWORD, SsoErrorEnum.IGNORED_REASON],
    [{ code: 32 }, AuthenticationFlowEnum.CREATE_ACCOUNT, SsoErrorEnum.CREATE_PASSWORD_INVALID],
    [{ code: 32 }, AuthenticationFlowEnum.CHANGE_PASSWORD, SsoErrorEnum.CHANGE_PASSWORD_INVALID_EMAIL_OR_PASSWORD],
    [{ code: 9 }, undefined, SsoErrorEnum.CHANGE_PASSWORD_COMPLEXITY_NOT_MEET],
    [{ response: { scimType: 'uniqueness' } }, undefined, SsoErrorEnum.ACCOUNT_ALREADY_EXIST],
    [{ other: true }, undefined, SsoErrorEnum.AUTHENTICATION_FAILED],
    [undefined, undefined, SsoErrorEnum.INTERNAL_SERVER_ERROR],
  ])('converts the error %j in flow %s to %s', (error, flow, reason) => {
    expect(start().getSSOErrorEnumValue(new HttpErrorResponse({ status: 401, error }), flow)).toBe(reason);
  });

  it('reports a time-out as a missing connection, and does not report ignored errors', () => {
    const service = start();
    expect(service.translatedSSOErrorStr(new TimeoutError())).toBe('portal-unreachable');
    expect(
      service.translatedSSOErrorStr(
        new HttpErrorResponse({ status: 400, error: { code: 32 } }),
        AuthenticationFlowEnum.FORGOT_PASSWORD,
      ),
    ).toBeUndefined();
  });

  it.each([
    [
      'https://id.example/start?a=1',
      { returnUrl: '/sites?x=1', select: 'me' },
      'https://id.example/start?a=1&RelayState=ORIGIN%2Fsites%3Fselect%3Dme',
    ],
    ['https://id.example/', { returnUrl: '@evil.example/' }, 'https://id.example/?RelayState=ORIGIN%2F'],
    ['https://id.example/', { returnUrl: ':no port' }, 'https://id.example/?RelayState=ORIGIN%2F'],
    ['javascript:alert(1)', {}, undefined],
    ['no address', {}, undefined],
  ])('opens the federated sign-in at %s with %j', (location, query, expected) => {
    const service = start();
    service.redirectToFederatedLocation(location, query);
    expect(service.ledTo).toEqual(
      expected ? [expected.replace('ORIGIN', encodeURIComponent(window.location.origin))] : [],
    );
  });
});

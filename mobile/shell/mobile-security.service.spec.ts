import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, firstValueFrom, lastValueFrom, of, Subject, takeUntil, throwError } from 'rxjs';

import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ConfigService } from '@common/backend/config.service';
import { SecurityStorage } from '@common/backend/security-storage';
import { OAuthTokens } from '@common/backend/token-storage';
import { Phone } from '@mobile/native/phone';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { PhoneSecureStorage } from '@mobile/native/phone-secure-storage';
import { PhoneStorage } from '@mobile/native/phone-storage';

import { MobileSecurityStorage } from './mobile-security-storage';
import { MobileSecurityService } from './mobile-security.service';
import { PlatformService } from './platform.service';

const REFRESH_KEY = 'com.vantrel.mobile.REFRESH_TOKEN';

describe('MobileSecurityService', () => {
  let keychain: Map<string, string>;
  /** Values that the phone deletes together with the application. */
  let preferences: Map<string, unknown>;
  const pages = new Subject<string>();
  const navigateRoot = vi.fn(() => Promise.resolve(true));

  function setUp(isMobileOnDevice: boolean) {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        MobileSecurityService,
        { provide: SecurityStorage, useClass: MobileSecurityStorage },
        {
          provide: ConfigService,
          useValue: { ssoBasePath: of('https://sso.example/as'), getSettingsParamsAttribute: () => of('client') },
        },
        {
          provide: PlatformService,
          useValue: {
            init: () => Promise.resolve(),
            isMobileOnDevice,
            isMobileOnBrowser: !isMobileOnDevice,
            isIos: isMobileOnDevice,
          },
        },
        { provide: Phone, useValue: { isReal: isMobileOnDevice } },
        {
          provide: PhoneSecureStorage,
          useValue: {
            get: async (key: string) => keychain.get(key),
            set: async (key: string, value: string) => void keychain.set(key, value),
            remove: async (key: string) => void keychain.delete(key),
          },
        },
        {
          provide: PhoneStorage,
          useValue: {
            get: async (key: string) => preferences.get(key),
            set: async (key: string, value: unknown) => void preferences.set(key, value),
          },
        },
        { provide: PhoneBrowser, useValue: { openHidden: () => pages } },
        { provide: NavController, useValue: { navigateRoot } },
        { provide: TranslateService, useValue: {} },
      ],
    });
    return TestBed.inject(MobileSecurityService);
  }

  beforeEach(() => {
    keychain = new Map();
    preferences = new Map();
    localStorage.clear();
    navigateRoot.mockClear();
  });

  it('stores the token of a phone only in the secure storage, until the sign-out', async () => {
    const service = setUp(true);
    expect(await firstValueFrom(service.getRefreshToken())).toBe('');
    service.setTokens(new OAuthTokens('access', 'refresh'));
    await vi.waitFor(() => expect([...keychain]).toEqual([[REFRESH_KEY, 'refresh']]));
    expect({ ...localStorage }).toEqual({});

    const restarted = setUp(true);
    expect(await firstValueFrom(restarted.getRefreshToken())).toBe('refresh');
    await lastValueFrom(restarted.clearTokens());
    expect([keychain.size, localStorage.length]).toEqual([0, 0]);
  });

  it('starts signed out after a new installation, although iOS has kept the keychain', async () => {
    keychain.set(REFRESH_KEY, 'of the former owner');
    expect(await firstValueFrom(setUp(true).getRefreshToken())).toBe('');
    expect(keychain.size).toBe(0);
  });

  it('moves the token that an earlier version stored in the web view', async () => {
    localStorage.setItem(REFRESH_KEY, 'left');
    localStorage.setItem('com.vantrel.mobile.ACCESS_TOKEN', 'left');
    expect(await firstValueFrom(setUp(true).getRefreshToken())).toBe('left');
    expect([[...keychain], localStorage.length]).toEqual([[[REFRESH_KEY, 'left']], 0]);
  });

  it('keeps both tokens in the storage of a browser', async () => {
    setUp(false).setTokens(new OAuthTokens('access', 'refresh'));
    await vi.waitFor(() => expect(Object.values({ ...localStorage }).sort()).toEqual(['access', 'refresh']));
    expect(keychain.size).toBe(0);
  });

  it('reads the code from the first URL of the hidden browser that contains one, and closes the browser', async () => {
    const details = firstValueFrom(setUp(true).handleOidcCallback('https://sso.example/as/authorization.oauth2'));
    pages.next('https://sso.example/as/authorization.oauth2');
    pages.next('https://portal.example/?code=abc&state=xyz');
    expect([(await details).getAuthCode(), (await details).getState()]).toEqual(['abc', 'xyz']);
    expect(pages.observed).toBe(false);
  });

  it('fails if no URL contains a code within 20 seconds', async () => {
    vi.useFakeTimers();
    const failure = expect(firstValueFrom(setUp(true).handleOidcCallback('https://sso.example'))).rejects.toThrow(
      'Timeout',
    );
    pages.next('https://sso.example/login');
    await vi.advanceTimersByTimeAsync(20_000);
    await failure;
    vi.useRealTimers();
  });

  it.each([
    [401, '/login'],
    [403, '/'],
  ])(
    'redirects the user after status %i to %s, and completes the request without a result',
    async (status, address) => {
      const service = setUp(true);
      const result = await lastValueFrom(service.handleSecuredRequestErrors(new HttpErrorResponse({ status })), {
        defaultValue: 'nothing',
      });
      expect(result).toBe('nothing');
      expect(navigateRoot).toHaveBeenCalledExactlyOnceWith(address);
    },
  );

  it('signs out and redirects the user even if the sign-out cancels the failed request', async () => {
    const service = setUp(false);
    service.setTokens(new OAuthTokens('access', 'refresh'));
    const request = throwError(() => new HttpErrorResponse({ status: 401 })).pipe(
      catchError(error => service.handleSecuredRequestErrors(error)),
      takeUntil(service.userSignedOut),
    );
    expect(await lastValueFrom(request, { defaultValue: 'nothing' })).toBe('nothing');
    const revocation = await vi.waitFor(() =>
      TestBed.inject(HttpTestingController).expectOne('https://sso.example/as/revoke_token.oauth2'),
    );
    expect(revocation.request.body.toString()).toContain('token=refresh');
    revocation.flush(null);
    expect(navigateRoot).toHaveBeenCalledExactlyOnceWith('/login');
  });

  it('redirects the user when the refresh token is rejected, even without a subscriber', async () => {
    const service = setUp(false);
    service.setTokens(new OAuthTokens('expired', 'refresh'));
    service.getAccessToken().pipe(takeUntil(service.userSignedOut)).subscribe();
    TestBed.inject(HttpTestingController)
      .expectOne('https://sso.example/as/token.oauth2')
      .flush({ error: 'invalid_grant' }, { status: 400, statusText: 'Bad Request' });
    await vi.waitFor(() => expect(navigateRoot).toHaveBeenCalledExactlyOnceWith('/login'));
  });

  it('redirects the user once, even if several requests fail', async () => {
    const service = setUp(true);
    vi.spyOn(service, 'signOut').mockReturnValueOnce(of(undefined)).mockReturnValue(EMPTY);
    const refuse = () =>
      lastValueFrom(service.handleSecuredRequestErrors(new HttpErrorResponse({ status: 401 })), {
        defaultValue: undefined,
      });
    await Promise.all([refuse(), refuse(), refuse()]);
    expect(navigateRoot).toHaveBeenCalledOnce();
  });
});

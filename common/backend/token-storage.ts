import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { isPresent } from '@common/core/comparators';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { ServerClock } from '@common/core/server-clock';
import {
  BehaviorSubject,
  catchError,
  distinctUntilChanged,
  filter,
  first,
  fromEvent,
  Observable,
  of,
  Subject,
  takeUntil,
} from 'rxjs';

import { HttpConstants } from './http-constants';
import { SecurityStorage } from './security-storage';
import { UserSession } from './user-session';

export class OAuthTokens {
  constructor(
    private readonly accessToken: string,
    private readonly refreshToken: string,
  ) {}

  getAccessToken() {
    return this.accessToken;
  }

  getRefreshToken() {
    return this.refreshToken;
  }
}

export enum TokenStateEnum {
  VALID,
  EXPIRING,
  EXPIRED,
}

/** The claims of an access token that the application uses. */
export interface AccessTokenData {
  exp: number;
  iat: number;
  email?: string;
  isMfaEnabled?: boolean;
  recoveryMail?: string;
}

/** Keeps the tokens of the signed-in user in memory, and in `SecurityStorage` for the next start. */
@Injectable()
export abstract class TokenStorage {
  static readonly ACCESS_TOKEN_KEY = '.ACCESS_TOKEN';
  static readonly REFRESH_TOKEN_KEY = '.REFRESH_TOKEN';
  /** The access token is renewed (refreshed) after this share of its lifetime. */
  static readonly TOKEN_EXPIRY_TWEAK_RATIO = 0.5;

  /** Emits when the user signs out or changes: subscribers drop that user's data. */
  readonly userSignedOut = new Subject<void>();

  protected readonly commonKeyPrefix = 'com.vantrel.mobile';
  protected readonly securityStorage = inject(SecurityStorage);
  protected readonly logger = inject(Logger);
  private readonly userSession = inject(UserSession);

  private readonly accessTokenKey = this.commonKeyPrefix + TokenStorage.ACCESS_TOKEN_KEY;
  private readonly refreshTokenKey = this.commonKeyPrefix + TokenStorage.REFRESH_TOKEN_KEY;
  private readonly accessToken = new BehaviorSubject('');
  /**
   * The latest access token from the server, and the time when it arrived. The age of the token is measured from this
   * time, so that it is correct even if the phone's clock is wrong. Tokens from the storage aren't recorded here.
   */
  private received = { token: '', at: 0 };
  private decoded: { token: string; data?: AccessTokenData } = { token: '' };
  /** The user's e-mail address, stored while a new access token is being requested. */
  private previousUser = '';
  /** Undefined until the stored token has been read, and briefly when the user changes. */
  private readonly refreshToken = new BehaviorSubject<string | undefined>(undefined);

  constructor() {
    fromEvent<StorageEvent>(window, 'storage')
      .pipe(
        filter(({ key }) => key === this.refreshTokenKey || key === null),
        takeUntilDestroyed(),
      )
      .subscribe(({ newValue }) => this.applyTokensOfOtherTab(newValue ?? ''));

    if (this.isSessionExpired()) {
      this.clearTokens().subscribe();
      return;
    }
    this.accessToken.next(this.getAccessTokenFromStorage() ?? '');
    this.getRefreshTokenFromStorage(this.refreshTokenKey)
      .pipe(
        catchError((error: unknown) => {
          this.logger.error(`Could not read the stored refresh token: ${describeError(error)}`);
          return of('');
        }),
        // ignore the stored token if the user has signed in meanwhile
        takeUntil(this.getRefreshTokenOnChange()),
      )
      .subscribe(token => this.applyTokens(this.accessToken.value, token));
  }

  getAccessTokenOnChange(): Observable<string> {
    return this.accessToken.pipe(distinctUntilChanged());
  }

  getRefreshTokenOnChange(): Observable<string> {
    return this.refreshToken.pipe(filter(isPresent), distinctUntilChanged());
  }

  /** Emits the current refresh token once, or an empty string if no user is signed in. */
  getRefreshToken(): Observable<string> {
    return this.refreshToken.pipe(first(isPresent));
  }

  setTokens(tokens: OAuthTokens) {
    this.received = { token: tokens.getAccessToken(), at: Date.now() };
    // write the refresh token last: other tabs react to it by reading the access token
    this.securityStorage.writeAccessToken(this.accessTokenKey, tokens.getAccessToken());
    this.securityStorage
      .writeRefreshToken(this.refreshTokenKey, tokens.getRefreshToken())
      .subscribe({ error: this.logWriteFailure });
    this.applyTokens(tokens.getAccessToken(), tokens.getRefreshToken());
    // the server has just issued the token, so `iat` is the server's current time
    const { iat } = this.getAccessTokenData() ?? {};
    if (iat) ServerClock.set(iat);
  }

  /** Deletes the access token at once, and the refresh token on subscription. Emits when both are deleted. */
  clearTokens(): Observable<void> {
    this.clearAccessToken();
    this.previousUser = '';
    return new Observable<void>(subscriber => {
      const removed = this.securityStorage.writeRefreshToken(this.refreshTokenKey, '');
      this.applyTokens('', '');
      return removed
        .pipe(
          catchError((error: unknown) => {
            this.logWriteFailure(error);
            return of(undefined);
          }),
        )
        .subscribe(subscriber);
    });
  }

  clearAccessToken(): Observable<object> {
    this.previousUser = this.getCurrentUser();
    this.securityStorage.writeAccessToken(this.accessTokenKey, '');
    this.accessToken.next('');
    return of({});
  }

  getAccessTokenData(): AccessTokenData | undefined {
    const token = this.accessToken.value;
    // cached, because every request needs it
    if (token !== this.decoded.token) this.decoded = { token, data: this.decodeAccessToken(token) };
    return this.decoded.data;
  }

  getAccessTokenState(): TokenStateEnum {
    const token = this.getAccessTokenData();
    if (!token) return TokenStateEnum.EXPIRED;
    const since = this.received.token === this.accessToken.value ? this.received.at : token.iat * 1000;
    const [age, lifetime] = [Date.now() - since, (token.exp - token.iat) * 1000];
    // a negative age means that the phone's clock is wrong; the margin covers the time that requests take
    if (age < 0 || age > lifetime - HttpConstants.REQUEST_SHORT_TIMEOUT_MS) return TokenStateEnum.EXPIRED;
    return age > lifetime * TokenStorage.TOKEN_EXPIRY_TWEAK_RATIO ? TokenStateEnum.EXPIRING : TokenStateEnum.VALID;
  }

  /** Returns the user's e-mail address, also while the access token is being renewed. */
  getCurrentUser(): string {
    return this.getAccessTokenData()?.email ?? this.previousUser;
  }

  isUserLoggedIn(): boolean {
    return !!this.getAccessTokenData();
  }

  /** Sessions don't expire on the phone: they end when the sign-on service rejects the refresh token. */
  protected isSessionExpired(): boolean {
    return false;
  }

  protected getRefreshTokenFromStorage(key: string): Observable<string> {
    return this.securityStorage.readRefreshToken(key);
  }

  protected getAccessTokenFromStorage(): string | undefined {
    const token = this.securityStorage.readAccessToken(this.accessTokenKey);
    return this.decodeAccessToken(token) && token;
  }

  /** Returns the claims of the token, or undefined if it is invalid. */
  protected decodeAccessToken(token: string): AccessTokenData | undefined {
    if (!token) return undefined;
    const parts = token.split('.');
    if (parts.length !== 3) return this.logUnreadable('JWT must have 3 parts');
    try {
      const payload: unknown = JSON.parse(decodeBase64Url(parts[1]));
      return payload && typeof payload === 'object'
        ? (payload as AccessTokenData)
        : this.logUnreadable('Cannot decode the token');
    } catch (error) {
      // don't log the parser's message: it may quote the token
      return this.logUnreadable(error instanceof Base64UrlError ? error.message : 'Cannot decode the token');
    }
  }

  /** Reloads the application, because its screens still show the previous user's data. */
  protected abstract reloadApplication(): void;

  /** Sets both tokens. If the previous user is no longer signed in, notifies `userSignedOut` and returns true. */
  private applyTokens(accessToken: string, refreshToken: string): boolean {
    const { value: former } = this.refreshToken;
    const user = this.getCurrentUser();
    const hasUserChanged =
      !!former && former !== refreshToken && (!user || user !== this.decodeAccessToken(accessToken)?.email);
    if (hasUserChanged) {
      this.userSession.current = undefined;
      this.previousUser = '';
      this.accessToken.next('');
      this.refreshToken.next(undefined);
      this.userSignedOut.next();
    }
    if (refreshToken) this.userSession.current ??= {};
    this.accessToken.next(accessToken);
    this.refreshToken.next(refreshToken);
    return hasUserChanged;
  }

  /**
   * Uses the tokens that another tab has stored. Reloads the application if the previous user is no longer signed in.
   */
  private applyTokensOfOtherTab(refreshToken: string) {
    if (this.applyTokens(refreshToken && (this.getAccessTokenFromStorage() ?? ''), refreshToken))
      this.reloadApplication();
  }

  private readonly logWriteFailure = (error: unknown) =>
    this.logger.error(`Could not update the stored refresh token: ${describeError(error)}`);

  private logUnreadable(reason: string): undefined {
    this.logger.error(reason);
  }
}

class Base64UrlError extends Error {}

function decodeBase64Url(text: string): string {
  if (text.length % 4 === 1) throw new Base64UrlError('Illegal base64url string!');
  const padding = ['', '', '==', '='][text.length % 4];
  const bytes = atob(text.replaceAll('-', '+').replaceAll('_', '/') + padding);
  return new TextDecoder().decode(Uint8Array.from(bytes, char => char.charCodeAt(0)));
}

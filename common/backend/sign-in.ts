import { HttpClient, HttpContext, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { AppLocale } from '@common/core/app-locale';
import { describeError } from '@common/core/describe-error';
import {
  AsyncSubject,
  BehaviorSubject,
  catchError,
  combineLatest,
  defer,
  EMPTY,
  filter,
  finalize,
  first,
  forkJoin,
  from,
  map,
  merge,
  Observable,
  of,
  switchMap,
  takeUntil,
  tap,
  throwError,
  throwIfEmpty,
} from 'rxjs';

import { ConfigService } from './config.service';
import { HttpConstants, notIdempotent, REQUEST_TIMEOUT } from './http-constants';
import { codeChallengeOf, randomText } from './pkce';
import { formBody } from './strict-form-codec';
import { OAuthTokens, TokenStateEnum, TokenStorage } from './token-storage';

export const TOKEN_REFRESH_ERROR = 'TokenRefreshError';

/** The user is no longer signed in: there is no refresh token, or the sign-on service has rejected it. */
export class TokenRefreshError extends Error {
  override readonly name = TOKEN_REFRESH_ERROR;

  constructor() {
    super('Missing or invalid refresh token.');
  }
}

export class AuthorizationCallbackDetails {
  constructor(
    private readonly state: string,
    private readonly authCode: string,
  ) {}

  getState() {
    return this.state;
  }

  getAuthCode() {
    return this.authCode;
  }
}

interface TokenReply {
  access_token?: string;
  refresh_token?: string;
}

interface RequestOptions {
  headers?: Record<string, string>;
  context?: HttpContext;
}

export const NO_CACHE = { 'cache-control': 'no-cache' };

/**
 * Signs the user in at the sign-on service (authorisation code with PKCE), refreshes the access token and signs out.
 * `SecurityService` adds the account operations of the same service.
 */
@Injectable()
export abstract class SignIn extends TokenStorage {
  static readonly OIDC_STATE_LENGTH = 32;
  static readonly OIDC_CODE_VERIFIER_LENGTH = 75;

  readonly isLogoutInProgress = new BehaviorSubject(false);

  protected readonly httpClient = inject(HttpClient);
  protected readonly configService = inject(ConfigService);
  /** The pending refresh. All requests that need a token share it. */
  private refreshingTokens?: Observable<string>;

  /** Signs the user in. Emits once, when the tokens are stored. */
  fullAuthentication(username: string, password: string, otp?: string | null): Observable<void> {
    return this.authenticate(username, password, otp).pipe(switchMap(url => this.followAuthorizationUrl(url)));
  }

  /**
   * Signs the user in with a session that already exists at the sign-on service. Emits once, when the tokens are
   * stored.
   */
  sessionAuthentication(sessionToken: string): Observable<void> {
    return this.getAuthorizationUrl(sessionToken).pipe(switchMap(url => this.followAuthorizationUrl(url)));
  }

  /** Checks the credentials and emits the URL that returns an authorisation code. */
  authenticate(username: string, password: string, otp?: string | null): Observable<string> {
    return defer(() => {
      this.securityStorage.clearSession();
      // don't retry: a one-time password is valid only once
      return this.postForm<TokenReply>(
        this.configService.ssoOtpValidatePath,
        { username, password, ...(otp && { otp }) },
        { context: otp ? notIdempotent() : undefined },
      );
    }).pipe(switchMap(({ access_token }) => this.getAuthorizationUrl(access_token ?? '')));
  }

  getAuthorizationUrl(sessionToken: string): Observable<string> {
    return this.configService.getSsoRedirectUrl().pipe(
      first(),
      switchMap(redirectUri => this.buildAuthorizationUrl(sessionToken, redirectUri)),
    );
  }

  buildAuthorizationUrl(sessionToken: string, redirectUri: string): Observable<string> {
    return defer(() => {
      const state = randomText(SignIn.OIDC_STATE_LENGTH);
      const verifier = randomText(SignIn.OIDC_CODE_VERIFIER_LENGTH);
      this.securityStorage.setOidcState(state);
      this.securityStorage.setOidcCodeVerifier(verifier);
      return forkJoin([
        this.configService.ssoBasePath.pipe(first()),
        this.getClientId(),
        from(codeChallengeOf(verifier)),
      ]).pipe(
        map(
          ([basePath, clientId, challenge]) =>
            `${basePath}/authorization.oauth2?client_id=${clientId}&redirect_uri=${redirectUri}&response_type=code&scope=profile%20openid` +
            `&state=${state}&code_challenge_method=S256&code_challenge=${challenge}&sessionToken=${encodeURIComponent(sessionToken)}`,
        ),
      );
    });
  }

  /** Follows the redirects to the URL that contains the authorisation code. Phones use a hidden browser instead. */
  handleOidcCallback(url: string): Observable<AuthorizationCallbackDetails> {
    return this.httpClient
      .get(url, { responseType: 'text', observe: 'response', context: notIdempotent() })
      .pipe(map(response => this.extractOidcAuthFlowCallbackDetails(response.url ?? '')));
  }

  extractOidcAuthFlowCallbackDetails(url: string): AuthorizationCallbackDetails {
    const code = /\?code=([^&#]*)/.exec(url);
    return new AuthorizationCallbackDetails((code && /&state=([^&#]*)/.exec(url)?.[1]) ?? '', code?.[1] ?? '');
  }

  completeLoginFlow(details: AuthorizationCallbackDetails): Observable<void> {
    this.logger.debug('Completing login - fetching tokens');
    return this.getTokens(details.getAuthCode(), details.getState()).pipe(map(tokens => this.setTokens(tokens)));
  }

  getTokens(code: string, state: string): Observable<OAuthTokens> {
    return defer(() => {
      const isStateValid = !!code && !!state && state === this.securityStorage.getOidcState();
      const verifier = this.securityStorage.getOidcCodeVerifier();
      this.securityStorage.clearSession();
      if (!isStateValid) {
        this.logger.debug('Echoed state does not match submitted state');
        return throwError(() => new Error('Submitted and echoed states do not match'));
      }
      return forkJoin([this.getClientId(), this.configService.getSsoRedirectUrl().pipe(first())]).pipe(
        switchMap(([client_id, redirect_uri]) =>
          this.postForm<TokenReply>(
            this.oauthEndpoint('/token.oauth2'),
            { client_id, redirect_uri, code, code_verifier: verifier, grant_type: 'authorization_code' },
            { context: notIdempotent() },
          ),
        ),
        map(({ access_token, refresh_token }) => {
          if (!access_token || !refresh_token) throw new Error('The sign-on service sent no tokens');
          return new OAuthTokens(access_token, refresh_token);
        }),
      );
    });
  }

  /** Emits a valid access token once. If it expires soon, refreshes it in the background. */
  getAccessToken(): Observable<string> {
    return this.getRefreshToken().pipe(
      switchMap(refreshToken => {
        const state = this.getAccessTokenState();
        if (state === TokenStateEnum.EXPIRED) this.clearAccessToken();
        if (!refreshToken || this.isSessionExpired()) return throwError(() => new TokenRefreshError());
        if (state === TokenStateEnum.EXPIRED) return this.refreshTokens();
        if (state === TokenStateEnum.EXPIRING) this.refreshAccessToken();
        return this.getAccessTokenOnChange().pipe(first());
      }),
    );
  }

  /**
   * Returns a new token after the service has refused one. If several requests were refused with the same token, it is
   * replaced only once.
   */
  replaceAccessToken(refused: string): Observable<string> {
    return this.getAccessToken().pipe(switchMap(current => (current === refused ? this.refreshTokens() : of(current))));
  }

  refreshAccessToken() {
    this.refreshTokens();
  }

  /**
   * Requests a new token and emits its data. If a refresh is already pending, waits until it has ended and then starts
   * another one, because the pending token may contain outdated data.
   */
  forceRefreshAccessToken() {
    return (this.refreshingTokens ?? of('')).pipe(
      catchError(() => of('')),
      switchMap(() => {
        this.clearAccessToken();
        return this.refreshTokens();
      }),
      map(() => this.getAccessTokenData()),
    );
  }

  /** Signs the user out. Emits once, when done. Completes without a value if a sign-out is already in progress. */
  signOut(): Observable<void> {
    return defer(() => {
      if (this.isLogoutInProgress.value) return EMPTY;
      this.isLogoutInProgress.next(true);
      return this.getRefreshToken().pipe(
        switchMap(refreshToken => this.clearTokens().pipe(map(() => refreshToken))),
        switchMap(refreshToken => (refreshToken ? this.revokeRefreshToken(refreshToken) : of(undefined))),
        finalize(() => this.isLogoutInProgress.next(false)),
      );
    });
  }

  /**
   * Invalidates the token at the sign-on service. A failure is only logged, because the token is already deleted on the
   * phone.
   */
  revokeRefreshToken(token: string): Observable<void> {
    return this.getClientId().pipe(
      switchMap(client_id =>
        this.postForm(
          this.oauthEndpoint('/revoke_token.oauth2'),
          { client_id, token },
          // short time-out, because the user waits for the sign-out even if offline
          {
            headers: { Accept: 'application/json' },
            context: notIdempotent().set(REQUEST_TIMEOUT, HttpConstants.REQUEST_SHORT_TIMEOUT_MS),
          },
        ),
      ),
      map(() => this.logger.debug('Refresh token revoked')),
      catchError((error: unknown) =>
        of(this.logger.error(`Error while attempting to revoke refresh: ${describeError(error)}`)),
      ),
    );
  }

  /** Whether there is a refresh token. Emits nothing during a sign-out. */
  isLoggedInObservable(): Observable<boolean> {
    return combineLatest([this.getRefreshTokenOnChange(), this.isLogoutInProgress]).pipe(
      filter(([, isLogoutInProgress]) => !isLogoutInProgress),
      map(([refreshToken]) => !!refreshToken),
    );
  }

  /** Redirects the user after 401 and 403. Passes on all other errors. */
  handleSecuredRequestErrors(error: unknown): Observable<never> {
    if (error instanceof Error && error.name === TOKEN_REFRESH_ERROR) return this.handleUnauthorizedError();
    if (error instanceof HttpErrorResponse && !(error.error instanceof ErrorEvent)) {
      if (error.status === HttpConstants.HTTP_STATUS_UNAUTHORIZED) return this.handleUnauthorizedError();
      if (error.status === HttpConstants.HTTP_STATUS_FORBIDDEN) return this.handleForbiddenError();
    }
    return throwError(() => error);
  }

  protected handleUnauthorizedError(): Observable<never> {
    return EMPTY;
  }

  protected handleForbiddenError(): Observable<never> {
    return EMPTY;
  }

  protected getCustomerLanguageCode(): Observable<string> {
    return defer(() => of(AppLocale.getLocaleName()));
  }

  protected postForm<R>(
    url: Observable<string>,
    fields: Record<string, string>,
    { headers, context }: RequestOptions = {},
  ): Observable<R> {
    return url.pipe(
      first(),
      switchMap(address =>
        this.httpClient.post<R>(address, formBody(fields), {
          headers: { 'Content-Type': 'application/x-www-form-urlencoded', ...NO_CACHE, ...headers },
          context,
        }),
      ),
      tap(reply => refuseErrorReply(reply)),
    );
  }

  private followAuthorizationUrl(url: string): Observable<void> {
    return this.handleOidcCallback(url).pipe(switchMap(details => this.completeLoginFlow(details)));
  }

  private oauthEndpoint(path: string): Observable<string> {
    return this.configService.ssoBasePath.pipe(map(basePath => `${basePath}${path}`));
  }

  private getClientId(): Observable<string> {
    return this.configService.getSettingsParamsAttribute('ssoClientId').pipe(first());
  }

  /** Requests a new access token, unless a request is pending. Starts even without a subscriber. */
  private refreshTokens(): Observable<string> {
    if (this.refreshingTokens) return this.refreshingTokens;
    const accessToken = new AsyncSubject<string>();
    this.refreshingTokens = accessToken;
    // clear the pending refresh before the subscribers are notified: they may start another refresh
    const end = () => (this.refreshingTokens = undefined);
    this.getRefreshToken()
      .pipe(
        switchMap(refreshToken =>
          refreshToken ? this.requestAccessToken(refreshToken) : throwError(() => new TokenRefreshError()),
        ),
        tap({ complete: end, error: end }),
      )
      .subscribe(accessToken);
    return accessToken;
  }

  private requestAccessToken(refreshToken: string): Observable<string> {
    const signedOut = this.getRefreshTokenOnChange().pipe(filter(current => current !== refreshToken));
    return this.getClientId().pipe(
      switchMap(client_id =>
        this.postForm<TokenReply>(
          this.oauthEndpoint('/token.oauth2'),
          { grant_type: 'refresh_token', client_id, refresh_token: refreshToken },
          { headers: { Accept: 'application/json' } },
        ),
      ),
      map(({ access_token }) => {
        if (!access_token) throw new Error('The sign-on service sent no access token');
        return access_token;
      }),
      tap({
        error: (error: unknown) =>
          this.logger.error(`Error while attempting to refresh access token: ${describeError(error)}`),
      }),
      takeUntil(signedOut),
      throwIfEmpty(() => new Error('Signed out meanwhile')),
      tap(accessToken => {
        this.setTokens(new OAuthTokens(accessToken, refreshToken));
        this.logger.debug('Access token refreshed');
      }),
      catchError((error: unknown) => {
        if (!isRefusal(error)) return throwError(() => error);
        // redirect the user here: the requests that waited for the token would also do it, but they may have been
        // cancelled
        return this.clearTokens().pipe(
          switchMap(() =>
            merge(
              this.handleUnauthorizedError(),
              throwError(() => new TokenRefreshError()),
            ),
          ),
        );
      }),
    );
  }
}

/** Throws if the body contains an error: the service sends some errors with a success status. */
function refuseErrorReply(reply: unknown) {
  if ((reply as { error?: unknown } | null)?.error)
    throw new HttpErrorResponse({ status: HttpConstants.HTTP_STATUS_BAD_REQUEST, error: reply });
}

/** Whether the service has rejected the token. Other failures, such as a time-out, say nothing about the token. */
function isRefusal(error: unknown): boolean {
  if (!(error instanceof HttpErrorResponse)) return false;
  const temporaryErrors: number[] = [HttpConstants.HTTP_STATUS_TIMEOUT, HttpConstants.HTTP_STATUS_TOO_MANY_REQUESTS];
  return error.status >= 400 && error.status < 500 && !temporaryErrors.includes(error.status);
}

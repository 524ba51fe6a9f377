import { DOCUMENT, inject, Injectable } from '@angular/core';
import { describeError } from '@common/core/describe-error';
import { parseUrl } from '@common/core/parse-url';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  combineLatest,
  filter,
  first,
  map,
  MonoTypeOperatorFunction,
  Observable,
  of,
  switchMap,
  throwError,
  timer,
} from 'rxjs';

import { ConnectivityService, ConnectivityStatusEnum } from './connectivity.service';
import { notIdempotent } from './http-constants';
import { hasNoResponse, MAX_PROCESSING_MS, NotAppliedError, recoverLostResponse } from './lost-response';
import { NO_CACHE, SignIn } from './sign-in';
import {
  AuthenticationFlowEnum,
  SSO_ERROR_TEXTS,
  SsoErrorEnum,
  ssoErrorOf,
  UnknownResultError,
} from './sso-error-enum';
import { AccessTokenData } from './token-storage';

/** Query keys of the pages of the sign-on service. */
export enum SsoQueryKeyEnum {
  SSO_ERROR = 'ssoError',
  SSO_SESSION_TOKEN = 'sessionToken',
  RETURN_URL = 'returnUrl',
  SELECT = 'select',
  RELAY_STATE = 'RelayState',
}

export interface AccountOptions {
  promotionalOffers?: boolean;
  updateLanguage?: boolean;
}

export interface FederatedReply {
  federated: boolean;
}

/** Sends all requests to the sign-on service: to sign in and out, and to manage the account. */
@Injectable({ providedIn: 'root' })
export class SecurityService extends SignIn {
  private readonly translateService = inject(TranslateService);
  private readonly document = inject(DOCUMENT);
  private readonly connectivityService = inject(ConnectivityService);

  signUp(username: string, password: string, country: string, options?: AccountOptions): Observable<unknown> {
    return this.createUser(username, password, options, country);
  }

  createUser(
    username: string,
    password: string,
    options: AccountOptions | undefined,
    country: string,
  ): Observable<unknown> {
    return combineLatest([this.getAdministrativeToken(), this.getCustomerLanguageCode()]).pipe(
      switchMap(([sessionToken, preferredLanguage]) =>
        this.postJson(
          this.configService.ssoUserMgmtUrl,
          {
            schemas: ['urn:ietf:params:scim:schemas:core:2.0:User'],
            userName: username,
            password,
            preferredLanguage,
            emails: [{ value: username, type: 'work' }],
            addresses: [{ country, type: 'work' }],
            marketing: { email: options?.promotionalOffers === true },
          },
          sessionToken,
        ).pipe(
          // the service may have created the account although its response was lost
          catchError((error: unknown) =>
            throwError(() => (hasNoResponse(error) ? new UnknownResultError('No response') : error)),
          ),
        ),
      ),
    );
  }

  /** Returns the key with which the user sets up an authenticator app. */
  enrollMfa(username: string, password: string): Observable<{ key: string }> {
    return this.postForm(this.configService.ssoMfaEnrollPath, { username, password });
  }

  /** Turns on two-factor authentication, and returns the data of the new access token. */
  verifyMfa(username: string, otp: string, recoveryEmail: string): Observable<AccessTokenData | undefined> {
    return this.connectivityService.requireConnection().pipe(
      switchMap(() =>
        this.postForm(
          this.configService.ssoMfaVerifyPath,
          { username, otp, recoveryemail: recoveryEmail },
          { context: notIdempotent() },
        ),
      ),
      recoverLostResponse<unknown>(() => this.forceRefreshAccessToken().pipe(filter(data => !!data?.isMfaEnabled))),
      switchMap(() => this.forceRefreshAccessToken()),
      first(),
    );
  }

  /** Whether the password is correct, even if the user also needs a one-time password to sign in. */
  isPasswordRight(username: string, password: string): Observable<boolean> {
    return this.postForm(
      this.configService.ssoOtpValidatePath,
      { username, password },
      { context: notIdempotent() },
    ).pipe(
      map(() => true),
      catchError((error: unknown) => {
        const reason = ssoErrorOf(error);
        if (reason === SsoErrorEnum.INVALID_OTP) return of(true);
        return reason === SsoErrorEnum.INVALID_CREDENTIALS ? of(false) : throwError(() => error);
      }),
    );
  }

  mfaLost(username: string, recoveryEmail: string): Observable<unknown> {
    return this.postForm(
      this.configService.ssoMfaLostPath,
      { username, recoveryemail: recoveryEmail },
      { context: notIdempotent() },
    );
  }

  resetPassword(
    mail: string,
    oldPassword: string,
    newPassword: string,
    country?: string,
    options?: AccountOptions,
  ): Observable<unknown> {
    return this.connectivityService.requireConnection().pipe(
      switchMap(() => this.getCustomerLanguageCode()),
      switchMap(preferredLanguage =>
        this.postJson(this.configService.ssoChangePwdUrl, {
          mail,
          oldPassword,
          newPassword,
          ...(options?.promotionalOffers !== undefined && { marketing: { email: options.promotionalOffers } }),
          ...(options?.updateLanguage && { preferredLanguage }),
          ...(country && { addresses: [{ country, type: 'work' }] }),
        }),
      ),
      this.checkLostPasswordChange(mail, newPassword),
    );
  }

  lostPassword(mail: string): Observable<unknown> {
    return combineLatest([
      this.getAdministrativeToken(),
      this.configService.getSettingsParamsAttribute('ssoResetRedirectUrl').pipe(first()),
    ]).pipe(
      switchMap(([sessionToken, redirectUri]) =>
        this.postJson(this.configService.ssoResetPwdUrl, { mail, redirectUri }, sessionToken),
      ),
    );
  }

  /**
   * Returns a short-lived session token for requests that are sent while no user is signed in, such as the creation of
   * an account.
   */
  getAdministrativeToken(): Observable<string> {
    return combineLatest([
      this.configService.ssoAdminTokenUrl,
      this.configService.getSettingsParamsAttribute('ssoAdminToken'),
    ]).pipe(
      first(),
      switchMap(([url, token]) =>
        this.httpClient.get<{ sessionToken: string }>(url, {
          headers: { ...NO_CACHE, Authorization: `Bearer ${token}` },
        }),
      ),
      map(({ sessionToken }) => sessionToken),
      this.connectivityService.whileConnected(),
    );
  }

  /** Whether the user signs in on a page of their own organisation (federated sign-in). */
  verifyFederated(username: string): Observable<FederatedReply> {
    return this.configService.getFeatureFlags().pipe(
      first(),
      switchMap(({ federatedSSO }) =>
        federatedSSO
          ? this.postJson<FederatedReply>(this.configService.ssoFederatedPath, { username })
          : of({ federated: false }),
      ),
    );
  }

  /** Opens the sign-in page of the user's organisation, which then returns to the URL in `queryParams`. */
  redirectToFederatedLocation(location: string, queryParams: Record<string, string | undefined>) {
    const target = parseUrl(location);
    if (!target || !['http:', 'https:'].includes(target.protocol)) {
      this.logger.error('Federated sign-in refused: not a web address');
      return;
    }
    const returnUrl = this.returnUrlOf(queryParams[SsoQueryKeyEnum.RETURN_URL] ?? '');
    const select = queryParams[SsoQueryKeyEnum.SELECT];
    returnUrl.search = '';
    if (select) returnUrl.searchParams.set(SsoQueryKeyEnum.SELECT, select);
    target.searchParams.set(SsoQueryKeyEnum.RELAY_STATE, returnUrl.href);
    this.openLocation(target.href);
  }

  getSSOErrorEnumValue(error: unknown, flow?: AuthenticationFlowEnum): SsoErrorEnum {
    return ssoErrorOf(error, flow);
  }

  getSSOErrorValue(reason: SsoErrorEnum): string | undefined {
    const key = SSO_ERROR_TEXTS[reason];
    return key && (this.translateService.instant(key) as string);
  }

  /** Logs the error. Returns its message, or undefined if the user doesn't need to know about the error. */
  translatedSSOErrorStr(error: unknown, flow?: AuthenticationFlowEnum): string | undefined {
    this.logger.debug(`Sign-on error: ${describeError(error)}`);
    return this.getSSOErrorValue(this.getSSOErrorEnumValue(error, flow));
  }

  protected override reloadApplication() {
    this.openLocation('/');
  }

  protected openLocation(url: string) {
    this.document.location.assign(url);
  }

  /**
   * After a lost response, checks whether the new password is valid. The service locks the account after a few wrong
   * passwords, so the new one is tried only once: when the service must have finished and the connection is back.
   */
  private checkLostPasswordChange(mail: string, newPassword: string): MonoTypeOperatorFunction<unknown> {
    return catchError((error: unknown) => {
      if (!hasNoResponse(error)) return throwError(() => error);
      return timer(MAX_PROCESSING_MS).pipe(
        switchMap(() => this.connectivityService.getConnectivityStatusObservable()),
        first(status => status === ConnectivityStatusEnum.ONLINE),
        switchMap(() => this.isPasswordRight(mail, newPassword)),
        catchError(() => throwError(() => new UnknownResultError())),
        switchMap(isChanged => (isChanged ? of(undefined) : throwError(() => new NotAppliedError()))),
      );
    });
  }

  private returnUrlOf(path: string): URL {
    const { origin } = this.document.location;
    const url = parseUrl(origin + path);
    if (url?.origin === origin) return url;
    this.logger.error('Invalid Return URL');
    return new URL(origin);
  }

  private postJson<R>(url: Observable<string>, body: object, sessionToken?: string): Observable<R> {
    return url.pipe(
      first(),
      switchMap(address =>
        this.httpClient.post<R>(address, body, {
          headers: {
            'Content-Type': 'application/json',
            ...NO_CACHE,
            ...(sessionToken && { Authorization: `Bearer ${sessionToken}` }),
          },
          context: notIdempotent(),
        }),
      ),
    );
  }
}

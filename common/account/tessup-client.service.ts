import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@common/backend/config.service';
import { ConnectivityIssueService, RequestErrorEnum } from '@common/backend/connectivity-issue.service';
import { HttpConstants } from '@common/backend/http-constants';
import { AccountOptions, SecurityService } from '@common/backend/security.service';
import { UnknownResultError } from '@common/backend/sso-error-enum';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { catchError, first, MonoTypeOperatorFunction, Observable, switchMap, throwError } from 'rxjs';

import { PushRegistration } from './push-registration';

/**
 * Sends the requests for signing up, signing out and resetting the password. Also registers the phone for push
 * notifications.
 */
@Injectable({ providedIn: 'root' })
export class TessupClientService {
  private readonly httpClient = inject(HttpClient);
  private readonly configService = inject(ConfigService);
  private readonly securityService = inject(SecurityService);
  private readonly connectivityIssueService = inject(ConnectivityIssueService);
  private readonly logger = inject(Logger);

  getUsername(): string {
    return this.securityService.getCurrentUser();
  }

  logout(): Observable<void> {
    return this.securityService.signOut();
  }

  forgotPassword(email: string): Observable<unknown> {
    return this.securityService.lostPassword(email);
  }

  createUser(username: string, password: string, country: string, options?: AccountOptions): Observable<unknown> {
    return this.securityService.signUp(username, password, country, options).pipe(this.reportFailure());
  }

  /** Sends the sign-up request again, which makes the service send another confirmation e-mail. */
  resendSignUp(username: string, password: string, country: string, options?: AccountOptions): Observable<unknown> {
    return this.createUser(username, password, country, options);
  }

  setFcmRegistrationToken(registration: PushRegistration): Observable<unknown> {
    return this.configService.getRestApiUrl().pipe(
      first(),
      switchMap(url =>
        this.httpClient.post(`${url}/api/mobileDevice`, registration.prepareData(), {
          headers: this.configService.httpHeaders,
        }),
      ),
      this.reportFailure(),
    );
  }

  private reportFailure<T>(): MonoTypeOperatorFunction<T> {
    return catchError((error: unknown) => {
      this.logger.error(`Tessup Rest Service Error: ${describeError(error)}`);
      const isUnreachable =
        error instanceof HttpErrorResponse && error.status === HttpConstants.HTTP_STATUS_NO_RESPONSE;
      if (isUnreachable || error instanceof UnknownResultError) {
        this.connectivityIssueService.connectivityIssueDetected(RequestErrorEnum.HOST_UNREACHABLE);
      }
      return throwError(() => error);
    });
  }
}

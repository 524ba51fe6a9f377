import {
  HttpErrorResponse,
  HttpEvent,
  HttpHandler,
  HttpInterceptor,
  HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { AppLocale } from '@common/core/app-locale';
import { Logger } from '@common/core/logger';
import {
  catchError,
  defer,
  EMPTY,
  first,
  map,
  MonoTypeOperatorFunction,
  Observable,
  of,
  retry,
  switchMap,
  tap,
  throwError,
  timeout,
  TimeoutError,
  timer,
} from 'rxjs';

import { ConfigService } from './config.service';
import { ConnectivityIssueService } from './connectivity-issue.service';
import { ConnectivityService, ConnectivityStatusEnum } from './connectivity.service';
import { EntitySubscriberService } from './entity-subscriber.service';
import { isCaptivePortalResponse, RequestNotSentError } from './captive-portal-response';
import {
  ApiHeaderEnum,
  ApiPathEnum,
  HAS_ACCESS_TOKEN,
  HttpConstants,
  IS_BACKGROUND,
  NO_RETRY,
  NOT_IDEMPOTENT,
  REQUEST_TIMEOUT,
  RETRY_COUNT,
  RETRY_DELAY_MS,
} from './http-constants';
import { isUnreachable } from './lost-response';
import { SecurityService } from './security.service';
import { UserSession } from './user-session';

type Request = HttpRequest<unknown>;
type Reply = Observable<HttpEvent<unknown>>;

const SECURED_PATHS = [ApiPathEnum.API, ApiPathEnum.API_NEXT, ApiPathEnum.TECH_SUPPORT_API, ApiPathEnum.YORB_API].map(
  path => `${path}/`,
);

@Injectable()
export class RequestHeadersInterceptor implements HttpInterceptor {
  intercept(request: Request, next: HttpHandler): Reply {
    let headers = request.headers.set('Accept-Language', AppLocale.getLocaleName());
    if (!SecuredRequestInterceptor.isSecured(request)) {
      headers = headers.delete(ApiHeaderEnum.clientPlatform).delete(ApiHeaderEnum.clientType);
      return next.handle(request.clone({ headers }));
    }
    headers = headers.set('Content-Type', 'application/json');
    // don't use the browser's cache: it would still contain the response when the next user signs in
    return next.handle(request.clone({ headers, cache: 'no-store' }));
  }
}

@Injectable()
export class SecuredRequestInterceptor implements HttpInterceptor {
  private readonly securityService = inject(SecurityService);
  private readonly configService = inject(ConfigService);

  static isSecured({ method, url }: Pick<Request, 'method' | 'url'>): boolean {
    return method !== 'OPTIONS' && !url.includes('//sso') && SECURED_PATHS.some(path => url.includes(path));
  }

  intercept(request: Request, next: HttpHandler): Reply {
    if (!SecuredRequestInterceptor.isSecured(request)) return next.handle(request);
    return this.configService.getRestApiUrl().pipe(
      first(),
      // the token must not be sent to any other host
      switchMap(restApiUrl =>
        sameHost(request.url, restApiUrl) ? this.sendWithToken(request, next) : next.handle(request),
      ),
    );
  }

  private sendWithToken(request: Request, next: HttpHandler): Reply {
    request.context.set(HAS_ACCESS_TOKEN, true);
    return addToken(request, this.securityService).pipe(switchMap(current => next.handle(current)));
  }
}

@Injectable()
export class RetryInterceptor implements HttpInterceptor {
  private readonly securityService = inject(SecurityService);
  private readonly userSession = inject(UserSession);
  private readonly connectivityService = inject(ConnectivityService);
  private readonly connectivityIssueService = inject(ConnectivityIssueService);
  private readonly entitySubscriberService = inject(EntitySubscriberService);
  private readonly logger = inject(Logger);

  intercept(request: Request, next: HttpHandler): Reply {
    if (!SecuredRequestInterceptor.isSecured(request)) return this.send(request, next, of(request));
    const bound = this.userSession.bindToSession();
    const again = bound(defer(() => this.renewToken(request)));
    const siteId = this.entitySubscriberService.getSelectedId();
    const isOfOtherSite = () => !!siteId && siteId !== this.entitySubscriberService.getSelectedId();
    // don't redirect the user after a 403 if the request runs in the background, or if they have opened another site
    // since
    const isRefusalIgnored = (error: unknown) =>
      error instanceof HttpErrorResponse &&
      error.status === HttpConstants.HTTP_STATUS_FORBIDDEN &&
      (request.context.get(IS_BACKGROUND) || isOfOtherSite());
    return bound(this.send(request, next, again).pipe(this.retryWithNewToken(request, next, again))).pipe(
      tap(event => event instanceof HttpResponse && this.connectivityService.onResponse()),
      catchError(error => (isRefusalIgnored(error) ? EMPTY : this.securityService.handleSecuredRequestErrors(error))),
    );
  }

  private send(request: Request, next: HttpHandler, again: Observable<Request>): Reply {
    let attempts = 0;
    return defer(() => (attempts++ ? again : of(request))).pipe(
      switchMap(current => next.handle(current)),
      // check only JSON requests: the other ones load HTML pages of the sign-on service
      catchError((error: unknown) =>
        throwError(() =>
          request.responseType === 'json' && isCaptivePortalResponse(error)
            ? new RequestNotSentError(request.url)
            : error,
        ),
      ),
      timeout(request.context.get(REQUEST_TIMEOUT)),
      retry({
        count: request.context.get(RETRY_COUNT) || 1,
        delay: (error, count) => this.waitForRetry(request, error, count),
      }),
    );
  }

  /**
   * After the first 401, gets a new token and sends the request again: if the phone's clock is wrong, an expired token
   * can seem valid. The retry is safe, because the server hasn't executed a request that it answers with 401.
   */
  private retryWithNewToken(
    request: Request,
    next: HttpHandler,
    again: Observable<Request>,
  ): MonoTypeOperatorFunction<HttpEvent<unknown>> {
    return catchError((error: unknown) => {
      const isRefused = error instanceof HttpErrorResponse && error.status === HttpConstants.HTTP_STATUS_UNAUTHORIZED;
      const [, token] = request.headers.get('Authorization')?.split(' ') ?? [];
      if (!isRefused || !token) return throwError(() => error);
      return this.securityService.replaceAccessToken(token).pipe(
        switchMap(() => again),
        switchMap(renewed => this.send(renewed, next, again)),
      );
    });
  }

  /** Replaces the token before a retry: it may have expired while the request waited for a connection. */
  private renewToken(request: Request): Observable<Request> {
    if (!request.context.get(HAS_ACCESS_TOKEN)) return of(request);
    return addToken(request, this.securityService);
  }

  /** Emits when the request may be sent again. Fails if the request must not be retried. */
  private waitForRetry({ context, method, url }: Request, error: unknown, count: number): Observable<unknown> {
    const fail = throwError(() => error);
    if (context.get(NO_RETRY)) return fail;

    const isServerUnreachable = isUnreachable(error);
    const wasOnline = !this.connectivityService.isOffline();
    if (isServerUnreachable) this.connectivityIssueService.verifyHostUnreachableError(error);
    if (context.get(NOT_IDEMPOTENT)) return fail;
    const isAwaited = context.get(RETRY_COUNT) > 0;
    // while offline, background requests are retried when the connection is back. A request that the user waits for is
    // retried after the usual delay instead: its response can be the first sign that the connection is back.
    if (isServerUnreachable && !wasOnline && !isAwaited) {
      // don't send a record later: it would overwrite the changes that other users make meanwhile
      if (method === 'PUT') return fail;
      return this.connectivityService.getConnectivityStatusObservable().pipe(
        first(status => status === ConnectivityStatusEnum.ONLINE),
        timeout({ first: context.get(REQUEST_TIMEOUT), with: () => fail }),
      );
    }
    const mayRetry = isServerUnreachable || (error instanceof TimeoutError && isAwaited);
    if (!mayRetry) return fail;

    this.logger.debug(`Request on resource "${url.split('?')[0]}" failed. Retry # ${count}`);
    return timer(context.get(RETRY_DELAY_MS));
  }
}

/** Adds the user's current token, which replaces an older one. */
function addToken(request: Request, securityService: SecurityService): Observable<Request> {
  return securityService.getAccessToken().pipe(
    first(),
    catchError(error => securityService.handleSecuredRequestErrors(error)),
    map(token => request.clone({ headers: request.headers.set('Authorization', `Bearer ${token}`) })),
  );
}

function sameHost(url: string, restApiUrl: string): boolean {
  const hostOf = (address: string) => new URL(address, document.baseURI).origin;
  return hostOf(url) === hostOf(restApiUrl);
}

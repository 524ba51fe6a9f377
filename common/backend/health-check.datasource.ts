import { HttpClient, HttpContext } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, first, map, Observable, of, switchMap } from 'rxjs';

import { ConfigService } from './config.service';
import { HttpConstants, NO_RETRY, REQUEST_TIMEOUT } from './http-constants';
import { ServiceHealthStatus } from './service-health-status';

/** Reads the health of the service from a separate URL. Not a repository, because all repositories depend on it. */
@Injectable({ providedIn: 'root' })
export class HealthCheckDatasource {
  private readonly httpClient = inject(HttpClient);
  private readonly configService = inject(ConfigService);

  /** Emits undefined if the request fails. If no URL is configured, the service counts as healthy. */
  getOnce(): Observable<ServiceHealthStatus | undefined> {
    return this.configService.getHealthApiUrl().pipe(
      first(),
      switchMap(url => (url ? this.read(url) : of(new ServiceHealthStatus({ status: 'ok' })))),
      catchError(() => of(undefined)),
    );
  }

  private read(url: string): Observable<ServiceHealthStatus> {
    const context = new HttpContext().set(NO_RETRY, true).set(REQUEST_TIMEOUT, HttpConstants.REQUEST_SHORT_TIMEOUT_MS);
    return this.httpClient
      .get<ServiceHealthStatus | null>(url, { context, headers: this.configService.httpHeaders })
      .pipe(map(body => new ServiceHealthStatus(body)));
  }
}

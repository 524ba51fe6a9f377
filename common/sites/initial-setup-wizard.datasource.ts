import { HttpErrorResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { mayHaveSucceeded } from '@common/backend/lost-response';
import { CreateOptions, RestDatasource, Sendable } from '@common/backend/rest.datasource';
import { catchError, map, Observable, throwError } from 'rxjs';

import { PotentialSiteRequestErrorEnum } from './potential-site-request-error-enum';
import { Site, SiteRecord } from './site';

/** Creates a new site. */
@Injectable({ providedIn: 'root' })
export class InitialSetupWizardDatasource extends RestDatasource<unknown> {
  protected readonly resourcePath: string = 'initialSetup';
  protected readonly objectType = Object;
  protected override siteRelated = false;

  /**
   * Creates the site. If the service refuses and gives a reason, fails with a `PotentialSiteRequestErrorEnum`. Shows no
   * error message for a lost response: the caller has to check whether the site exists, and to inform the user.
   */
  override create<R = Site>(entity?: Sendable, options: CreateOptions = {}): Observable<R> {
    return super
      .create<SiteRecord>(entity, { ...options, processError: error => !refusalOf(error) && !mayHaveSucceeded(error) })
      .pipe(
        map(record => new Site(record) as R),
        catchError((error: unknown) => throwError(() => refusalOf(error) ?? error)),
      );
  }
}

function refusalOf(error: unknown) {
  return error instanceof HttpErrorResponse
    ? PotentialSiteRequestErrorEnum.fromApiId(reasonIn(error.error))
    : undefined;
}

/**
 * Returns the reason in the body of an error response. The body is an object, or a string if the response isn't
 * declared as JSON.
 */
function reasonIn(body: unknown): unknown {
  if (typeof body !== 'string') return (body as { error?: unknown } | null)?.error;
  try {
    return reasonIn(Object(JSON.parse(body)));
  } catch {
    return undefined;
  }
}

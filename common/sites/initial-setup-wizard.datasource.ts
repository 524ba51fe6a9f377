import { HttpErrorResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { hasLostAnswer } from '@common/backend/lost-answer';
import { CreateOptions, RestDatasource, Sendable } from '@common/backend/rest.datasource';
import { catchError, map, Observable, throwError } from 'rxjs';

import { PotentialSiteRequestErrorEnum } from './potential-site-request-error-enum';
import { Site, SiteRecord } from './site';

/** Creates a site from nothing. */
@Injectable({ providedIn: 'root' })
export class InitialSetupWizardDatasource extends RestDatasource<unknown> {
  protected readonly resourcePath: string = 'initialSetup';
  protected readonly objectType = Object;
  protected override siteRelated = false;

  /** Fails with a `PotentialSiteRequestErrorEnum` when the service says why it refuses. Whoever gets no answer has to look whether the site is there, and to report. */
  override create<R = Site>(entity?: Sendable, options: CreateOptions = {}): Observable<R> {
    return super
      .create<SiteRecord>(entity, { ...options, processError: error => !refusalOf(error) && !hasLostAnswer(error) })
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

/** The body arrives read or, from a reply that doesn't call itself JSON, as text. */
function reasonIn(body: unknown): unknown {
  if (typeof body !== 'string') return (body as { error?: unknown } | null)?.error;
  try {
    return reasonIn(Object(JSON.parse(body)));
  } catch {
    return undefined;
  }
}

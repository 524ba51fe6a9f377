import { Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';

import { ApiPathEnum, HttpConstants } from './http-constants';
import { replyOf } from './replies';
import { RestDatasource, Sendable } from './rest.datasource';

export interface PortalManagerVersion {
  restApiMinimumVersion?: number;
  restApiCurrentVersion?: number;
  isApiSupported?: boolean;
}

export class PortalManagerRecord extends replyOf(
  'portalManager',
  ({ restApiMinimumVersion, restApiCurrentVersion, isApiSupported }: PortalManagerVersion = {}) => ({
    restApiMinimumVersion,
    restApiCurrentVersion,
    isApiSupported,
  }),
) {
  getPortalManager() {
    return this.portalManager;
  }
}

/** Checks whether the service still supports this application's version of the REST API. */
@Injectable({ providedIn: 'root' })
export class PortalManagerDatasource extends RestDatasource<PortalManagerRecord> {
  protected readonly resourcePath = 'portalManager';
  protected readonly objectType = PortalManagerRecord;
  protected override siteRelated = false;
  protected override apiPrefix = ApiPathEnum.PUBLIC;

  getPortalManagerVersion(device: Sendable): Observable<PortalManagerVersion> {
    return this.executeAction<PortalManagerVersion>(device, {
      timeoutMs: HttpConstants.REQUEST_SHORT_TIMEOUT_MS,
      kind: 'query',
    }).pipe(map(body => new PortalManagerRecord(body ?? undefined).getPortalManager()));
  }
}

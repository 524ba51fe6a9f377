import { Injectable } from '@angular/core';
import { pollPeriodically } from '@common/backend/poll-periodically';
import { RestDatasource } from '@common/backend/rest.datasource';
import { ApiPotentialSiteAction } from '@common/wire/sites';
import { map, Observable } from 'rxjs';

import type { PotentialSiteRequest } from './onboarding-requests';
import { PotentialSiteDetection, PotentialSiteDetectionReply } from './potential-site-detection';

/** Checks which of the detected devices can form a new site, before the site is created. */
@Injectable({ providedIn: 'root' })
export class DetectedDeviceDatasource extends RestDatasource<PotentialSiteDetection> {
  protected readonly resourcePath = 'potentialSite';
  protected readonly objectType = PotentialSiteDetection;
  protected override siteRelated = false;

  detectPotentialDevices(request: PotentialSiteRequest): Observable<PotentialSiteDetection> {
    return this.executeAction<PotentialSiteDetectionReply>(
      request,
      { action: ApiPotentialSiteAction.Map, kind: 'query' },
      error => this.connectivityIssueService.handleReadError(error),
    ).pipe(map(reply => new PotentialSiteDetection(reply)));
  }

  detectPotentialDevicesPeriodically(request: PotentialSiteRequest): Observable<PotentialSiteDetection> {
    return pollPeriodically(() => this.detectPotentialDevices(request));
  }
}

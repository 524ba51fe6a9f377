import { Injectable } from '@angular/core';
import { RequestErrorEnum } from '@common/backend/connectivity-issue.service';
import { pollPeriodically } from '@common/backend/poll-periodically';
import { REPORT_AFTER_CHECK } from '@common/backend/lost-response';
import { replyOf } from '@common/backend/replies';
import { ReadOptions, RestDatasource } from '@common/backend/rest.datasource';
import type { JoinNetworkRequest, PotentialSiteRequest } from '@common/onboarding/onboarding-requests';
import { PotentialSiteDetection, PotentialSiteDetectionReply } from '@common/onboarding/potential-site-detection';
import { ApiExtendNetworkAction } from '@common/wire/networks';
import { catchError, map, Observable, of, switchMap } from 'rxjs';

import { ExtendNetworkReply, ExtendNetworkSettings } from './extend-network-settings';

export class ExtendNetworkResponse extends replyOf(
  'extendNetwork',
  (body?: ExtendNetworkReply | null) => new ExtendNetworkSettings(body),
) {
  getExtendNetwork() {
    return this.extendNetwork;
  }
}

/** Lets the devices of the site search for new devices, and adds new devices to the site. */
@Injectable({ providedIn: 'root' })
export class ExtendNetworkDatasource extends RestDatasource<ExtendNetworkResponse> {
  protected readonly resourcePath = 'extendNetwork';
  protected readonly objectType = ExtendNetworkResponse;

  override update<R = ExtendNetworkResponse>(settings: ExtendNetworkSettings): Observable<R> {
    return super.update<ExtendNetworkReply>(settings, { kind: 'automatic' }).pipe(
      catchError((error: unknown) =>
        this.connectivityIssueService.handleReadError(error, RequestErrorEnum.SEARCH_REFUSED),
      ),
      map(reply => new ExtendNetworkResponse(reply) as R),
    );
  }

  joinNetwork(request: JoinNetworkRequest) {
    return this.executeAction(request, {
      ...REPORT_AFTER_CHECK,
      action: ApiExtendNetworkAction.JoinNetwork,
      isIdempotent: false,
    });
  }

  detectPotentialDevices(request: PotentialSiteRequest): Observable<PotentialSiteDetection> {
    const prepareData = () => ({ detectedDeviceList: request.prepareData().detectedDevices });
    return this.executeAction<PotentialSiteDetectionReply>(
      { prepareData },
      { action: ApiExtendNetworkAction.Map, kind: 'query' },
    ).pipe(map(reply => new PotentialSiteDetection(reply)));
  }

  detectPotentialDevicesPeriodically(request: PotentialSiteRequest): Observable<PotentialSiteDetection> {
    return pollPeriodically(() => this.detectPotentialDevices(request));
  }

  /**
   * Polls the result of the search for new devices. The service ends each search after a while: this method restarts it
   * for as long as the caller is subscribed. Set `isExtendNetworkOutdoor` if the new devices will be outdoor mesh
   * points.
   */
  override getPeriodicallyNonNull({
    isExtendNetworkOutdoor,
    ...options
  }: ReadOptions & { isExtendNetworkOutdoor?: boolean } = {}) {
    return super
      .getPeriodicallyNonNull(options)
      .pipe(switchMap(response => this.continueSearch(response, isExtendNetworkOutdoor)));
  }

  private continueSearch(response: ExtendNetworkResponse, isOutdoor?: boolean): Observable<ExtendNetworkResponse> {
    const { extendNetworkEnabled, isExtendNetworkOutdoor } = response.getExtendNetwork();
    if (extendNetworkEnabled && (isOutdoor ?? isExtendNetworkOutdoor) === isExtendNetworkOutdoor) return of(response);
    const settings = new ExtendNetworkSettings({
      extendNetworkEnabled: true,
      isExtendNetworkOutdoorMesh: isOutdoor ?? isExtendNetworkOutdoor,
    });
    return this.update(settings).pipe(catchError(() => of(response)));
  }
}

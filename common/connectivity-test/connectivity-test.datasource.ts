import { readEach } from '@common/core/lists';
import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { ApiConnectivityTestAction } from '@common/wire/health';
import { map, Observable } from 'rxjs';

import {
  ConnectivityTest,
  ConnectivityTestReply,
  latestOf,
  StackConnectivityTest,
  StackConnectivityTestReply,
} from './connectivity-test';

class LatestTest {
  readonly connectivityTest?: ConnectivityTest;

  constructor(body?: { elements?: ConnectivityTestReply[] } | null) {
    this.connectivityTest = latestOf(readEach(body?.elements, test => new ConnectivityTest(test)));
  }
}

class LatestStackTest {
  readonly connectivityTest?: StackConnectivityTest;

  constructor(body?: { elements?: StackConnectivityTestReply[] } | null) {
    this.connectivityTest = latestOf(readEach(body?.elements, test => new StackConnectivityTest(test)));
  }
}

/** The connectivity tests of single devices, and the actions to start and cancel a test. */
@Injectable({ providedIn: 'root' })
export class ConnectivityTestDatasource extends RestDatasource<LatestTest> {
  protected readonly resourcePath = 'connectivityTest';
  protected readonly objectType = LatestTest;

  getLatest(deviceId: string): Observable<ConnectivityTest | undefined> {
    return this.getOnce({ subPath: [deviceId] }).pipe(map(({ connectivityTest }) => connectivityTest));
  }

  startTest(deviceId: string, address: string): Observable<ConnectivityTest> {
    const request = { id: deviceId, prepareData: () => ({ address }) };
    return this.executeAction<ConnectivityTestReply>(request, { action: ApiConnectivityTestAction.Start }).pipe(
      map(reply => new ConnectivityTest(reply)),
    );
  }

  /**
   * Cancels a test. `siteId` is the site where the test was started: the user may have selected another site since
   * then.
   */
  cancelTest({ id, deviceId }: ConnectivityTest, siteId: string): Observable<unknown> {
    return this.executeAction(
      { id: deviceId, prepareData: () => ({ testId: id }) },
      { action: ApiConnectivityTestAction.Abort, kind: 'automatic', siteId },
    );
  }
}

/** The connectivity tests that run on all switches of a stack at the same time. */
@Injectable({ providedIn: 'root' })
export class StackConnectivityTestDatasource extends RestDatasource<LatestStackTest> {
  protected readonly resourcePath = 'stackConnectivityTest';
  protected readonly objectType = LatestStackTest;

  getLatest(stackId: string): Observable<StackConnectivityTest | undefined> {
    return this.getOnce({ subPath: [stackId] }).pipe(map(({ connectivityTest }) => connectivityTest));
  }

  startTest(stackId: string, address: string): Observable<StackConnectivityTest> {
    const request = { id: stackId, prepareData: () => ({ address }) };
    return this.executeAction<StackConnectivityTestReply>(request, { action: ApiConnectivityTestAction.Start }).pipe(
      map(reply => new StackConnectivityTest(reply)),
    );
  }

  cancelTest({ id, deviceStackId }: StackConnectivityTest, siteId: string): Observable<unknown> {
    return this.executeAction(
      { id: deviceStackId, prepareData: () => ({ testId: id }) },
      { action: ApiConnectivityTestAction.Abort, kind: 'automatic', siteId },
    );
  }
}

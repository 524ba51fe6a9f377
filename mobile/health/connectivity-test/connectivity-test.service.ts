import { inject, Injectable } from '@angular/core';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ConnectivityTest, StackConnectivityTest } from '@common/connectivity-test/connectivity-test';
import {
  DeviceConnectivityTestDisplay,
  StackConnectivityTestDisplay,
} from '@common/connectivity-test/connectivity-test-display';
import {
  ConnectivityTestDatasource,
  StackConnectivityTestDatasource,
} from '@common/connectivity-test/connectivity-test.datasource';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import {
  catchError,
  defer,
  finalize,
  map,
  Observable,
  of,
  repeat,
  retry,
  shareReplay,
  switchMap,
  takeWhile,
  tap,
  throwError,
  throwIfEmpty,
} from 'rxjs';

export type ConnectivityTestTarget = { deviceId: string } | { deviceStackId: string };

type AnyTest = ConnectivityTest | StackConnectivityTest;

/** Starts a test, follows it and ends it. What it shows stays until the next one. */
@Injectable({ providedIn: 'root' })
export class ConnectivityTestService {
  static readonly testStatusRefreshPeriod = 2000;

  private readonly connectivityTestDatasource = inject(ConnectivityTestDatasource);
  private readonly stackConnectivityTestDatasource = inject(StackConnectivityTestDatasource);
  private readonly inventoryFormatterService = inject(InventoryFormatterService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly logger = inject(Logger);

  /** Offered again. */
  lastDestinationAddress = '';
  deviceDisplay?: DeviceConnectivityTestDisplay;
  stackDisplay?: StackConnectivityTestDisplay;
  private currentConnectivityTest?: AnyTest;
  /** On its way. */
  private starting?: { key: string; test: Observable<AnyTest> };
  /** Where the test runs. */
  private siteId = '';

  constructor() {
    inject(SecurityService).userSignedOut.subscribe(() => {
      this.lastDestinationAddress = '';
      this.clear();
    });
  }

  /** A test to the same address that runs already is gone on with; one to another address makes way. */
  startTest(target: ConnectivityTestTarget, destination: string): Observable<AnyTest> {
    const key = JSON.stringify([target, destination]);
    if (this.starting?.key === key) return this.starting.test;
    this.lastDestinationAddress = destination;
    const siteId = this.selectedSiteService.getSelectedId() ?? '';
    const test = this.getLatest(target).pipe(
      switchMap(latest => {
        if (!latest?.isInProgress) return of(undefined);
        return latest.address === destination ? of(latest) : this.cancel(latest, siteId).pipe(map(() => undefined));
      }),
      switchMap(running => (running ? of(running) : this.start(target, destination))),
      // a refusal ends without an answer
      throwIfEmpty(),
      tap(started => this.starting?.key === key && this.show(started, siteId)),
      finalize(() => this.starting?.key === key && (this.starting = undefined)),
      shareReplay(1),
    );
    this.starting = { key, test };
    return test;
  }

  /** Ends with the test, or with what is tested. Each reading waits for the one before, and one that fails is repeated. */
  trackTestProgress(target: ConnectivityTestTarget): Observable<AnyTest | undefined> {
    const delay = ConnectivityTestService.testStatusRefreshPeriod;
    return defer(() => this.getLatest(target)).pipe(
      catchError((error: unknown) =>
        ConnectivityIssueService.isNotFoundError(error) ? of(undefined) : throwError(() => error),
      ),
      retry({ delay }),
      repeat({ delay }),
      tap(test => this.show(test)),
      takeWhile(test => !!test?.isInProgress, true),
    );
  }

  /** For whoever leaves: a test that still runs is of no use to anybody. */
  cancelTest() {
    const test = this.currentConnectivityTest;
    this.currentConnectivityTest = undefined;
    if (test?.isInProgress) this.cancel(test, this.siteId).subscribe();
  }

  /** Forgets what is shown: the next test begins with nothing. */
  clear() {
    this.show(undefined);
  }

  private getLatest(target: ConnectivityTestTarget): Observable<AnyTest | undefined> {
    return 'deviceStackId' in target
      ? this.stackConnectivityTestDatasource.getLatest(target.deviceStackId)
      : this.connectivityTestDatasource.getLatest(target.deviceId);
  }

  private start(target: ConnectivityTestTarget, destination: string): Observable<AnyTest> {
    return 'deviceStackId' in target
      ? this.stackConnectivityTestDatasource.startTest(target.deviceStackId, destination)
      : this.connectivityTestDatasource.startTest(target.deviceId, destination);
  }

  private cancel(test: AnyTest, siteId: string): Observable<unknown> {
    const request =
      test instanceof StackConnectivityTest
        ? this.stackConnectivityTestDatasource.cancelTest(test, siteId)
        : this.connectivityTestDatasource.cancelTest(test, siteId);
    return request.pipe(
      catchError((error: unknown) => {
        this.logger.error(`Failed to cancel the connectivity test: ${describeError(error)}`);
        return of(undefined);
      }),
    );
  }

  private show(test?: AnyTest, siteId = this.selectedSiteService.getSelectedId()) {
    this.currentConnectivityTest = test;
    if (test) this.siteId = siteId ?? '';
    this.deviceDisplay = test instanceof ConnectivityTest ? new DeviceConnectivityTestDisplay(test) : undefined;
    this.stackDisplay = test instanceof StackConnectivityTest ? this.toStackDisplay(test) : undefined;
  }

  /** The switches stand in the order of the stack. */
  private toStackDisplay(test: StackConnectivityTest) {
    const display = new StackConnectivityTestDisplay(test);
    const members = this.inventoryFormatterService.findStack(display.deviceStackId)?.memberList;
    if (members)
      display.memberDisplayList = members.flatMap(({ deviceId }) =>
        display.memberDisplayList.filter(member => member.test.deviceId === deviceId),
      );
    for (const member of display.memberDisplayList)
      member.deviceDisplayName = this.inventoryFormatterService.getMemberRoleName(
        display.deviceStackId,
        member.test.deviceId,
      );
    return display;
  }
}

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

/** Starts, polls and cancels connectivity tests. Keeps the last result until the next test. */
@Injectable({ providedIn: 'root' })
export class ConnectivityTestService {
  static readonly testStatusRefreshPeriod = 2000;

  private readonly connectivityTestDatasource = inject(ConnectivityTestDatasource);
  private readonly stackConnectivityTestDatasource = inject(StackConnectivityTestDatasource);
  private readonly inventoryFormatterService = inject(InventoryFormatterService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly logger = inject(Logger);

  /** The address of the last test. It is proposed for the next one. */
  lastDestinationAddress = '';
  deviceDisplay?: DeviceConnectivityTestDisplay;
  stackDisplay?: StackConnectivityTestDisplay;
  private currentConnectivityTest?: AnyTest;
  /** The test whose start request is pending. */
  private starting?: { key: string; test: Observable<AnyTest> };
  /** The site of the current test. */
  private siteId = '';

  constructor() {
    inject(SecurityService).userSignedOut.subscribe(() => {
      this.lastDestinationAddress = '';
      this.clear();
    });
  }

  /**
   * Starts a test of a device or a stack. If the device is already testing the same address, continues that test. If it
   * is testing another address, cancels that test first.
   */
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
      // a refused request completes without a value: turn this into an error
      throwIfEmpty(),
      tap(started => this.starting?.key === key && this.show(started, siteId)),
      finalize(() => this.starting?.key === key && (this.starting = undefined)),
      shareReplay(1),
    );
    this.starting = { key, test };
    return test;
  }

  /**
   * Polls until the test has ended or its device no longer exists. Each request waits for the previous response, and a
   * failed request is repeated.
   */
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

  /** Call this when the user leaves the test. Cancels the test if it is still running. */
  cancelTest() {
    const test = this.currentConnectivityTest;
    this.currentConnectivityTest = undefined;
    if (test?.isInProgress) this.cancel(test, this.siteId).subscribe();
  }

  /** Clears the displayed result, so that the next test starts empty. */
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

  /** Sorts the members in the order of the stack. */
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

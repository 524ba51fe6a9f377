import { inject, Injectable } from '@angular/core';
import { CableTest, CableTestDatasource } from '@common/ports/cable-test.datasource';
import { sharedByPages } from '@mobile/site/shared-by-pages';
import { catchError, map, Observable, of, takeWhile, tap } from 'rxjs';

export interface CableTestRequest {
  deviceEntityId: string;
  selectedPortNumber: number;
  formattedPortName: string;
  deviceName: string;
}

/** Shares the test between the page that starts it and the page that shows the result. */
@Injectable()
export class CableTestService {
  private readonly cableTestDatasource = inject(CableTestDatasource);

  cableTest?: CableTest;
  formattedPortName = '';
  deviceName = '';

  /** Starts the test. Emits `undefined` if that fails. */
  start({
    deviceEntityId,
    selectedPortNumber,
    formattedPortName,
    deviceName,
  }: CableTestRequest): Observable<CableTest | undefined> {
    this.reset();
    Object.assign(this, { formattedPortName, deviceName });
    return this.cableTestDatasource.startCableTest(deviceEntityId, selectedPortNumber).pipe(
      tap(cableTest => (this.cableTest = cableTest)),
      catchError(() => of(undefined)),
    );
  }

  /** Polls the test until it has finished or no longer exists. */
  startPolling(deviceId: string): Observable<CableTest | undefined> {
    return this.cableTestDatasource.getPeriodicallyByDeviceId(deviceId).pipe(
      map(({ cableTest }) => (this.cableTest = cableTest)),
      takeWhile(cableTest => !!cableTest?.isRunning, true),
      catchError(() => of(undefined)),
    );
  }

  reset() {
    this.cableTest = undefined;
    this.formattedPortName = this.deviceName = '';
  }
}

export const CABLE_TEST = sharedByPages(CableTestDatasource, CableTestService);

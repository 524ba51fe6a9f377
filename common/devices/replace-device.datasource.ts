import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { PotentialDevice } from '@common/onboarding/potential-device';
import { ApiReplaceDeviceAction } from '@common/wire/devices';
import { catchError, EMPTY, map, Observable, switchMap, timer } from 'rxjs';

import { ReplaceDeviceInfo, ReplaceDeviceInfoReply } from './replace-device-info';

export class ReplaceDeviceRecord {
  readonly replaceDevice: ReplaceDeviceInfo;

  constructor(body?: ReplaceDeviceInfoReply) {
    this.replaceDevice = new ReplaceDeviceInfo(body ?? {});
  }
}

/** Finds what could take the place of a device, and puts it there. The device to be replaced is always the one asked about. */
@Injectable({ providedIn: 'root' })
export class ReplaceDeviceDatasource extends RestDatasource<ReplaceDeviceRecord> {
  protected readonly resourcePath = 'replaceDevice';
  protected readonly objectType = ReplaceDeviceRecord;

  getOnceByDeviceId(deviceId: string) {
    return this.getOnce({ subPath: deviceId });
  }

  getPeriodicallyNonNullByDeviceId(deviceId: string) {
    return this.getPeriodicallyNonNull({ subPath: deviceId });
  }

  getOnceByDetectedDevices(deviceId: string, detectedDevices: readonly PotentialDevice[]): Observable<ReplaceDeviceRecord> {
    const prepareData = () => detectedDevices.map(device => device.prepareData());
    return this.executeAction<ReplaceDeviceInfoReply>({ id: deviceId, prepareData }, { action: ApiReplaceDeviceAction.GatherPotentialDevices }).pipe(
      map(reply => new ReplaceDeviceRecord(reply)),
    );
  }

  /** Goes on after a failure, which has been reported by then. */
  detectPotentialDevicesPeriodically(deviceId: string, detectedDevices: readonly PotentialDevice[]): Observable<ReplaceDeviceRecord> {
    return timer(0, RestDatasource.defaultPeriodMs).pipe(
      switchMap(() => this.getOnceByDetectedDevices(deviceId, detectedDevices).pipe(catchError(() => EMPTY))),
    );
  }

  replaceDevice(deviceId: string, macAddress: string) {
    return this.executeAction({ id: deviceId, prepareData: () => [{ macAddress }] }, { action: ApiReplaceDeviceAction.ReplaceDevice });
  }
}

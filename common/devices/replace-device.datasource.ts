import { Injectable } from '@angular/core';
import { pollPeriodically } from '@common/backend/poll-periodically';
import { REPORT_AFTER_CHECK } from '@common/backend/lost-response';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { PotentialDevice } from '@common/onboarding/potential-device';
import { ApiReplaceDeviceAction } from '@common/wire/devices';
import { map, Observable } from 'rxjs';

import { ReplaceDeviceInfo, ReplaceDeviceInfoReply } from './replace-device-info';

export class ReplaceDeviceRecord extends replyOf(
  'replaceDevice',
  (body?: ReplaceDeviceInfoReply) => new ReplaceDeviceInfo(body ?? {}),
) {}

/** Finds replacements for a device, and replaces it. `deviceId` is always the device to be replaced. */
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

  getOnceByDetectedDevices(
    deviceId: string,
    detectedDevices: readonly PotentialDevice[],
  ): Observable<ReplaceDeviceRecord> {
    const prepareData = () => detectedDevices.map(device => device.prepareData());
    return this.executeAction<ReplaceDeviceInfoReply>(
      { id: deviceId, prepareData },
      { action: ApiReplaceDeviceAction.GatherPotentialDevices, kind: 'query' },
    ).pipe(map(reply => new ReplaceDeviceRecord(reply)));
  }

  detectPotentialDevicesPeriodically(
    deviceId: string,
    detectedDevices: readonly PotentialDevice[],
  ): Observable<ReplaceDeviceRecord> {
    return pollPeriodically(() => this.getOnceByDetectedDevices(deviceId, detectedDevices));
  }

  replaceDevice(deviceId: string, macAddress: string) {
    return this.executeAction(
      { id: deviceId, prepareData: () => [{ macAddress }] },
      { ...REPORT_AFTER_CHECK, action: ApiReplaceDeviceAction.ReplaceDevice, isIdempotent: false },
    );
  }
}

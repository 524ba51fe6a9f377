import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { withoutNulls } from '@common/core/records';
import { map, Observable } from 'rxjs';

import { DeviceForwardingTable, DeviceForwardingTableReply } from './device-forwarding-table';

export class DeviceDetailsRecord extends replyOf(
  'deviceDetails',
  (body?: DeviceForwardingTableReply) => new DeviceForwardingTable(withoutNulls(body ?? {})),
) {
  getDeviceDetails() {
    return this.deviceDetails;
  }
}

/** The clients and devices that are connected to the ports of one device. */
@Injectable({ providedIn: 'root' })
export class DeviceDetailsDatasource extends RestDatasource<DeviceDetailsRecord> {
  protected readonly resourcePath = 'deviceDetails';
  protected readonly objectType = DeviceDetailsRecord;
  protected override readonly toModel = (reply: DeviceForwardingTableReply) =>
    new DeviceDetailsRecord(reply).getDeviceDetails();

  getOnceByDeviceId(deviceId: string) {
    return this.getOnce({ subPath: deviceId });
  }

  getPeriodicallyByDeviceId(deviceId: string) {
    return this.getPeriodicallyNonNull({ subPath: deviceId });
  }

  /** Saves the allow lists of the ports. */
  override update<R = DeviceDetailsRecord>(table: DeviceForwardingTable): Observable<R> {
    // the ID is already part of `subPath`
    return super
      .update<DeviceForwardingTableReply>(table, { subPath: table.id, skipEntityIdInPath: true })
      .pipe(map(reply => new DeviceDetailsRecord(reply) as R));
  }
}

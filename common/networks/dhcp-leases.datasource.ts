import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { readEach } from '@common/core/lists';

import { IpReservation, IpReservationReply } from './ip-reservation';

export class DhcpLeasesRecord extends replyOf('dhcpLeases', (body?: { elements?: IpReservationReply[] }) =>
  readEach(body?.elements, lease => new IpReservation(lease)),
) {}

/** The addresses that a wired network has leased to its clients. */
@Injectable({ providedIn: 'root' })
export class DhcpLeasesDatasource extends RestDatasource<DhcpLeasesRecord> {
  protected readonly resourcePath = 'dhcpLeases';
  protected readonly objectType = DhcpLeasesRecord;

  getOnceByWiredNetworkId(wiredNetworkId: string) {
    return this.getOnce({ subPath: wiredNetworkId });
  }
}

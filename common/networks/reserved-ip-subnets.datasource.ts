import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { ReservedIpSubnets, ReservedIpSubnetsReply } from './reserved-ip-subnets';

export class ReservedIpSubnetsRecord {
  readonly reservedIpSubnets: ReservedIpSubnets;

  constructor(body?: ReservedIpSubnetsReply | null) {
    this.reservedIpSubnets = new ReservedIpSubnets(body ?? {});
  }
}

@Injectable({ providedIn: 'root' })
export class ReservedIpSubnetsDatasource extends RestDatasource<ReservedIpSubnetsRecord> {
  protected readonly resourcePath = 'reservedIpSubnets';
  protected readonly objectType = ReservedIpSubnetsRecord;
}

import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';

import { ReservedIpSubnets, ReservedIpSubnetsReply } from './reserved-ip-subnets';

export class ReservedIpSubnetsRecord extends replyOf(
  'reservedIpSubnets',
  (body?: ReservedIpSubnetsReply | null) => new ReservedIpSubnets(body ?? {}),
) {}

@Injectable({ providedIn: 'root' })
export class ReservedIpSubnetsDatasource extends RestDatasource<ReservedIpSubnetsRecord> {
  protected readonly resourcePath = 'reservedIpSubnets';
  protected readonly objectType = ReservedIpSubnetsRecord;
}

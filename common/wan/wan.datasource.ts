import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { map } from 'rxjs';

import { WanConfig } from './wan-config';
import { WanContainer } from './wan-container';
import { WanReply, WanStatus } from './wan-status';

/** The WANs of the site. */
@Injectable({ providedIn: 'root' })
export class WanDatasource extends RestDatasource<WanContainer> {
  protected readonly resourcePath = 'wans';
  protected readonly objectType = WanContainer;
  protected override readonly atomicKeys = [
    ['ipAssignmentScheme', 'dhcpConfig', 'staticIpConfig', 'pppoeConfig'],
    ['vlanTagged', 'portNumber'],
    // responses omit an empty `vlanId`. It is merged together with `id`, which is always present: otherwise, a save
    // would restore a VLAN that another user has removed
    ['id', 'vlanId'],
  ];

  typedCreate(wan: WanConfig) {
    return this.create<WanReply>(wan).pipe(map(reply => new WanStatus(reply)));
  }

  typedUpdate(wan: WanConfig) {
    return this.update<WanReply>(wan).pipe(map(reply => new WanStatus(reply)));
  }
}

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
  protected override readonly toModel = (reply: WanReply) => new WanStatus(reply);
  protected override readonly atomicKeys = [
    ['ipAssignmentScheme', 'dhcpConfig', 'staticIpConfig', 'pppoeConfig'],
    ['vlanTagged', 'portNumber'],
    // responses omit `vlanId` if the WAN has no VLAN. Such a key must be merged as a unit with a key that is always
    // present (see `AtomicKeys`)
    ['id', 'vlanId'],
  ];

  typedCreate(wan: WanConfig) {
    return this.create<WanReply>(wan).pipe(map(this.toModel));
  }

  typedUpdate(wan: WanConfig) {
    return this.update<WanReply>(wan).pipe(map(this.toModel));
  }
}

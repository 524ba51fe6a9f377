import { Injectable } from '@angular/core';
import { StoredRecord } from '@common/backend/record-saver';
import { listOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { compareComparable } from '@common/core/comparators';
import { readEach } from '@common/core/lists';
import { SCHEDULE_SETTINGS, withoutScheduleState } from '@common/schedules/schedule';
import { map } from 'rxjs';

import { closed } from './allow-list';
import { WirelessNetwork, WirelessNetworkReply } from './wireless-network';

export class WirelessNetworkList extends listOf('networks', (body?: { elements?: WirelessNetworkReply[] } | null) =>
  readEach(body?.elements, network => new WirelessNetwork(network)).sort(compareComparable),
) {}

/** The wireless networks of the site alone. Most screens take them from the wired networks, which carry them. */
@Injectable({ providedIn: 'root' })
export class WirelessNetworkDatasource extends RestDatasource<WirelessNetworkList> {
  protected readonly resourcePath = 'networksSummary';
  protected readonly objectType = WirelessNetworkList;
  // the password by itself: else that of before would come back with another kind of security
  protected override readonly savedTogether = [
    [
      'authentication',
      'security',
      'radiusProfileId',
      'isRadiusAccountingEnabled',
      'radiusServerPrimary',
      'isSecondaryRadiusServerEnabled',
      'radiusServerSecondary',
      'radiusNasIdentifier',
      'radiusNasIpSettings',
    ],
    ['isAvailableOn24GHzRadioBand', 'isAvailableOn5GHzRadioBand', 'isAvailableOn6GHzRadioBand'],
    [
      'isBandwidthLimitEnabled',
      'bandwidthLimitMode',
      'perClientBandwidthLimitInMbps',
      'perClientUploadBandwidthLimitInMbps',
      'perNetworkDownstreamBandwidthLimitInMbps',
      'perNetworkUpstreamBandwidthLimitInMbps',
    ],
    ['network', 'netmask'],
    ...SCHEDULE_SETTINGS,
  ];

  typedCreate(network: WirelessNetwork) {
    return this.create<WirelessNetworkReply>(network).pipe(map(reply => new WirelessNetwork(reply)));
  }

  typedUpdate(network: WirelessNetwork) {
    return this.update<WirelessNetworkReply>(network).pipe(map(reply => new WirelessNetwork(reply)));
  }

  protected override toSentForm(stored: StoredRecord) {
    const { allowList } = stored as WirelessNetworkReply;
    return { ...withoutScheduleState(stored), allowList: allowList && closed(allowList) };
  }
}

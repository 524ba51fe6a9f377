import { Injectable } from '@angular/core';
import { StoredRecord } from '@common/backend/record-saver';
import { listOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { compareComparable } from '@common/core/comparators';
import { readEach } from '@common/core/lists';
import { SCHEDULE_SETTINGS, unknownScheduleOf } from '@common/schedules/schedule';
import { map } from 'rxjs';

import { WirelessNetwork, WirelessNetworkReply } from './wireless-network';

export class WirelessNetworkList extends listOf('networks', (body?: { elements?: WirelessNetworkReply[] } | null) =>
  readEach(body?.elements, network => new WirelessNetwork(network)).sort(compareComparable),
) {}

// keys that are merged as a unit. `preSharedKey` is missing on purpose: otherwise, a user who changes the security
// would overwrite a password that another user has changed meanwhile
const SECURITY = [
  'authentication',
  'security',
  'radiusProfileId',
  'isRadiusAccountingEnabled',
  'radiusServerPrimary',
  'isSecondaryRadiusServerEnabled',
  'radiusServerSecondary',
  'radiusNasIdentifier',
  'radiusNasIpSettings',
];
const BANDS = ['isAvailableOn24GHzRadioBand', 'isAvailableOn5GHzRadioBand', 'isAvailableOn6GHzRadioBand'];
const LIMITS = [
  'isBandwidthLimitEnabled',
  'bandwidthLimitMode',
  'perClientBandwidthLimitInMbps',
  'perClientUploadBandwidthLimitInMbps',
  'perNetworkDownstreamBandwidthLimitInMbps',
  'perNetworkUpstreamBandwidthLimitInMbps',
];

/**
 * The wireless networks of the site. Most pages use `WiredNetworkDatasource` instead, which returns both the wired and
 * the wireless networks.
 */
@Injectable({ providedIn: 'root' })
export class WirelessNetworkDatasource extends RestDatasource<WirelessNetworkList> {
  protected readonly resourcePath = 'networksSummary';
  protected readonly objectType = WirelessNetworkList;
  protected override readonly toModel = (reply: WirelessNetworkReply) => new WirelessNetwork(reply);
  protected override readonly nameKey = 'networkName';
  protected override readonly atomicKeys = [SECURITY, LIMITS, ['network', 'netmask'], ...SCHEDULE_SETTINGS];

  typedCreate(network: WirelessNetwork) {
    return this.create<WirelessNetworkReply>(network).pipe(map(this.toModel));
  }

  typedUpdate(network: WirelessNetwork) {
    return this.update<WirelessNetworkReply>(network).pipe(map(this.toModel));
  }

  /**
   * Merges the changes of two users. Then adjusts the settings that depend on the merged values: for example, the 6 GHz
   * band requires WPA3.
   */
  protected override mergeChanges(stored: StoredRecord | undefined, before: unknown, after: unknown): object {
    const merged = super.mergeChanges(stored, before, after) as StoredRecord & WirelessNetworkReply;
    // if each user has switched off different bands, no band would be left: use this user's choice
    if (BANDS.every(band => merged[band] === false))
      for (const band of BANDS) Object.assign(merged, { [band]: (after as StoredRecord)[band] });
    // add the state of the stored allow list: without it, `WirelessNetwork` assumes that the network can't have a list
    const allowList = { ...(stored as WirelessNetworkReply | undefined)?.allowList, ...merged.allowList };
    const network = new WirelessNetwork({ ...stored, ...merged, allowList });
    const body = network.prepareData() as StoredRecord;
    const isInRecord = (key: string) => key in merged || stored?.[key] !== undefined;
    const isDerived = (key: string) => !(key in merged) || key === 'allowList' || BANDS.includes(key);
    const sent = Object.keys(body).filter(key => body[key] !== undefined && isInRecord(key));
    // `body` lacks the settings that belong to an unknown type of security or bandwidth limit: take them from `merged`
    const keysOfUnknownTypes = [
      ...(network.security.authenticationLevel.getApiId() === merged.authentication ? [] : SECURITY),
      ...(network.bandwidthLimitMode.getApiId() === merged.bandwidthLimitMode ? [] : LIMITS),
    ].filter(key => key in merged);
    return Object.fromEntries([
      ...sent.map(key => [key, isDerived(key) ? body[key] : merged[key]]),
      ...keysOfUnknownTypes.map(key => [key, merged[key]]),
    ]) as object;
  }

  /**
   * Keeps what the model replaces: the state of each shared service (the model shares all services of a device, or none)
   * and unknown types of bandwidth limits and schedules.
   */
  protected override toRequestFormat(stored: StoredRecord) {
    const kept = ['localTarvixServices', 'sharedTarvixServices', 'bandwidthLimitMode'].filter(key => stored[key]);
    return {
      ...super.toRequestFormat(stored),
      ...unknownScheduleOf(stored),
      ...Object.fromEntries(kept.map(key => [key, stored[key]])),
    };
  }
}

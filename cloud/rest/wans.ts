/** Endpoints for the WANs of a site. */
import { randomUUID } from 'node:crypto';
import Type, { type Static } from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiLinkType } from '@common/wire/devices';
import { ApiIpAssignmentScheme } from '@common/wire/networks';
import { clearObsoleteAlerts, snapshotOf } from '../model/network/changes';
import { portOf } from '../model/network/device';
import type { Wan } from '../model/network/network';
import type { Site } from '../model/sites';
import { badRequest, conflict, notFound, requireUniqueName } from '../http-error';
import { deviceRecord, wanRecord } from './device-record';
import { checkPartialPermissions } from './partial-permissions';
import { requireFreeVlan } from './networks';
import { listOf, type Rest, type SiteCall } from './rest';
import { Ipv4, Ipv4OrEmpty } from './schemas';
import { withStoredSecrets } from './secrets';
import { oneOf, validate } from '../validation';

const MAX_WANS = 2;
const LIMITS = {
  maxWans: MAX_WANS,
  maxLengthOfWanNames: 32,
  maxLengthOfPppoeUsernames: 64,
  maxLengthOfPppoePasswords: 64,
  pppoeMinMtu: 576,
  pppoeMaxMtu: 1492,
};

const Address = Type.Optional(Ipv4OrEmpty);
const dns = { useStaticDns: Type.Boolean(), primaryDns: Address, secondaryDns: Address };
const WanBody = Type.Object({
  name: Type.String({ minLength: 1, maxLength: LIMITS.maxLengthOfWanNames }),
  ipAssignmentScheme: oneOf(ApiIpAssignmentScheme),
  dhcpConfig: Type.Object(dns),
  staticIpConfig: Type.Object({
    ipAddress: Address,
    netmask: Ipv4,
    ipGateway: Address,
    primaryDns: Address,
    secondaryDns: Address,
  }),
  pppoeConfig: Type.Object({
    ...dns,
    pppoeUsername: Type.String({ maxLength: LIMITS.maxLengthOfPppoeUsernames }),
    pppoePassword: Type.Optional(Type.String({ maxLength: LIMITS.maxLengthOfPppoePasswords })),
    pppoeServiceName: Type.String(),
    pppoeMtu: Type.Integer({ minimum: LIMITS.pppoeMinMtu, maximum: LIMITS.pppoeMaxMtu }),
  }),
  vlanId: Type.Optional(Type.Integer({ minimum: 1, maximum: 4092 })),
  vlanTagged: Type.Boolean(),
  portNumber: Type.Optional(Type.Integer()),
});

export function wans(rest: Rest): void {
  rest.site.get('wans', ({ site }) => {
    const snapshot = snapshotOf(site);
    const { gateway, wans, wired } = site.network;
    return listOf(
      wans.map(wan => wanRecord(snapshot, wan)),
      {
        ...LIMITS,
        advancedGatewaySummary: gateway && deviceRecord(snapshot, gateway),
        excludedVlanIds: site.network.takenVlanIds,
        excludedIpAddressScopes: [
          ...wired.flatMap(({ settings: { dhcpScope } }) =>
            dhcpScope?.network ? [{ network: dhcpScope.network, netmask: dhcpScope.netmask }] : [],
          ),
          ...wans
            // exclude only static addresses, because the provider can change the others at any time
            .filter(({ settings }) => settings.ipAssignmentScheme === ApiIpAssignmentScheme.Static)
            .map(({ settings }) => settings.staticIpConfig)
            .flatMap(({ ipAddress, netmask }) =>
              ipAddress ? [{ network: ipAddress.replace(/\d+$/, '0'), netmask }] : [],
            ),
        ],
      },
    );
  });

  rest.site.post('wans', { permission: ApiSitePermission.NetworkCreateAll, body: WanBody }, ({ site, body }) => {
    const { wans } = site.network;
    if (wans.length >= MAX_WANS) throw conflict('The maximum number of WANs is reached');
    const settings = checkedSettings(site, body);
    const network = '198.51.100';
    const wan: Wan = {
      id: randomUUID(),
      linkType: ApiLinkType.Wired,
      priority: wans.some(({ priority }) => priority === 1) ? 2 : 1,
      address: {
        ipAddress: `${network}.77`,
        netmask: '255.255.255.0',
        ipGateway: `${network}.1`,
        primaryDns: '9.9.9.9',
        secondaryDns: '149.112.112.112',
      },
      speed: site.network.gateway!.ports[0].speed,
      settings,
    };
    wans.push(wan);
    return wanRecord(snapshotOf(site), wan);
  });

  rest.site.put('wans/:wanId', {}, call => {
    // check whether the WAN exists before validating the body: if it has been deleted, the application has no record to
    // merge with, and sends an incomplete body
    const wan = wanOf(call);
    const settings = checkedSettings(call.site, validate(WanBody, call.body), wan);
    checkPartialPermissions(
      call,
      ApiSitePermission.NetworkUpdateAll,
      { [ApiSitePermission.NetworkUpdateNetworkName]: ['name'] },
      wan.settings,
      settings,
    );
    wan.settings = settings;
    return wanRecord(snapshotOf(call.site), wan);
  });

  rest.site.delete('wans/:wanId', { permission: ApiSitePermission.NetworkDeleteAll }, call => {
    const removed = wanOf(call);
    if (removed.priority === 1) throw conflict('The primary WAN is required');
    call.site.network.wans = call.site.network.wans.filter(wan => wan !== removed);
    clearObsoleteAlerts(call.site);
  });
}

function wanOf({ site, params }: SiteCall): Wan {
  const wan = site.network.wans.find(({ id }) => id === params['wanId']);
  if (!wan) throw notFound('WAN');
  return wan;
}

function checkedSettings({ network }: Site, settings: Static<typeof WanBody>, own?: Wan): Static<typeof WanBody> {
  const { gateway, wans } = network;
  const { portNumber, vlanId } = settings;
  const others = wans.filter(wan => wan !== own);
  requireUniqueName(
    settings.name,
    others.map(wan => wan.settings.name),
  );
  const port = gateway && portNumber !== undefined ? portOf(gateway, portNumber) : undefined;
  if (!port) throw badRequest('Unknown port');
  if (own && own.priority === 1 && portNumber !== own.settings.portNumber)
    throw conflict('The port of the primary WAN is fixed');
  if (port.peer || others.some(wan => wan.settings.portNumber === portNumber)) throw conflict('The port is in use');
  requireFreeVlan(network, vlanId, own?.id);
  return withStoredSecrets(settings, own?.settings);
}

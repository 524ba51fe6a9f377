import { ApiAlertSeverity } from '@common/wire/health';
import {
  ApiThreatAction,
  ApiThreatCategory,
  ApiThreatManagementMode,
  ApiThreatProtocol,
  ApiThreatType,
} from '@common/wire/security';
import { seededRandom, pickRandom, seedOf } from './random';
import type { Snapshot } from './snapshot';
import type { Client } from './network';

export interface Signature {
  id: string;
  description: string;
  severity: ApiAlertSeverity;
  category: ApiThreatCategory;
  type?: ApiThreatType;
  protocol: ApiThreatProtocol;
  port: number;
  isOutgoing?: boolean;
  isAllowedByDefault?: boolean;
  malwareFamily?: string;
}

export interface Threat {
  id: string;
  signature: Signature;
  time: number;
  client: Client;
  remoteHost: { ipAddress: string; port: number };
  action: ApiThreatAction;
}

const { Critical, Major, Minor, Info } = ApiAlertSeverity;

const signature = (
  id: string,
  description: string,
  severity: ApiAlertSeverity,
  category: ApiThreatCategory,
  protocol: ApiThreatProtocol,
  port: number,
  more: Partial<Signature> = {},
): Signature => ({
  id,
  description,
  severity,
  category,
  protocol,
  port,
  ...more,
});
const fromInside = { isOutgoing: true };

export const SIGNATURES: readonly Signature[] = [
  signature(
    '2010935',
    'Scan for open database ports',
    Minor,
    ApiThreatCategory.Suspicious,
    ApiThreatProtocol.Tcp,
    1433,
    { type: ApiThreatType.Scan },
  ),
  signature(
    '2024897',
    'Attempt to sign in to a remote desktop',
    Major,
    ApiThreatCategory.RemoteAccess,
    ApiThreatProtocol.Rdp,
    3389,
  ),
  signature(
    '2019401',
    'Known exploit of a web server',
    Critical,
    ApiThreatCategory.Exploit,
    ApiThreatProtocol.Http,
    80,
    { type: ApiThreatType.WebServer },
  ),
  signature(
    '2027865',
    'Look-up of a domain used for phishing',
    Major,
    ApiThreatCategory.Phishing,
    ApiThreatProtocol.Dns,
    53,
    { ...fromInside, type: ApiThreatType.Dns },
  ),
  signature('2024792', 'Connection to a mining pool', Major, ApiThreatCategory.Malware, ApiThreatProtocol.Tls, 443, {
    ...fromInside,
    type: ApiThreatType.CryptocurrencyMining,
    malwareFamily: 'Coinleech',
  }),
  signature(
    '2000419',
    'Peer-to-peer file sharing',
    Info,
    ApiThreatCategory.Protocol,
    ApiThreatProtocol.BittorentDht,
    6881,
    { ...fromInside, type: ApiThreatType.P2P, isAllowedByDefault: true },
  ),
  signature(
    '2522301',
    'Traffic of an anonymising network',
    Minor,
    ApiThreatCategory.UnsafeBrowsing,
    ApiThreatProtocol.Tls,
    9001,
    { ...fromInside, type: ApiThreatType.Tor },
  ),
  signature('2008446', 'Flood of connection requests', Major, ApiThreatCategory.Dos, ApiThreatProtocol.Udp, 123, {
    type: ApiThreatType.Dos,
  }),
];

/**
 * The day is divided into slots of 40 minutes. In each slot, a threat occurs with a probability of 70 %. This makes
 * about one threat per hour.
 */
const SLOT_SECONDS = 2400;
const DAY_SECONDS = 86_400;

/** Returns the threats of the last 24 hours, newest first. */
export function threatsOf({ site, network, time }: Snapshot): Threat[] {
  if (
    !network.hasAdvancedGateway ||
    network.threatManagementMode === ApiThreatManagementMode.Disabled ||
    !network.clients.length
  )
    return [];
  const seed = seedOf(`${site.id}-threats`);
  const last = Math.floor(time / SLOT_SECONDS);
  return Array.from({ length: DAY_SECONDS / SLOT_SECONDS }, (_, index) => last - index)
    .filter(
      slot =>
        seededRandom(seed, slot) < 0.7 && slot * SLOT_SECONDS <= time && slot * SLOT_SECONDS >= (site.createdTime ?? 0),
    )
    .map(slot => {
      const signature = pickRandom(SIGNATURES, seed + 1, slot);
      return {
        id: `${site.id}-threat-${slot}`,
        signature,
        time: slot * SLOT_SECONDS,
        client: pickRandom(network.clients, seed + 2, slot),
        remoteHost: {
          ipAddress: `198.51.100.${1 + Math.floor(seededRandom(seed + 3, slot) * 250)}`,
          port: 1024 + Math.floor(seededRandom(seed + 4, slot) * 60_000),
        },
        action:
          network.threatExceptions.find(({ signatureId }) => signatureId === signature.id)?.action ??
          defaultActionFor(signature),
      };
    });
}

export const defaultActionFor = ({ isAllowedByDefault }: Signature) =>
  isAllowedByDefault ? ApiThreatAction.Allow : ApiThreatAction.Block;

import { ApiAlertSeverity } from '@common/wire/health';
import { ApiThreatAction, ApiThreatCategory, ApiThreatManagementMode, ApiThreatProtocol, ApiThreatType } from '@common/wire/security';
import { chance, pick, seedOf } from './chance';
import type { Moment } from './moment';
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
  isTolerated?: boolean;
  malwareFamily?: string;
}

export interface Threat {
  id: string;
  signature: Signature;
  time: number;
  client: Client;
  stranger: { ipAddress: string; port: number };
  action: ApiThreatAction;
}

/** A threat that the person lets through, or stops, against the rule. */
export interface ThreatException {
  signatureId: string;
  updatedDate: number;
  action: ApiThreatAction;
}

const { Critical, Major, Minor, Info } = ApiAlertSeverity;

export const SIGNATURES: readonly Signature[] = [
  { id: '2010935', description: 'Scan for open database ports', severity: Minor, category: ApiThreatCategory.Suspicious, type: ApiThreatType.Scan, protocol: ApiThreatProtocol.Tcp, port: 1433 },
  { id: '2024897', description: 'Attempt to sign in to a remote desktop', severity: Major, category: ApiThreatCategory.RemoteAccess, protocol: ApiThreatProtocol.Rdp, port: 3389 },
  { id: '2019401', description: 'Known exploit of a web server', severity: Critical, category: ApiThreatCategory.Exploit, type: ApiThreatType.WebServer, protocol: ApiThreatProtocol.Http, port: 80 },
  { id: '2027865', description: 'Look-up of a domain used for phishing', severity: Major, category: ApiThreatCategory.Phishing, type: ApiThreatType.Dns, protocol: ApiThreatProtocol.Dns, port: 53, isOutgoing: true },
  { id: '2024792', description: 'Connection to a mining pool', severity: Major, category: ApiThreatCategory.Malware, type: ApiThreatType.CryptocurrencyMining, protocol: ApiThreatProtocol.Tls, port: 443, isOutgoing: true, malwareFamily: 'Coinleech' },
  { id: '2000419', description: 'File sharing between strangers', severity: Info, category: ApiThreatCategory.Protocol, type: ApiThreatType.P2P, protocol: ApiThreatProtocol.BittorentDht, port: 6881, isOutgoing: true, isTolerated: true },
  { id: '2522301', description: 'Traffic of an anonymising network', severity: Minor, category: ApiThreatCategory.UnsafeBrowsing, type: ApiThreatType.Tor, protocol: ApiThreatProtocol.Tls, port: 9001, isOutgoing: true },
  { id: '2008446', description: 'Flood of connection requests', severity: Major, category: ApiThreatCategory.Dos, type: ApiThreatType.Dos, protocol: ApiThreatProtocol.Udp, port: 123 },
];

/** About one an hour looks through the gateway. */
const SLOT_SECONDS = 2400;
const DAY_SECONDS = 86_400;

/** Those of the last day, newest first. */
export function threatsOf({ site, network, time }: Moment): Threat[] {
  if (!network.hasAdvancedGateway || network.threatManagementMode === ApiThreatManagementMode.Disabled || !network.clients.length) return [];
  const seed = seedOf(`${site.id}-threats`);
  const last = Math.floor(time / SLOT_SECONDS);
  return Array.from({ length: DAY_SECONDS / SLOT_SECONDS }, (_, index) => last - index)
    .filter(slot => chance(seed, slot) < 0.7 && slot * SLOT_SECONDS <= time)
    .map(slot => {
      const signature = pick(SIGNATURES, seed + 1, slot);
      return {
        id: `${site.id}-threat-${slot}`,
        signature,
        time: slot * SLOT_SECONDS,
        client: pick(network.clients, seed + 2, slot),
        stranger: { ipAddress: `198.51.100.${1 + Math.floor(chance(seed + 3, slot) * 250)}`, port: 1024 + Math.floor(chance(seed + 4, slot) * 60_000) },
        action: network.threatExceptions.find(({ signatureId }) => signatureId === signature.id)?.action ?? ruleFor(signature),
      };
    });
}

export const ruleFor = ({ isTolerated }: Signature) => (isTolerated ? ApiThreatAction.Allow : ApiThreatAction.Block);

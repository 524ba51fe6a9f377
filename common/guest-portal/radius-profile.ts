import { readEach } from '@common/core/lists';
import { NamedEntity, NamedRecord } from '@common/core/named-entity';
import { NasIdentifierSettings, NasIpSettings } from '@common/networks/nas-settings';
import { NetworkSummary, NetworkSummaryReply } from '@common/networks/network-summary';

import { RadiusServer, RadiusServerBody } from './radius-server';

export interface RadiusProfileReply extends NamedRecord {
  primaryServer?: RadiusServerBody | null;
  secondaryServer?: RadiusServerBody | null;
  enableSecondaryServer?: boolean;
  enableRadiusOverTls?: boolean;
  requireRadiusAuthentication?: boolean;
  enableRadiusAccounting?: boolean;
  serverTimeoutSeconds?: number;
  serverRetryCount?: number;
  radiusNasIpSettings?: ConstructorParameters<typeof NasIpSettings>[0];
  radiusNasIdentifierSettings?: ConstructorParameters<typeof NasIdentifierSettings>[0];
  usedByNetworks?: NetworkSummaryReply[];
  usedByPortCount?: number;
}

/** Named RADIUS settings that networks, ports and the guest portal can use. This application can't edit them. */
export class RadiusProfile extends NamedEntity {
  readonly primaryServer: RadiusServer;
  readonly secondaryServer: RadiusServer;
  readonly enableSecondaryServer: boolean;
  readonly enableRadiusOverTls: boolean;
  readonly requireRadiusAuthentication: boolean;
  readonly enableRadiusAccounting: boolean;
  readonly serverTimeoutSeconds: number;
  readonly serverRetryCount: number;
  readonly radiusNasIpSettings: NasIpSettings;
  readonly radiusNasIdentifierSettings: NasIdentifierSettings;
  readonly usedByNetworks: NetworkSummary[];
  readonly usedByPortCount: number;

  constructor(reply: RadiusProfileReply) {
    super(reply);
    this.primaryServer = new RadiusServer(reply.primaryServer);
    this.secondaryServer = new RadiusServer(reply.secondaryServer);
    this.enableSecondaryServer = !!reply.secondaryServer && !!reply.enableSecondaryServer;
    this.enableRadiusOverTls = !!reply.enableRadiusOverTls;
    this.requireRadiusAuthentication = !!reply.requireRadiusAuthentication;
    this.enableRadiusAccounting = !!reply.enableRadiusAccounting;
    this.serverTimeoutSeconds = reply.serverTimeoutSeconds ?? 0;
    this.serverRetryCount = reply.serverRetryCount ?? 0;
    this.radiusNasIpSettings = new NasIpSettings(reply.radiusNasIpSettings);
    this.radiusNasIdentifierSettings = new NasIdentifierSettings(reply.radiusNasIdentifierSettings);
    this.usedByNetworks = readEach(reply.usedByNetworks, network => new NetworkSummary(network));
    this.usedByPortCount = reply.usedByPortCount ?? 0;
  }

  get totalReferences() {
    return this.usedByNetworks.length + this.usedByPortCount;
  }
}

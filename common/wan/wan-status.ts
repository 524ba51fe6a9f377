import { EntityConnectivityStatusEnum } from '@common/core/entity-connectivity-status-enum';
import { ifPresent } from '@common/core/records';
import { EntityHealth, EntityHealthReply } from '@common/health/entity-health';
import { EthernetDuplexEnum } from '@common/ports/ethernet-duplex-enum';
import { EthernetSpeedEnum } from '@common/ports/ethernet-speed-enum';

import { StaticIpConfig, StaticIpConfigBody } from './static-ip-config';
import { WanConfig, WanConfigReply } from './wan-config';

export interface WanReply extends WanConfigReply, EntityHealthReply {
  ipProperties?: StaticIpConfigBody;
  status?: string;
  duplex?: string;
  speed?: string;
}

/** A WAN with its settings (`WanConfig`) and its current state. */
export class WanStatus extends WanConfig {
  override readonly health: EntityHealth;
  readonly ipProperties?: StaticIpConfig;
  readonly status: EntityConnectivityStatusEnum;
  readonly duplex?: EthernetDuplexEnum;
  readonly portSpeed?: EthernetSpeedEnum;

  constructor(reply: WanReply) {
    super(reply);
    this.health = new EntityHealth(reply);
    this.ipProperties = ifPresent(reply.ipProperties, properties => new StaticIpConfig(properties));
    this.status = EntityConnectivityStatusEnum.fromApiId(reply.status);
    this.duplex = EthernetDuplexEnum.fromApiId(reply.duplex);
    this.portSpeed = EthernetSpeedEnum.fromApiId(reply.speed);
  }
}

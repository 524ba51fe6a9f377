import { EntityBase } from '@common/core/entity-base';
import { IpSubnet } from '@common/core/ip-subnet';
import { MacAddress } from '@common/core/mac-address';
import { readName } from '@common/core/texts';

import { BandEnum } from './band-enum';
import { SignalQualityEnum } from './signal-quality-enum';
import { SignalToNoiseRatio } from './signal-to-noise-ratio';

export interface UplinkSummaryReply {
  id?: string;
  stackId?: string;
  ipAddress?: string;
  macAddress?: string;
  name?: string;
  snrInDb?: number;
  radioBand?: string;
  signalQuality?: string;
}

/** The device through which another device is connected to the network. */
export class UplinkSummary extends EntityBase {
  readonly stackId?: string;
  readonly ipAddress?: IpSubnet;
  readonly macAddress?: MacAddress;
  readonly name: string;
  readonly snrInDb: SignalToNoiseRatio;
  readonly radioBand?: BandEnum;
  readonly signalQuality?: SignalQualityEnum;

  constructor(reply: UplinkSummaryReply) {
    super();
    this.id = reply.id ?? '';
    this.stackId = reply.stackId;
    this.ipAddress = reply.ipAddress ? new IpSubnet(reply.ipAddress) : undefined;
    this.macAddress = reply.macAddress ? new MacAddress(reply.macAddress) : undefined;
    this.name = readName(reply.name) ?? (this.macAddress ?? this.ipAddress)?.toString() ?? '';
    this.snrInDb = new SignalToNoiseRatio(reply.snrInDb ?? undefined);
    this.radioBand = BandEnum.fromApiId(reply.radioBand);
    this.signalQuality = SignalQualityEnum.fromApiId(reply.signalQuality);
  }

  getName() {
    return this.name;
  }
}

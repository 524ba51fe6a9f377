import { EthernetPortConfig, PortSettingsReply } from './ethernet-port-config';
import { TrunkTypeEnum } from './trunk-type-enum';

export interface TrunkPortReply extends PortSettingsReply {
  trunkNumber?: number;
  trunkType?: string;
}

/** A link aggregation, which can be unused. It is in use if at least one Ethernet port has its number. */
export class TrunkPort extends EthernetPortConfig {
  readonly type = 'trunk';
  readonly trunkNumber?: number;
  trunkType: TrunkTypeEnum;

  constructor(
    private readonly reply: TrunkPortReply,
    defaultName?: string,
  ) {
    super(reply, defaultName);
    this.trunkNumber = reply.trunkNumber;
    this.trunkType = TrunkTypeEnum.read(reply.trunkType);
  }

  /** Returns an empty string while the link aggregation is active, because its ports then display their own state. */
  getTrunkStatusClass() {
    return this.isActive ? '' : 'ethernet-port-inactive';
  }

  getTrunkStatusLabel() {
    return this.isActive ? '' : 'device-details.ethernet-ports.state-labels.inactive';
  }

  resetToDefault() {
    this.name = '';
    this.isActive = true;
    this.trunkType = TrunkTypeEnum.STATIC;
  }

  clone() {
    return new TrunkPort({ ...this.reply, ...this.prepareData() }, this.defaultName);
  }

  override prepareData(): TrunkPortReply {
    return { ...super.prepareData(), trunkNumber: this.trunkNumber, trunkType: this.trunkType.getApiId() as string };
  }
}

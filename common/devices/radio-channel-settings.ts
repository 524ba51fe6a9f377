import { apiIdAsRead } from '@common/core/records';

import { ChannelWidthEnum } from './channel-width-enum';
import { RadioTxPowerConfigLevelEnum } from './radio-tx-power-config-level-enum';

export interface RadioChannelSettingsReply {
  channelWidth?: string | null;
  channels?: number[] | null;
  minTxPower?: string | null;
  maxTxPower?: string | null;
}

/** One setting of a radio: how wide, on which channels, between which powers. */
export class RadioChannelSettings {
  channelWidth?: ChannelWidthEnum;
  channels?: number[];
  minTxPower?: RadioTxPowerConfigLevelEnum;
  maxTxPower?: RadioTxPowerConfigLevelEnum;

  constructor(private readonly reply: RadioChannelSettingsReply = {}) {
    this.channelWidth = ChannelWidthEnum.fromApiId(reply.channelWidth ?? undefined);
    this.channels = reply.channels ?? undefined;
    this.minTxPower = RadioTxPowerConfigLevelEnum.fromApiId(reply.minTxPower ?? undefined);
    this.maxTxPower = RadioTxPowerConfigLevelEnum.fromApiId(reply.maxTxPower ?? undefined);
  }

  replaceNullValues(other: RadioChannelSettings) {
    this.minTxPower ??= other.minTxPower;
    this.maxTxPower ??= other.maxTxPower;
  }

  prepareData() {
    return {
      channelWidth: apiIdAsRead(ChannelWidthEnum, this.channelWidth, this.reply.channelWidth),
      channels: this.channels,
      minTxPower: apiIdAsRead(RadioTxPowerConfigLevelEnum, this.minTxPower, this.reply.minTxPower),
      maxTxPower: apiIdAsRead(RadioTxPowerConfigLevelEnum, this.maxTxPower, this.reply.maxTxPower),
    };
  }
}

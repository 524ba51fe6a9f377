import { ifPresent } from '@common/core/records';

import { ChannelWidthEnum } from './channel-width-enum';
import { RadioTxPowerConfigLevelEnum } from './radio-tx-power-config-level-enum';

export interface RadioChannelSettingsReply {
  channelWidth?: string | null;
  channels?: number[] | null;
  minTxPower?: string | null;
  maxTxPower?: string | null;
}

/** The settings of a radio: channel width, channels and transmit power range. */
export class RadioChannelSettings {
  channelWidth?: ChannelWidthEnum;
  channels?: number[];
  minTxPower?: RadioTxPowerConfigLevelEnum;
  maxTxPower?: RadioTxPowerConfigLevelEnum;

  constructor(reply: RadioChannelSettingsReply = {}) {
    this.channelWidth = ChannelWidthEnum.read(reply.channelWidth);
    this.channels = reply.channels ?? undefined;
    this.minTxPower = readPower(reply.minTxPower);
    this.maxTxPower = readPower(reply.maxTxPower);
  }

  replaceNullValues(other: RadioChannelSettings) {
    this.minTxPower ??= other.minTxPower;
    this.maxTxPower ??= other.maxTxPower;
  }

  prepareData() {
    return {
      channelWidth: this.channelWidth?.getApiId(),
      channels: this.channels,
      minTxPower: this.minTxPower?.getApiId(),
      maxTxPower: this.maxTxPower?.getApiId(),
    };
  }
}

function readPower(level?: string | null) {
  return ifPresent(level, word =>
    RadioTxPowerConfigLevelEnum.read(word, RadioTxPowerConfigLevelEnum.TX_POWER_REGULATORY_MAX),
  );
}

import { deepClone } from '@common/core/records';

import { BandEnum } from './band-enum';
import { ChannelWidthEnum } from './channel-width-enum';
import { RadioChannelSettings } from './radio-channel-settings';
import { RadioTxPowerConfigLevelEnum } from './radio-tx-power-config-level-enum';

export interface ChannelChoice {
  readonly channel: number;
  isSelected: boolean;
}

/** What a person sets for one band, of a site or of an access point: how wide, on which channels, between which powers. */
export class RadioBandSettings {
  readonly txPowers: RadioTxPowerConfigLevelEnum[];
  width?: ChannelWidthEnum;
  /** The lower one first. */
  txPowerRange: RadioTxPowerConfigLevelEnum[];
  /** Whatever isn't set has all its channels. */
  private readonly channels: ReadonlyMap<ChannelWidthEnum | undefined, readonly ChannelChoice[]>;

  constructor(
    readonly band: BandEnum,
    available: readonly RadioChannelSettings[],
    private readonly config: RadioChannelSettings = new RadioChannelSettings(),
  ) {
    this.width = config.channelWidth;
    this.channels = new Map(
      available.map(({ channelWidth, channels }) => {
        const isSelected = (channel: number) => channelWidth !== this.width || !!config.channels?.includes(channel);
        return [channelWidth, (channels ?? []).map(channel => ({ channel, isSelected: isSelected(channel) }))];
      }),
    );
    this.txPowers = RadioTxPowerConfigLevelEnum.getStepsForGivenBand(band).map(step =>
      RadioTxPowerConfigLevelEnum.getEnumValueFromStepAndBand(step, band)!,
    );
    this.txPowerRange = [config.minTxPower, config.maxTxPower].map(level =>
      level?.shown && this.txPowers.includes(level.shown) ? level : RadioTxPowerConfigLevelEnum.TX_POWER_REGULATORY_MAX,
    );
  }

  hasChannels(width: ChannelWidthEnum) {
    return !!this.channels.get(width)?.length;
  }

  getChannels() {
    return this.channels.get(this.width) ?? [];
  }

  /** The last channel stays: tells whether anything has changed. */
  toggle(choice: ChannelChoice) {
    if (choice.isSelected && this.getChannels().filter(({ isSelected }) => isSelected).length < 2) return false;
    choice.isSelected = !choice.isSelected;
    return true;
  }

  /** A new one: what was read may belong to a list of what is available. */
  toConfig() {
    const config = deepClone(this.config);
    config.channelWidth = this.width;
    if (this.getChannels().length)
      config.channels = this.getChannels().flatMap(({ channel, isSelected }) => (isSelected ? channel : []));
    [config.minTxPower, config.maxTxPower] = this.txPowerRange;
    return config;
  }
}

import { deepClone } from '@common/core/records';

import { BandEnum } from './band-enum';
import { ChannelWidthEnum } from './channel-width-enum';
import { RadioChannelSettings } from './radio-channel-settings';
import { RadioTxPowerConfigLevelEnum } from './radio-tx-power-config-level-enum';

export interface ChannelChoice {
  readonly channel: number;
  isSelected: boolean;
}

/**
 * Edits the radio settings of one band, for a site or an access point: channel width, channels and transmit power
 * range.
 */
export class RadioBandSettings {
  readonly txPowers: RadioTxPowerConfigLevelEnum[];
  width?: ChannelWidthEnum;
  /** Minimum and maximum. */
  txPowerRange: RadioTxPowerConfigLevelEnum[];
  /**
   * The channels that the user can select, by channel width. For the stored width, the stored channels are selected.
   * For the other widths, all channels are selected.
   */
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
    this.txPowerRange = [config.minTxPower, config.maxTxPower].map(
      level => level ?? RadioTxPowerConfigLevelEnum.TX_POWER_REGULATORY_MAX,
    );
    // a stored level that the band doesn't offer becomes an additional step, so that a save keeps it
    this.txPowers = RadioTxPowerConfigLevelEnum.members.filter(
      level => level.getStepForGivenBand(band) >= 0 || this.txPowerRange.includes(level),
    );
  }

  hasChannels(width: ChannelWidthEnum) {
    return !!this.channels.get(width)?.length;
  }

  getChannels() {
    return this.channels.get(this.width) ?? [];
  }

  /** Selects or deselects a channel. Returns `false` for the last selected channel, which can't be deselected. */
  toggle(choice: ChannelChoice) {
    if (choice.isSelected && this.getChannels().filter(({ isSelected }) => isSelected).length < 2) return false;
    choice.isSelected = !choice.isSelected;
    return true;
  }

  /**
   * Returns a copy of the configuration with the user's changes. The original stays unchanged, because several access
   * points may use it: it can be the configuration of the site.
   */
  toConfig() {
    const config = deepClone(this.config);
    config.channelWidth = this.width;
    if (this.getChannels().length)
      config.channels = this.getChannels().flatMap(({ channel, isSelected }) => (isSelected ? channel : []));
    [config.minTxPower, config.maxTxPower] = this.txPowerRange;
    return config;
  }
}

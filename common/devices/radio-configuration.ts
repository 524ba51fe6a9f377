import { readEach } from '@common/core/lists';
import { BandEnum } from './band-enum';
import { ChannelWidthEnum } from './channel-width-enum';
import { RadioBandMappingEnum } from './radio-band-mapping-enum';
import { RadioChannelSettings, RadioChannelSettingsReply } from './radio-channel-settings';

interface BandReply {
  configuration?: RadioChannelSettingsReply;
  drtAvailableChannels?: RadioChannelSettingsReply[];
}

export interface RadioConfigurationReply {
  radioBandMapping?: string;
  radios?: Record<string, BandReply>;
  wifi6EDeviceCurrentlyPresent?: boolean;
}

/** The radio settings for all access points of the site, and the channels that its country allows. */
export class RadioConfiguration {
  radioBandMapping?: RadioBandMappingEnum;
  radio24GhzConfig?: RadioChannelSettings;
  radio5GhzConfig?: RadioChannelSettings;
  radio6GhzConfig?: RadioChannelSettings;
  readonly radio24GhzAvailableChannels: readonly RadioChannelSettings[];
  readonly radio5GhzAvailableChannels: readonly RadioChannelSettings[];
  readonly radio6GhzAvailableChannels: readonly RadioChannelSettings[];
  readonly has6EDeviceInSite: boolean;

  constructor({ radioBandMapping, radios, wifi6EDeviceCurrentlyPresent }: RadioConfigurationReply = {}) {
    const replyOf = (band: BandEnum): BandReply => radios?.[band.getApiId() as string] ?? {};
    const configured = (band: BandEnum) => {
      const { configuration } = replyOf(band);
      return configuration && new RadioChannelSettings(configuration);
    };
    const available = (band: BandEnum) =>
      readEach(replyOf(band).drtAvailableChannels, settings => new RadioChannelSettings(settings));
    this.radioBandMapping = RadioBandMappingEnum.fromApiId(radioBandMapping);
    this.radio24GhzConfig = configured(BandEnum.BAND_2_4GHZ);
    this.radio5GhzConfig = configured(BandEnum.BAND_5GHZ);
    this.radio6GhzConfig = configured(BandEnum.BAND_6GHZ);
    this.radio24GhzAvailableChannels = available(BandEnum.BAND_2_4GHZ);
    this.radio5GhzAvailableChannels = available(BandEnum.BAND_5GHZ);
    this.radio6GhzAvailableChannels = available(BandEnum.BAND_6GHZ);
    this.has6EDeviceInSite = wifi6EDeviceCurrentlyPresent ?? false;
  }

  get has2GhzChannels() {
    return hasChannels(this.radio24GhzAvailableChannels);
  }

  get has5GhzChannels() {
    return hasChannels(this.radio5GhzAvailableChannels);
  }

  get has6GhzChannels() {
    return hasChannels(this.radio6GhzAvailableChannels);
  }

  getConfig(band: BandEnum) {
    if (band === BandEnum.BAND_2_4GHZ) return this.radio24GhzConfig;
    return band === BandEnum.BAND_5GHZ ? this.radio5GhzConfig : this.radio6GhzConfig;
  }

  setConfig(band: BandEnum, config: RadioChannelSettings) {
    if (band === BandEnum.BAND_2_4GHZ) this.radio24GhzConfig = config;
    else if (band === BandEnum.BAND_5GHZ) this.radio5GhzConfig = config;
    else this.radio6GhzConfig = config;
  }

  getAvailable(band: BandEnum) {
    if (band === BandEnum.BAND_2_4GHZ) return this.radio24GhzAvailableChannels;
    return band === BandEnum.BAND_5GHZ ? this.radio5GhzAvailableChannels : this.radio6GhzAvailableChannels;
  }

  getAvailableChannels(band: BandEnum, width: ChannelWidthEnum) {
    return this.getAvailable(band).find(({ channelWidth }) => channelWidth === width)?.channels ?? null;
  }

  getAvailableChannelWidthEnums(band: BandEnum) {
    return this.getAvailable(band)
      .flatMap(({ channelWidth }) => channelWidth ?? [])
      .sort((a, b) => a.compareTo(b));
  }

  prepareData() {
    return {
      kind: 'radioManagement',
      radioBandMapping: this.radioBandMapping?.getApiId(),
      radios: this.prepareRadios(),
    };
  }

  /** Omits bands without any allowed channel. */
  prepareRadios() {
    const bands: [BandEnum, RadioChannelSettings | undefined, boolean][] = [
      [BandEnum.BAND_2_4GHZ, this.radio24GhzConfig, this.has2GhzChannels],
      [BandEnum.BAND_5GHZ, this.radio5GhzConfig, this.has5GhzChannels],
      [BandEnum.BAND_6GHZ, this.radio6GhzConfig, this.has6GhzChannels],
    ];
    return Object.fromEntries(
      bands.flatMap(([band, config, isAllowed]) =>
        config && isAllowed ? [[band.getApiId(), { configuration: config.prepareData() }]] : [],
      ),
    );
  }
}

function hasChannels(available: readonly RadioChannelSettings[]) {
  return available.some(({ channels }) => channels?.length);
}

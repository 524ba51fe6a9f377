import { AppLocale } from '@common/core/app-locale';
import { isAbsent } from '@common/core/comparators';
import { EMPTY_VALUE } from '@common/core/empty-value';
import { readEach } from '@common/core/lists';

import { BandEnum } from './band-enum';
import { ChannelWidthEnum } from './channel-width-enum';
import { RadioChannelSettings, RadioChannelSettingsReply } from './radio-channel-settings';
import { RadioTxPowerLevelEnum } from './radio-tx-power-level-enum';

/** The settings of a device for one band. */
export interface RadioManagementBandReply {
  isBroadcastingOfNetworksEnabled?: boolean;
  isRadioBandInUse?: boolean;
  useDeviceRadioManagementConfig?: boolean;
  radioManagementBand?: {
    drtAvailableChannels?: RadioChannelSettingsReply[];
    configuration?: RadioChannelSettingsReply;
  };
}

/** The measured values of a radio. */
export interface RadioReply {
  band?: string;
  id?: string;
  utilizationPercent?: number;
  channel?: number;
  channelWidth?: string;
  wirelessClientsCount?: number;
  txPowerEirpInDbm?: number;
  regulatoryMaxTxPowerEirpInDbm?: number;
}

/** One radio of an access point: its settings and, if available, its measured values. */
export class RadioData {
  readonly id?: string;
  readonly band?: BandEnum;
  readonly hasTelemetry: boolean;
  readonly utilization?: number;
  readonly channel?: number;
  readonly channelWidth?: ChannelWidthEnum;
  readonly txPowerEirpInDbm?: number;
  readonly regulatoryMaxTxPowerEirpInDbm?: number;
  readonly radioPower?: RadioTxPowerLevelEnum;
  readonly clientCount: number;
  isBroadcastingOfNetworksEnabled: boolean;
  readonly isInUse: boolean;
  useDeviceRadioManagementConfig: boolean;
  readonly drtRadioAvailableChannels: RadioChannelSettings[];
  radioManagementConfig?: RadioChannelSettings;

  constructor(band: string, entry: RadioManagementBandReply, radio?: RadioReply) {
    this.band = BandEnum.fromApiId(band);
    this.hasTelemetry = !!radio;
    this.id = radio?.id;
    this.utilization = radio?.utilizationPercent;
    this.channel = radio?.channel;
    this.channelWidth = ChannelWidthEnum.fromApiId(radio?.channelWidth);
    this.txPowerEirpInDbm = radio?.txPowerEirpInDbm;
    this.regulatoryMaxTxPowerEirpInDbm = radio?.regulatoryMaxTxPowerEirpInDbm;
    this.radioPower = RadioTxPowerLevelEnum.getRadioTxPowerInstance(
      this.band,
      this.txPowerEirpInDbm,
      this.regulatoryMaxTxPowerEirpInDbm,
    );
    this.clientCount = radio?.wirelessClientsCount ?? 0;

    this.isBroadcastingOfNetworksEnabled = entry.isBroadcastingOfNetworksEnabled ?? true;
    this.isInUse = entry.isRadioBandInUse ?? false;
    this.useDeviceRadioManagementConfig = entry.useDeviceRadioManagementConfig ?? false;
    const { drtAvailableChannels, configuration } = entry.radioManagementBand ?? {};
    this.drtRadioAvailableChannels = readEach(drtAvailableChannels, settings => new RadioChannelSettings(settings));
    const hasCurrentWidth = ({ channelWidth }: RadioChannelSettings) =>
      !!channelWidth && channelWidth === this.channelWidth;
    this.radioManagementConfig = configuration
      ? new RadioChannelSettings(configuration)
      : this.drtRadioAvailableChannels.find(hasCurrentWidth);
  }

  get isRadioDataAvailable() {
    return this.isInUse && this.hasTelemetry;
  }

  hasAvailableChannels() {
    return this.drtRadioAvailableChannels.some(settings => settings.channels?.length);
  }

  getUtilizationStr() {
    return isAbsent(this.utilization) ? EMPTY_VALUE : `${this.utilization}%`;
  }

  getLocalizedTxPowerEirpInDbmStr() {
    return this.txPowerEirpInDbm ? AppLocale.formatNumber(this.txPowerEirpInDbm) : '';
  }

  prepareData() {
    return {
      isBroadcastingOfNetworksEnabled: this.isBroadcastingOfNetworksEnabled,
      useDeviceRadioManagementConfig: this.useDeviceRadioManagementConfig,
      radioManagementBand: { configuration: this.radioManagementConfig?.prepareData() },
    };
  }
}

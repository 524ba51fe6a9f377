import { EnumBase } from '@common/core/enum-base';
import { ApiTxPowerLevel } from '@common/wire/radios';

import { BandEnum } from './band-enum';

/** Levels for displaying the measured transmit power of a radio. */
export class RadioTxPowerLevelEnum extends EnumBase {
  static readonly members: RadioTxPowerLevelEnum[] = [];
  static readonly LOW = this.addMember({ apiId: ApiTxPowerLevel.Low, str: 'radio-tx-power-level.LOW.str' });
  static readonly MEDIUM = this.addMember({ apiId: ApiTxPowerLevel.Medium, str: 'radio-tx-power-level.MEDIUM.str' });
  static readonly HIGH = this.addMember({ apiId: ApiTxPowerLevel.High, str: 'radio-tx-power-level.HIGH.str' });
  static readonly VERY_HIGH = this.addMember({
    apiId: ApiTxPowerLevel.VeryHigh,
    str: 'radio-tx-power-level.VERY_HIGH.str',
  });
  static readonly MAXIMUM = this.addMember({ id: 'maximum', str: 'radio-tx-power-level.MAXIMUM.str' });

  /** The minimum power of each level in dBm, by band. The values match the labels of the slider in the settings. */
  private static readonly thresholds = new Map([
    [BandEnum.BAND_2_4GHZ, { veryHigh: 30, high: 21, medium: 15 }],
    [BandEnum.BAND_5GHZ, { veryHigh: 30, high: 24, medium: 21 }],
    [BandEnum.BAND_6GHZ, { veryHigh: 33, high: 27, medium: 24 }],
  ]);

  static getRadioTxPowerInstance(band?: BandEnum, eirpInDbm?: number, regulatoryMaxEirpInDbm?: number) {
    if (eirpInDbm === undefined) return undefined;
    if (eirpInDbm === regulatoryMaxEirpInDbm) return this.MAXIMUM;
    const from = band && this.thresholds.get(band);
    if (!from) return this.LOW;
    if (eirpInDbm >= from.veryHigh) return this.VERY_HIGH;
    if (eirpInDbm >= from.high) return this.HIGH;
    return eirpInDbm >= from.medium ? this.MEDIUM : this.LOW;
  }
}

import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { ApiRadioBandMapping } from '@common/wire/radios';

import { BandEnum } from './band-enum';

interface RadioBandMappingRecord extends EnumRecord {
  bands: readonly BandEnum[];
}

/** The bands that an access point with two radios uses. */
export class RadioBandMappingEnum extends EnumBase<RadioBandMappingRecord> {
  static readonly members: RadioBandMappingEnum[] = [];
  static readonly BAND_2_4GHZ_AND_5GHZ = this.addMember({
    apiId: ApiRadioBandMapping.Type24GhzAnd5Ghz,
    str: 'radio-band-mapping-enum.BAND_2_4GHZ_AND_5GHZ.str',
    bands: [BandEnum.BAND_2_4GHZ, BandEnum.BAND_5GHZ],
  });
  static readonly BAND_2_4GHZ_AND_6GHZ = this.addMember({
    apiId: ApiRadioBandMapping.Type24GhzAnd6Ghz,
    str: 'radio-band-mapping-enum.BAND_2_4GHZ_AND_6GHZ.str',
    bands: [BandEnum.BAND_2_4GHZ, BandEnum.BAND_6GHZ],
  });
  static readonly BAND_5GHZ_AND_6GHZ = this.addMember({
    apiId: ApiRadioBandMapping.Type5GhzAnd6Ghz,
    str: 'radio-band-mapping-enum.BAND_5GHZ_AND_6GHZ.str',
    bands: [BandEnum.BAND_5GHZ, BandEnum.BAND_6GHZ],
  });

  isAvailableOnRadioBand(band?: BandEnum) {
    return !!band && this.memberItem.bands.includes(band);
  }

  isRadioBandMappingCompatible(bands: readonly BandEnum[]) {
    return bands.every(band => this.isAvailableOnRadioBand(band));
  }
}

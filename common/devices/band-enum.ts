import { EnumBase } from '@common/core/enum-base';
import { ApiRadioBand } from '@common/wire/radios';

export class BandEnum extends EnumBase {
  static readonly members: BandEnum[] = [];
  static readonly BAND_2_4GHZ = this.addMember({
    apiId: ApiRadioBand.Type24Ghz,
    str: 'band-enum.BAND_2_4GHZ.str',
    icon: 'qv-radio-band24',
  });
  static readonly BAND_5GHZ = this.addMember({
    apiId: ApiRadioBand.Type5Ghz,
    str: 'band-enum.BAND_5GHZ.str',
    icon: 'qv-radio-band5',
  });
  static readonly BAND_6GHZ = this.addMember({
    apiId: ApiRadioBand.Type6Ghz,
    str: 'band-enum.BAND_6GHZ.str',
    icon: 'qv-radio-band6',
  });
}

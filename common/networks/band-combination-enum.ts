import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';

interface BandCombinationRecord extends EnumRecord {
  /** In GHz. */
  bands: readonly (2.4 | 5 | 6)[];
}

/** The radio bands on which a wireless network is available. */
export class BandCombinationEnum extends EnumBase<BandCombinationRecord> {
  static readonly members: BandCombinationEnum[] = [];
  static readonly BAND_ALL = this.addMember({
    id: 'bandAll',
    bands: [2.4, 5, 6],
    ...textKeys('band-combination-enum.BAND_ALL', 'str', 'description'),
  });
  static readonly BAND_2_4GHZ_AND_5GHZ = this.addMember({
    id: 'band24GhzAnd5Ghz',
    bands: [2.4, 5],
    ...textKeys('band-combination-enum.BAND_2_4GHZ_AND_5GHZ', 'str', 'description'),
  });
  static readonly BAND_2_4GHZ_AND_6GHZ = this.addMember({
    id: 'band24GhzAnd6Ghz',
    bands: [2.4, 6],
    ...textKeys('band-combination-enum.BAND_2_4GHZ_AND_6GHZ', 'str', 'description'),
  });
  static readonly BAND_5GHZ_AND_6GHZ = this.addMember({
    id: 'band5GhzAnd6Ghz',
    bands: [5, 6],
    ...textKeys('band-combination-enum.BAND_5GHZ_AND_6GHZ', 'str', 'description'),
  });
  static readonly BAND_2_4GHZ_ONLY = this.addMember({
    id: 'band24Ghz',
    bands: [2.4],
    ...textKeys('band-combination-enum.BAND_2_4GHZ_ONLY', 'str', 'description'),
  });
  static readonly BAND_5GHZ_ONLY = this.addMember({
    id: 'band5Ghz',
    bands: [5],
    ...textKeys('band-combination-enum.BAND_5GHZ_ONLY', 'str', 'description'),
  });
  static readonly BAND_6GHZ_ONLY = this.addMember({
    id: 'band6Ghz',
    bands: [6],
    ...textKeys('band-combination-enum.BAND_6GHZ_ONLY', 'str', 'description'),
  });

  static fromRadioBandAvailabilityValues(on24GHz: boolean, on5GHz: boolean, on6GHz: boolean) {
    return this.members.find(
      member =>
        member.isAvailableOn24GHz() === on24GHz &&
        member.isAvailableOn5GHz() === on5GHz &&
        member.isAvailableOn6GHz() === on6GHz,
    );
  }

  isAvailableOn24GHz() {
    return this.memberItem.bands.includes(2.4);
  }

  isAvailableOn5GHz() {
    return this.memberItem.bands.includes(5);
  }

  isAvailableOn6GHz() {
    return this.memberItem.bands.includes(6);
  }
}

import { BandEnum } from '@common/devices/band-enum';
import { RadioBandMappingEnum } from '@common/devices/radio-band-mapping-enum';

const TITLES = new Map([
  [BandEnum.BAND_2_4GHZ, 'radio-management.24ghz-radio.title'],
  [BandEnum.BAND_5GHZ, 'radio-management.5ghz-radio.title'],
  [BandEnum.BAND_6GHZ, 'radio-management.6ghz-radio.title'],
]);

export const getRadioTitle = (band: BandEnum) => TITLES.get(band)!;

export const RADIO_BAND_MAPPING_ITEMS = RadioBandMappingEnum.members.map(mapping => ({
  value: mapping,
  label: mapping.getStr(),
}));

import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';
import { ApiTxPowerConfigLevel } from '@common/wire/radios';

import { BandEnum } from './band-enum';

interface RadioTxPowerConfigLevelRecord extends EnumRecord {
  /** In dBm. */
  value: number;
  bands: readonly BandEnum[];
  'label-2ghz': string;
  'label-5ghz': string;
  'label-6ghz': string;
}

const { BAND_2_4GHZ, BAND_5GHZ, BAND_6GHZ } = BandEnum;

/**
 * The transmit power levels that the user can choose with a slider. The slider for a band has one step, numbered from
 * 0, for each level that the band supports. Only some steps have a label.
 */
export class RadioTxPowerConfigLevelEnum extends EnumBase<RadioTxPowerConfigLevelRecord> {
  static readonly members: RadioTxPowerConfigLevelEnum[] = [];
  static readonly TX_POWER_6_DBM = this.addMember(
    step('TX_POWER_6_DBM', ApiTxPowerConfigLevel.Type6Dbm, 6, [BAND_2_4GHZ]),
  );
  static readonly TX_POWER_9_DBM = this.addMember(
    step('TX_POWER_9_DBM', ApiTxPowerConfigLevel.Type9Dbm, 9, [BAND_2_4GHZ]),
  );
  static readonly TX_POWER_12_DBM = this.addMember(
    step('TX_POWER_12_DBM', ApiTxPowerConfigLevel.Type12Dbm, 12, [BAND_2_4GHZ]),
  );
  static readonly TX_POWER_15_DBM = this.addMember(
    step('TX_POWER_15_DBM', ApiTxPowerConfigLevel.Type15Dbm, 15, BandEnum.members),
  );
  static readonly TX_POWER_18_DBM = this.addMember(
    step('TX_POWER_18_DBM', ApiTxPowerConfigLevel.Type18Dbm, 18, BandEnum.members),
  );
  static readonly TX_POWER_21_DBM = this.addMember(
    step('TX_POWER_21_DBM', ApiTxPowerConfigLevel.Type21Dbm, 21, BandEnum.members),
  );
  static readonly TX_POWER_24_DBM = this.addMember(
    step('TX_POWER_24_DBM', ApiTxPowerConfigLevel.Type24Dbm, 24, BandEnum.members),
  );
  static readonly TX_POWER_27_DBM = this.addMember(
    step('TX_POWER_27_DBM', ApiTxPowerConfigLevel.Type27Dbm, 27, BandEnum.members),
  );
  static readonly TX_POWER_30_DBM = this.addMember(
    step('TX_POWER_30_DBM', ApiTxPowerConfigLevel.Type30Dbm, 30, BandEnum.members),
  );
  static readonly TX_POWER_33_DBM = this.addMember(
    step('TX_POWER_33_DBM', ApiTxPowerConfigLevel.Type33Dbm, 33, [BAND_6GHZ]),
  );
  static readonly TX_POWER_REGULATORY_MAX = this.addMember(
    step('TX_POWER_REGULATORY_MAX', ApiTxPowerConfigLevel.RegulatoryMax, Number.MAX_SAFE_INTEGER, BandEnum.members),
  );

  static getSteps2Ghz() {
    return this.getStepsForGivenBand(BAND_2_4GHZ);
  }

  static getSteps5Ghz() {
    return this.getStepsForGivenBand(BAND_5GHZ);
  }

  static getSteps6Ghz() {
    return this.getStepsForGivenBand(BAND_6GHZ);
  }

  static getStepsForGivenBand(band?: BandEnum) {
    return [...this.membersOn(band).keys()];
  }

  static getEnumValueFromStep2Ghz(step: number) {
    return this.getEnumValueFromStepAndBand(step, BAND_2_4GHZ);
  }

  static getEnumValueFromStep5Ghz(step: number) {
    return this.getEnumValueFromStepAndBand(step, BAND_5GHZ);
  }

  static getEnumValueFromStep6Ghz(step: number) {
    return this.getEnumValueFromStepAndBand(step, BAND_6GHZ);
  }

  static getEnumValueFromStepAndBand(step: number, band?: BandEnum): RadioTxPowerConfigLevelEnum | undefined {
    return this.membersOn(band)[step];
  }

  private static membersOn(band?: BandEnum) {
    return this.members.filter(member => member.appliesTo(band));
  }

  appliesTo2Ghz() {
    return this.appliesTo(BAND_2_4GHZ);
  }

  appliesTo5Ghz() {
    return this.appliesTo(BAND_5GHZ);
  }

  appliesTo6Ghz() {
    return this.appliesTo(BAND_6GHZ);
  }

  getLabel2Ghz() {
    return this.memberItem['label-2ghz'];
  }

  getLabel5Ghz() {
    return this.memberItem['label-5ghz'];
  }

  getLabel6Ghz() {
    return this.memberItem['label-6ghz'];
  }

  getStep2Ghz() {
    return this.indexOn(BAND_2_4GHZ);
  }

  getStep5Ghz() {
    return this.indexOn(BAND_5GHZ);
  }

  getStep6Ghz() {
    return this.indexOn(BAND_6GHZ);
  }

  getStepForGivenBand(band = BAND_2_4GHZ) {
    return this.indexOn(band);
  }

  private appliesTo(band?: BandEnum) {
    return !!band && this.memberItem.bands.includes(band);
  }

  private indexOn(band: BandEnum) {
    return RadioTxPowerConfigLevelEnum.membersOn(band).indexOf(this);
  }
}

function step(member: string, apiId: ApiTxPowerConfigLevel, value: number, bands: readonly BandEnum[]) {
  return {
    apiId,
    value,
    bands,
    ...textKeys(`radio-tx-power-config-level-enum.${member}`, 'str', 'label-2ghz', 'label-5ghz', 'label-6ghz'),
  };
}

import { EnumBase } from '@common/core/enum-base';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { ApiCableTestResult } from '@common/wire/ports';

const iconAndColorOf = (health: HealthSeverityEnum) => ({
  icon: health.getIcon(),
  colorClass: health.getColorClass(),
  svgIcon: health.getMemberItem().svgIconMap?.medium,
});

export class CableTestResultEnum extends EnumBase {
  static readonly members: CableTestResultEnum[] = [];
  static readonly GOOD = this.addMember({
    apiId: ApiCableTestResult.Good,
    str: 'cable-test-result-enum.GOOD.str',
    ...iconAndColorOf(HealthSeverityEnum.GOOD),
  });
  static readonly ONLY_TWO_PAIRS = this.addMember({
    apiId: ApiCableTestResult.OnlyTwoPairs,
    str: 'cable-test-result-enum.ONLY_TWO_PAIRS.str',
    ...iconAndColorOf(HealthSeverityEnum.FAIR),
  });
  static readonly NO_CABLE = this.addMember({
    apiId: ApiCableTestResult.NoCable,
    str: 'cable-test-result-enum.NO_CABLE.str',
    ...iconAndColorOf(HealthSeverityEnum.NONE),
  });
  static readonly OPEN_PAIR = this.addMember({
    apiId: ApiCableTestResult.OpenPair,
    str: 'cable-test-result-enum.OPEN_PAIR.str',
    ...iconAndColorOf(HealthSeverityEnum.POOR),
  });
  static readonly ELECTRICAL_SHORT = this.addMember({
    apiId: ApiCableTestResult.ElectricalShort,
    str: 'cable-test-result-enum.ELECTRICAL_SHORT.str',
    ...iconAndColorOf(HealthSeverityEnum.POOR),
  });
  static readonly BAD_CABLE = this.addMember({
    apiId: ApiCableTestResult.Bad,
    str: 'cable-test-result-enum.BAD_CABLE.str',
    ...iconAndColorOf(HealthSeverityEnum.POOR),
  });
  static readonly IMPEDANCE_MISMATCH = this.addMember({
    apiId: ApiCableTestResult.ImpedanceMismatch,
    str: 'cable-test-result-enum.IMPEDANCE_MISMATCH.str',
    ...iconAndColorOf(HealthSeverityEnum.POOR),
  });
  /** The test itself failed. */
  static readonly UNKNOWN = this.addMember({
    apiId: ApiCableTestResult.Unknown,
    str: 'cable-test-result-enum.UNKNOWN.str',
    ...iconAndColorOf(HealthSeverityEnum.NONE),
  });
}

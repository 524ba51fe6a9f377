import { EnumBase } from '@common/core/enum-base';
import { HealthStyles } from '@common/core/svg-icon-name';
import { ApiSignalQuality } from '@common/wire/devices';

export class SignalQualityEnum extends EnumBase {
  static readonly members: SignalQualityEnum[] = [];
  static readonly GOOD = this.addMember({
    apiId: ApiSignalQuality.Good,
    str: 'signal-quality-enum.GOOD.str',
    icon: 'qv-signal-good',
    ...HealthStyles.GOOD,
  });
  static readonly FAIR = this.addMember({
    apiId: ApiSignalQuality.Fair,
    str: 'signal-quality-enum.FAIR.str',
    icon: 'qv-signal-fair',
    ...HealthStyles.FAIR,
  });
  static readonly POOR = this.addMember({
    apiId: ApiSignalQuality.Poor,
    str: 'signal-quality-enum.POOR.str',
    icon: 'qv-signal-poor',
    ...HealthStyles.POOR,
  });
}

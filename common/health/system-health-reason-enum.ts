import { EnumBase } from '@common/core/enum-base';
import { ApiSystemHealthReason } from '@common/wire/health';

export class SystemHealthReasonEnum extends EnumBase {
  static readonly members: SystemHealthReasonEnum[] = [];
  static readonly NO_PROBLEM_FOUND = this.addMember({
    apiId: ApiSystemHealthReason.NoProblemFound,
    str: 'system-health-reason-enum.NO_PROBLEM_FOUND.str',
  });
  static readonly NO_PROBLEM_FOUND_UPDATING = this.addMember({
    id: 'noProblemFound-updating',
    str: 'system-health-reason-enum.NO_PROBLEM_FOUND_UPDATING.str',
  });
  static readonly INFO_ALERT_REPORTED = this.addMember({
    apiId: ApiSystemHealthReason.InfoAlertReported,
    str: 'system-health-reason-enum.INFO_ALERT_REPORTED.str',
  });
  static readonly MINOR_ALERT_REPORTED = this.addMember({
    apiId: ApiSystemHealthReason.MinorAlertReported,
    str: 'system-health-reason-enum.MINOR_ALERT_REPORTED.str',
  });
  static readonly MAJOR_ALERT_REPORTED = this.addMember({
    apiId: ApiSystemHealthReason.MajorAlertReported,
    str: 'system-health-reason-enum.MAJOR_ALERT_REPORTED.str',
  });

  static override fromApiId(apiId: string | undefined, fallback?: SystemHealthReasonEnum) {
    return (apiId && this.findByApiId(apiId)) || fallback;
  }
}

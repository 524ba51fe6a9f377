import { ScheduleFormatter } from '@common/schedules/schedule-formatter';
import { TranslateService } from '@ngx-translate/core';

import type { Policy } from './policy';

export class PolicyDisplayText {
  /** One without a name is called by its type. */
  static getName(policy: Policy, translateService: TranslateService): string {
    return policy.getName() || translateService.instant(policy.placeholderName);
  }

  /** Such as "Active until tomorrow at 9:00 AM"; of a policy that doesn't work, why. */
  static getScheduleStateDescription(policy: Policy, translateService: TranslateService): string {
    const schedule = policy.schedule?.getActiveSchedule();
    if (policy.isEnabled && policy.status.getScheduleState() && schedule)
      return new ScheduleFormatter(translateService, schedule).getScheduleStateDescription();
    return translateService.instant(policy.status.getStr());
  }
}

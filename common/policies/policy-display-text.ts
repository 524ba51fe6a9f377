import { ScheduleFormatter } from '@common/schedules/schedule-formatter';
import { TranslateService } from '@ngx-translate/core';

import type { Policy } from './policy';

export class PolicyDisplayText {
  /** Returns the name of the policy, or its type if it has no name. */
  static getName(policy: Policy, translateService: TranslateService): string {
    return policy.getName() || translateService.instant(policy.placeholderName);
  }

  /** Returns a text such as "Active until tomorrow at 9:00 AM", or the status if no schedule applies. */
  static getScheduleStateDescription(policy: Policy, translateService: TranslateService): string {
    const schedule = policy.schedule?.getActiveSchedule();
    if (policy.isEnabled && policy.status.getScheduleState() && schedule)
      return new ScheduleFormatter(translateService, schedule).getScheduleStateDescription();
    return translateService.instant(policy.status.getStr());
  }
}

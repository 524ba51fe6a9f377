import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { ApiTimeRangePeriod } from '@common/wire/policies';

import { ScheduleTypeEnum } from './schedule-type-enum';

interface ScheduleOperatingHoursRecord extends EnumRecord {
  supportedScheduleTypes: readonly ScheduleTypeEnum[];
}

export class ScheduleOperatingHoursEnum extends EnumBase<ScheduleOperatingHoursRecord> {
  static readonly members: ScheduleOperatingHoursEnum[] = [];

  static readonly INACTIVE_ALL_DAY = this.addRanked({
    apiId: ApiTimeRangePeriod.InactiveAllDay,
    str: 'schedule-operating-hours-enum.INACTIVE_ALL_DAY.str',
    supportedScheduleTypes: [ScheduleTypeEnum.WEEK],
  });

  static readonly ACTIVE_ALL_DAY = this.addRanked({
    apiId: ApiTimeRangePeriod.ActiveAllDay,
    str: 'schedule-operating-hours-enum.ACTIVE_ALL_DAY.str',
    supportedScheduleTypes: [ScheduleTypeEnum.SIMPLE, ScheduleTypeEnum.WEEK],
  });

  static readonly ACTIVE_BETWEEN_HOURS = this.addRanked({
    apiId: ApiTimeRangePeriod.ActiveBetweenStartTimeAndEndTime,
    str: 'schedule-operating-hours-enum.ACTIVE_BETWEEN_HOURS.str',
    supportedScheduleTypes: [ScheduleTypeEnum.SIMPLE, ScheduleTypeEnum.WEEK],
  });

  static readonly fallback = this.ACTIVE_ALL_DAY;

  static getSupportedScheduleOperatingHoursEnums(type: ScheduleTypeEnum) {
    return this.members
      .filter(member => member.memberItem.supportedScheduleTypes.includes(type))
      .sort((a, b) => a.compareTo(b));
  }
}

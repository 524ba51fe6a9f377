import { EnumBase } from '@common/core/enum-base';
import { ApiScheduleKind } from '@common/wire/policies';

/**
 * The types of schedules. `SIMPLE` has the same hours on all selected days, `WEEK` has separate hours for each weekday.
 */
export class ScheduleTypeEnum extends EnumBase {
  static readonly members: ScheduleTypeEnum[] = [];
  static readonly NONE = this.addMember({ apiId: ApiScheduleKind.None });
  static readonly SIMPLE = this.addMember({
    apiId: ApiScheduleKind.Simple,
    label: 'schedule-selector-component.label-fixed',
  });
  static readonly WEEK = this.addMember({
    apiId: ApiScheduleKind.Week,
    label: 'schedule-selector-component.label-variable',
  });

  static readonly fallback = this.NONE;
}

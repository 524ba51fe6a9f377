import { EnumBase, textKeys } from '@common/core/enum-base';

export class ScheduleStateEnum extends EnumBase {
  static readonly members: ScheduleStateEnum[] = [];
  static readonly ACTIVE = this.addMember({
    id: 'active',
    icon: 'qv-schedule-play',
    ...textKeys('schedule-state-enum.ACTIVE', 'str', 'longName'),
  });
  static readonly INACTIVE = this.addMember({
    id: 'inactive',
    icon: 'qv-schedule-pause',
    ...textKeys('schedule-state-enum.INACTIVE', 'str', 'longName'),
  });
}

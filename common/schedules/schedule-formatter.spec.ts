import { AppLocale } from '@common/core/app-locale';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { moment } from '@common/core/dates';
import { DayEnum } from '@common/core/day-enum';
import { TranslateService } from '@ngx-translate/core';

import { ActiveHours, ActiveSimpleSchedule } from './active-schedule';
import { ScheduleFormatter } from './schedule-formatter';
import { ScheduleOperatingHoursEnum as Hours } from './schedule-operating-hours-enum';
import { ScheduleStateEnum } from './schedule-state-enum';
import { WeeklyScheduleFormatter } from './weekly-schedule-formatter';

const translate = {
  instant: (key: string, values?: object) => [key.split('.').at(-1), ...Object.values(values ?? {})].join('|'),
} as TranslateService;

function hours(
  start?: string,
  end?: string,
  carry?: string,
  operatingHoursEnum = Hours.ACTIVE_BETWEEN_HOURS,
): ActiveHours {
  const [startTime, endTime, carryEndTime] = [start, end, carry].map(time =>
    DateTimeFormatter.parseDateTimeString(time),
  );
  const scheduleEndsNextDay = !!startTime && !!endTime && endTime <= startTime;
  return {
    operatingHoursEnum,
    startTime,
    endTime,
    carryEndTime,
    scheduleEndsNextDay,
    isActiveAllDay: () => operatingHoursEnum === Hours.ACTIVE_ALL_DAY,
  };
}

function simpleSchedule(activeTimeRange: ActiveHours, more: Partial<ActiveSimpleSchedule> = {}): ActiveSimpleSchedule {
  return {
    activeTimeRange,
    scheduleState: ScheduleStateEnum.ACTIVE,
    getScheduledDays: () => [DayEnum.MONDAY, DayEnum.TUESDAY],
    ...more,
  };
}

describe('schedule formatters', () => {
  beforeEach(() => AppLocale.setLocale('en-gb'));
  afterEach(() => AppLocale.setLocale('en-us'));

  it.each([
    [hours('09:00', '17:00'), '09:00 - 17:00'],
    [hours('09:00', '17:00', '02:00'), '00:00 - 02:00, 09:00 - 17:00'],
    [hours('09:00', '17:00', '10:00'), '00:00 - 17:00'],
    [hours('08:00', '09:00', '10:00'), '00:00 - 10:00'],
    [hours('22:00', '02:00'), '22:00 - 23:59'],
    [hours('17:00', '23:00', '00:00'), '17:00 - 23:00'],
    [hours(undefined, undefined, '03:00', Hours.INACTIVE_ALL_DAY), '00:00 - 03:00'],
    [hours(undefined, undefined, undefined, Hours.INACTIVE_ALL_DAY), '-'],
    [hours(undefined, undefined, '03:00', Hours.ACTIVE_ALL_DAY), 'text-all-day'],
  ])('format the hours of one day (%#)', (range, text) => {
    expect(WeeklyScheduleFormatter.getFormattedTimeRange(translate, range).replaceAll('\u00a0', ' ')).toBe(text);
  });

  it('format the hours of simple and weekly schedules', () => {
    const textOf = (schedule: ConstructorParameters<typeof ScheduleFormatter>[1]) =>
      new ScheduleFormatter(translate, schedule).getScheduleActiveHours();
    expect(textOf(simpleSchedule(hours('22:00', '02:00')))).toBe('label-active-hours-next-day|22:00|02:00');
    expect(textOf(simpleSchedule(hours(undefined, undefined, undefined, Hours.ACTIVE_ALL_DAY)))).toBe(
      'label-active-all-day',
    );
    const week = { scheduleState: ScheduleStateEnum.ACTIVE, getScheduledDays: () => [DayEnum.MONDAY] };
    expect([textOf(week), textOf({ ...week, getScheduledDays: () => [] })]).toEqual(['label-variable', '-']);
  });

  it('describe the state and its next change, if known', () => {
    const nextStateChangeDateTime = moment().add(1, 'day').hour(9).minute(0);
    const formatter = new ScheduleFormatter(translate, simpleSchedule(hours(), { nextStateChangeDateTime }));
    expect(formatter.getScheduleStateDescription()).toBe('label-status-description|str|Tomorrow at 09:00');
    expect(new ScheduleFormatter(translate, simpleSchedule(hours())).getScheduleStateDescription()).toBe('str');
    expect(formatter.getScheduledDaysStr()).toBe('Mon Tue');
  });
});

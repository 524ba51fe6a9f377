import { ApiDay, ApiScheduleKind } from '@common/wire/policies';
import type { WeeklySchedule } from './networks';

const DAYS = Object.values(ApiDay);
const MINUTES_A_DAY = 1440;
const MINUTES_A_WEEK = 7 * MINUTES_A_DAY;

const clocks = new Map<string, Intl.DateTimeFormat>();

/** Returns the local time of the site, in minutes since Monday 00:00. */
export function minuteOfWeek(time: number, timezone: string): number {
  let clock = clocks.get(timezone);
  if (!clock)
    clocks.set(
      timezone,
      (clock = new Intl.DateTimeFormat('en-GB', {
        timeZone: timezone,
        weekday: 'long',
        hour: '2-digit',
        minute: '2-digit',
        hourCycle: 'h23',
      })),
    );
  const part = Object.fromEntries(clock.formatToParts(time * 1000).map(({ type, value }) => [type, value]));
  return (
    DAYS.indexOf(part['weekday'].toLowerCase() as ApiDay) * MINUTES_A_DAY +
    Number(part['hour']) * 60 +
    Number(part['minute'])
  );
}

const minutes = (time = '00:00') => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));

/** Returns the active time spans in minutes since Monday 00:00. They can end on the next day. */
function spansOf({ activeSchedule, schedule, weekSchedule }: WeeklySchedule): [number, number][] {
  return DAYS.flatMap((day, index): [number, number][] => {
    const isSimple = activeSchedule === ApiScheduleKind.Simple;
    const { enabled, startTime, endTime } = isSimple
      ? schedule.activeTimeRange
      : weekSchedule.schedulePerWeekdayMap[day];
    if (isSimple ? !schedule.activeDays.includes(day) : !enabled) return [];
    const midnight = index * MINUTES_A_DAY;
    if (isSimple ? !enabled : weekSchedule.schedulePerWeekdayMap[day].activeAllDay)
      return [[midnight, midnight + MINUTES_A_DAY]];
    const [start, end] = [minutes(startTime), minutes(endTime)];
    return [[midnight + start, midnight + end + (end > start ? 0 : MINUTES_A_DAY)]];
  });
}

const isWithin = (spans: [number, number][], minute: number) =>
  spans.some(
    ([start, end]) =>
      (minute >= start && minute < end) || (minute + MINUTES_A_WEEK >= start && minute + MINUTES_A_WEEK < end),
  );

export function isScheduleOn(schedule: WeeklySchedule, time: number, timezone: string): boolean {
  return schedule.activeSchedule === ApiScheduleKind.None || isWithin(spansOf(schedule), minuteOfWeek(time, timezone));
}

/** Returns whether the schedule is active now, and when that changes next. */
export function scheduleState(schedule: WeeklySchedule, time: number, timezone: string): object | undefined {
  if (schedule.activeSchedule === ApiScheduleKind.None) return undefined;
  const spans = spansOf(schedule);
  const now = minuteOfWeek(time, timezone);
  const active = isWithin(spans, now);
  const minutesUntilChange = spans
    .flat()
    .map(edge => ((edge - now - 1 + 2 * MINUTES_A_WEEK) % MINUTES_A_WEEK) + 1)
    .sort((a, b) => a - b)
    .find(minute => isWithin(spans, (now + minute) % MINUTES_A_WEEK) !== active);
  if (minutesUntilChange === undefined) return { active };
  const next = (now + minutesUntilChange) % MINUTES_A_WEEK;
  const text = (value: number) => String(Math.floor(value)).padStart(2, '0');
  return {
    active,
    nextStateChangeDay: DAYS[Math.floor(next / MINUTES_A_DAY)],
    nextStateChangeTime: `${text((next % MINUTES_A_DAY) / 60)}:${text(next % 60)}`,
    nextStateChangeDateTime: new Date((Math.floor(time / 60) + minutesUntilChange) * 60_000).toISOString(),
  };
}

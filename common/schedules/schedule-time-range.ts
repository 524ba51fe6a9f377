import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { ApiTimeRangePeriod } from '@common/wire/policies';

import type { ActiveHours } from './active-schedule';
import { ScheduleOperatingHoursEnum } from './schedule-operating-hours-enum';

/**
 * The hours of one day in the API. Contains `timeRangePeriod`, or in the legacy format the flags `enabled` and
 * `activeAllDay`.
 */
export interface TimeRangeReply {
  timeRangePeriod?: string;
  enabled?: boolean;
  activeAllDay?: boolean;
  startTime?: string;
  endTime?: string;
}

/**
 * A time of day. `text` is the value in the API. `date` is only created when a screen needs it, because a site has many
 * schedules, and few of them are displayed.
 */
interface TimeOfDay {
  text: string;
  date?: Date;
}

/**
 * The hours in which a schedule is active on one day. If the end isn't later than the start, the hours end on the next
 * day.
 */
export class ScheduleTimeRange implements ActiveHours {
  enabled: boolean;
  activeAllDay: boolean;
  /** The time at which the hours of the previous day end, if they continue after midnight. */
  carryEndTime?: Date;
  private operatingHours: ScheduleOperatingHoursEnum;
  private start: TimeOfDay;
  private end: TimeOfDay;

  constructor(
    reply?: TimeRangeReply | null,
    readonly useLegacyTimeRange = false,
  ) {
    this.enabled = !!reply?.enabled;
    this.activeAllDay = reply ? !!reply.activeAllDay : true;
    this.operatingHours = ScheduleOperatingHoursEnum.read(reply?.timeRangePeriod);
    this.start = { text: reply?.startTime || (useLegacyTimeRange ? '09:00' : '') };
    this.end = { text: reply?.endTime || (useLegacyTimeRange ? '17:00' : '') };
  }

  static get DAY_START_TIME() {
    return parse('00:00');
  }

  static get DAY_END_TIME() {
    return parse('23:59');
  }

  static get START_TIME() {
    return parse('09:00');
  }

  static get END_TIME() {
    return parse('17:00');
  }

  get operatingHoursEnum() {
    if (!this.useLegacyTimeRange) return this.operatingHours;
    if (!this.enabled) return ScheduleOperatingHoursEnum.INACTIVE_ALL_DAY;
    return this.activeAllDay
      ? ScheduleOperatingHoursEnum.ACTIVE_ALL_DAY
      : ScheduleOperatingHoursEnum.ACTIVE_BETWEEN_HOURS;
  }

  set operatingHoursEnum(hours) {
    this.operatingHours = hours;
    this.enabled = hours !== ScheduleOperatingHoursEnum.INACTIVE_ALL_DAY;
    if (this.enabled) this.activeAllDay = hours.shown === ScheduleOperatingHoursEnum.ACTIVE_ALL_DAY;
  }

  get startTime() {
    return (this.start.date ??= parse(this.start.text));
  }

  set startTime(date) {
    this.start = { date, text: DateTimeFormatter.getTimeDateIn24HourFormat(date) };
  }

  get endTime() {
    return (this.end.date ??= parse(this.end.text));
  }

  set endTime(date) {
    this.end = { date, text: DateTimeFormatter.getTimeDateIn24HourFormat(date) };
  }

  get scheduleEndsNextDay() {
    if ([this.start, this.end].every(({ text }) => COMPARABLE_TIME.test(text))) return this.end.text <= this.start.text;
    return !!this.startTime && !!this.endTime && this.endTime <= this.startTime;
  }

  isActiveAllDay() {
    return this.useLegacyTimeRange
      ? this.activeAllDay
      : this.operatingHours.shown === ScheduleOperatingHoursEnum.ACTIVE_ALL_DAY;
  }

  isEnabled() {
    return this.operatingHoursEnum !== ScheduleOperatingHoursEnum.INACTIVE_ALL_DAY;
  }

  canCarryOver() {
    return this.operatingHoursEnum === ScheduleOperatingHoursEnum.ACTIVE_BETWEEN_HOURS && this.scheduleEndsNextDay;
  }

  prepareData(): TimeRangeReply {
    const [startTime, endTime] = [this.start.text, this.end.text];
    if (this.useLegacyTimeRange) return { enabled: this.enabled, activeAllDay: this.activeAllDay, startTime, endTime };
    const timeRangePeriod = this.operatingHours.getApiId() as string;
    const isWholeDay =
      timeRangePeriod === ApiTimeRangePeriod.ActiveAllDay || timeRangePeriod === ApiTimeRangePeriod.InactiveAllDay;
    return { timeRangePeriod, ...(!isWholeDay && { ...(startTime && { startTime }), ...(endTime && { endTime }) }) };
  }
}

/** Times in this format can be compared as texts, which is faster than creating dates. */
const COMPARABLE_TIME = /^([01]\d|2[0-3]):[0-5]\d$/;

const parse = (text: string) => DateTimeFormatter.parseDateTimeString(text);

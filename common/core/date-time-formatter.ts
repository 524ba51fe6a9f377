import type { Moment } from 'moment';

import { DateTime } from './date-time';
import { moment } from './dates';
import { PluralService, selectPlural } from './plural.service';

export class DateTimeFormatter {
  /** Parses a time such as "15:00" in the time zone of the selected site (`defaultTimeZone`). */
  static parseDateTimeString(time?: string, date = '1970/01/01'): Date | undefined {
    const instant = time && date ? new Date(`${date} ${time} UTC`) : undefined;
    return instant && !isNaN(instant.getTime()) ? moment(instant.toISOString().slice(0, 19)).toDate() : undefined;
  }

  static getFormattedTimeFromDate(date?: Date | null, withZone = false) {
    return date ? this.getFormattedTime(moment(date), withZone) : '';
  }

  /**
   * Formats a time of day, such as the start of a schedule. The date of `time` is 1970-01-01. `withZone` adds the
   * current abbreviation of the time zone, such as CEST in summer.
   */
  static getTimeOfDay(time?: Date | null, withZone = false) {
    const text = this.getFormattedTimeFromDate(time);
    return text && withZone ? moment().format(`[${text}] ${DateTime.getZoneDisplayFormat()}`) : text;
  }

  static getFormattedTime(time?: Moment | null, withZone = false) {
    return time ? time.format(withZone ? `LT ${DateTime.getZoneDisplayFormat()}` : 'LT') : '';
  }

  /** Returns a text such as "9:00 AM - 5:00 PM", with non-breaking spaces. */
  static getTimeRange(start?: Date | null, end?: Date | null) {
    return `${this.getFormattedTimeFromDate(start)} - ${this.getFormattedTimeFromDate(end)}`.replaceAll(' ', '\u00a0');
  }

  /** Returns a time such as "15:00", the format of schedules in the API. */
  static getTimeDateIn24HourFormat(date?: Date | null) {
    return date ? moment(date).format('HH:mm') : '';
  }

  static getLocalDateTimeFormat(date?: Date | null) {
    return date ? moment(date).format('YYYY-MM-DDTHH:mm:ss') : '';
  }

  static getTimeRangeWithTimezone(start: Date, end: Date | string) {
    return `${this.getFormattedTimeFromDate(start)} - ${typeof end === 'string' ? end : this.getFormattedTimeFromDate(end, true)}`;
  }

  static getCurrentLocalDateTime(site?: { timezoneIana?: string } | null) {
    if (!site) return '';
    const now = site.timezoneIana ? moment().tz(site.timezoneIana) : moment();
    return now.format(`LLL ${DateTime.getZoneDisplayFormat()}`);
  }

  /** Returns the largest non-zero parts of a duration, such as "2 days 3 hours 5 minutes". */
  static getHumanReadableDuration(seconds: number, pluralService: PluralService, maxParts = Infinity) {
    // At least one second: the duration of an alert that was cleared at once would be empty otherwise.
    const duration = moment.duration(Math.max(1, Math.abs(seconds)), 'seconds');
    const parts = {
      months: duration.years() * 12 + duration.months(),
      days: duration.days(),
      hours: duration.hours(),
      minutes: duration.minutes(),
      seconds: duration.seconds(),
    };
    const format = ([unit, count]: [string, number]) => {
      const forms = pluralService.createPluralMapping(`global-formatting.duration.${unit}`, { duration: count });
      return selectPlural(forms, count);
    };
    return Object.entries(parts)
      .filter(([, count]) => count)
      .slice(0, maxParts)
      .map(format)
      .join(' ');
  }
}

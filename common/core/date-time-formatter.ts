import type { Moment } from 'moment';

import { DateTime } from './date-time';
import { moment } from './dates';
import { PluralService, selectPlural } from './plural.service';

export class DateTimeFormatter {
  /** The wall-clock time, in the zone in which times are shown. */
  static parseDateTimeString(time?: string, date = '1970/01/01'): Date | undefined {
    const instant = time && date ? new Date(`${date} ${time} UTC`) : undefined;
    return instant && !isNaN(instant.getTime()) ? moment(instant.toISOString().slice(0, 19)).toDate() : undefined;
  }

  static getFormattedTimeFromDate(date?: Date | null, withZone = false) {
    return date ? this.getFormattedTime(moment(date), withZone) : '';
  }

  /** Of a time that lies on the first day of 1970. The zone is that of today, which may have summer time. */
  static getTimeOfDay(time?: Date | null, withZone = false) {
    const text = this.getFormattedTimeFromDate(time);
    return text && withZone ? moment().format(`[${text}] ${DateTime.getZoneDisplayFormat()}`) : text;
  }

  static getFormattedTime(time?: Moment | null, withZone = false) {
    return time ? time.format(withZone ? `LT ${DateTime.getZoneDisplayFormat()}` : 'LT') : '';
  }

  /** Such as "9:00 AM - 5:00 PM". It breaks over no line. */
  static getTimeRange(start?: Date | null, end?: Date | null) {
    return `${this.getFormattedTimeFromDate(start)} - ${this.getFormattedTimeFromDate(end)}`.replaceAll(' ', '\u00a0');
  }

  /** The form in which times of a schedule travel. */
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

  /** The largest parts of a duration that are not zero, such as "2 days 3 hours 5 minutes". */
  static getHumanReadableDuration(seconds: number, pluralService: PluralService, maxParts = Infinity) {
    // A second is the least that is told: an alert that came and went reads better so than as nothing.
    const duration = moment.duration(Math.max(1, Math.abs(seconds)), 'seconds');
    const parts = {
      months: duration.years() * 12 + duration.months(),
      days: duration.days(),
      hours: duration.hours(),
      minutes: duration.minutes(),
      seconds: duration.seconds(),
    };
    return Object.entries(parts)
      .filter(([, count]) => count)
      .slice(0, maxParts)
      .map(([unit, count]) =>
        selectPlural(
          pluralService.createPluralMapping(`global-formatting.duration.${unit}`, { duration: count }),
          count,
        ),
      )
      .join(' ');
  }
}

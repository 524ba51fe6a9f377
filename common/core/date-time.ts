import { AppLocale } from './app-locale';
import { moment } from './dates';

const CALENDAR = ['lastDay', 'sameDay', 'nextDay', 'lastWeek', 'nextWeek'] as const;

/** An instant, shown in the time zone of the selected site. */
export class DateTime {
  private readonly timeInSecondsSinceEpoch: number;

  constructor(timeInSecondsSinceEpoch?: number | null) {
    this.timeInSecondsSinceEpoch = Math.max(0, Number(timeInSecondsSinceEpoch) || 0);
  }

  static nowUtc() {
    return new DateTime(Math.floor(Date.now() / 1000));
  }

  /** The pattern that shows the zone: its letters, or the offset of one that has none. */
  static getZoneDisplayFormat() {
    const abbreviation = moment().zoneAbbr();
    if (!abbreviation) return '';
    return /^[+-]/.test(abbreviation) ? '([GMT]Z)' : '(z)';
  }

  static newestToOldestComparator(this: void, a?: DateTime, b?: DateTime) {
    if (!a || !b) return Number(!a) - Number(!b);
    return b.compareTo(a);
  }

  getEpochTime() {
    return this.timeInSecondsSinceEpoch;
  }

  getEpochTimeMs() {
    return this.timeInSecondsSinceEpoch * 1000;
  }

  getFormattedDateTimeStr(withSeconds = false) {
    const seconds = withSeconds ? ':ss' : '';
    const pattern = AppLocale.isLocale12HourFormat() ? `MM/DD/YYYY, h:mm${seconds} A` : `YYYY-MM-DD, HH:mm${seconds}`;
    return moment(this.getEpochTimeMs()).format(`${pattern} ${DateTime.getZoneDisplayFormat()}`);
  }

  /** "Yesterday at 2:30 PM (CEST)" near today, else the date. */
  getFormattedStrEx() {
    const date = moment(this.getEpochTimeMs());
    const zone = DateTime.getZoneDisplayFormat();
    const patterns = CALENDAR.map(name => [name, `${date.localeData().calendar(name, date, moment())} ${zone}`]);
    return date.calendar({ ...Object.fromEntries(patterns), sameElse: `lll ${zone}` });
  }

  compareTo(other?: DateTime) {
    return other ? Math.sign(this.timeInSecondsSinceEpoch - other.timeInSecondsSinceEpoch) : -1;
  }
}

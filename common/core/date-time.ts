import { AppLocale } from './app-locale';
import { moment } from './dates';
import { ServerClock } from './server-clock';

/** Some days before the last date that there is, for the zones. */
const END_OF_TIME = 8.6e12;
const CALENDAR = ['lastDay', 'sameDay', 'nextDay', 'lastWeek', 'nextWeek'] as const;

/** An instant, shown in the time zone of the selected site. */
export class DateTime {
  private readonly timeInSecondsSinceEpoch: number;

  constructor(timeInSecondsSinceEpoch?: number | null) {
    this.timeInSecondsSinceEpoch = Math.min(Math.max(0, Number(timeInSecondsSinceEpoch) || 0), END_OF_TIME);
  }

  static nowUtc() {
    return new DateTime(Math.floor(ServerClock.now() / 1000));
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

  /** "Yesterday at 2:30 PM (CEST)" near today, else the date. What has happened is never later than now, even if the clock is behind. */
  getFormattedStrEx() {
    return this.getCalendarStr(
      `lll ${DateTime.getZoneDisplayFormat()}`,
      Math.max(ServerClock.now(), this.getEpochTimeMs()),
    );
  }

  /** "tomorrow at 3:00 AM (CEST)", "Sunday at 3:00 AM (CEST)", else "March 1, 2026 at 3:00 AM" with the word given for "at". */
  getFormattedStrWithinText(at: string) {
    // names of days and months keep their capital
    return this.getCalendarStr(`LL [${at}] LT`, ServerClock.now(), phrase =>
      phrase.replace(/^\[./, start => start.toLocaleLowerCase()),
    );
  }

  compareTo(other?: DateTime) {
    return other ? Math.sign(this.timeInSecondsSinceEpoch - other.timeInSecondsSinceEpoch) : -1;
  }

  private getCalendarStr(sameElse: string, now: number, adapt = (phrase: string) => phrase) {
    const date = moment(this.getEpochTimeMs());
    const zone = DateTime.getZoneDisplayFormat();
    const patterns = CALENDAR.map(name => [
      name,
      `${adapt(date.localeData().calendar(name, date, moment(now)))} ${zone}`,
    ]);
    return date.calendar(moment(now), { ...Object.fromEntries(patterns), sameElse });
  }
}

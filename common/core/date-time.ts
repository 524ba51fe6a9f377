import { AppLocale } from './app-locale';
import { moment } from './dates';
import { ServerClock } from './server-clock';

/**
 * The latest supported time, in seconds. Slightly below the maximum date of JavaScript, because time zone offsets are
 * added to it.
 */
const MAX_SECONDS = 8.6e12;
const CALENDAR_PHRASES = ['lastDay', 'sameDay', 'nextDay', 'lastWeek', 'nextWeek'] as const;

/** A point in time, displayed in the time zone of the selected site. */
export class DateTime {
  private readonly timeInSecondsSinceEpoch: number;

  constructor(timeInSecondsSinceEpoch?: number | null) {
    this.timeInSecondsSinceEpoch = Math.min(Math.max(0, Number(timeInSecondsSinceEpoch) || 0), MAX_SECONDS);
  }

  static nowUtc() {
    return new DateTime(Math.floor(ServerClock.now() / 1000));
  }

  /** The Moment.js format of the time zone: its abbreviation, or the GMT offset if it has none. */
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

  /**
   * For past events: "Yesterday at 2:30 PM (CEST)", or the date if the event was a week ago or earlier. If the phone's
   * clock is slow, a new event can seem to be in the future: it is then shown as "Today", never as "Tomorrow".
   */
  getFormattedStrEx() {
    return this.getCalendarStr(
      `lll ${DateTime.getZoneDisplayFormat()}`,
      Math.max(ServerClock.now(), this.getEpochTimeMs()),
    );
  }

  /**
   * For use within a sentence: "tomorrow at 3:00 AM (CEST)", "Sunday at 3:00 AM (CEST)", or for other dates "March 1,
   * 2026 at 3:00 AM", where `at` is the translated word for "at".
   */
  getFormattedStrWithinText(at: string) {
    // the formats of Moment.js contain fixed words in square brackets, such as "[Tomorrow at] LT": only these words
    // become lower case, not the names of days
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
    const patterns = CALENDAR_PHRASES.map(name => [
      name,
      `${adapt(date.localeData().calendar(name, date, moment(now)))} ${zone}`,
    ]);
    return date.calendar(moment(now), { ...Object.fromEntries(patterns), sameElse });
  }
}

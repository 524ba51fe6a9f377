import { BehaviorSubject, distinctUntilChanged, Observable } from 'rxjs';

import { PreferredLanguageEnum } from './preferred-language-enum';

/** Locales with a 12-hour clock in Moment.js. English regions that Moment.js doesn't know use the American format. */
const HOUR_12_LOCALES = /^(en(?!-(gb|ie|il|sg)$)|ko|es-(do|us)$)/;

/**
 * The language and region of the application. Doesn't import Moment.js, which is large: the first screen needs this
 * class, and must appear quickly. `dates.ts` passes the locale on to Moment.js.
 */
export class AppLocale {
  static readonly DATE_TIME_AT_MIDDLE = 'at';

  private static readonly locale = new BehaviorSubject(this.getLocale(this.getBrowserLocale()));
  /** Cached, because creating an `Intl.NumberFormat` takes longer than formatting all numbers of a screen. */
  private static numberFormat?: Intl.NumberFormat;

  static getLocaleName(): string {
    return this.locale.value;
  }

  static getLocaleObservable(): Observable<string> {
    return this.locale.pipe(distinctUntilChanged());
  }

  static setLocale(tag: string) {
    this.numberFormat = undefined;
    this.locale.next(this.getLocale(tag));
  }

  /** Returns the locale name of a language tag, such as 'fr-ca', or 'en-us' if the language isn't supported. */
  static getLocale(tag: string): string {
    const name = tag.toLowerCase();
    const parts = name.split('-');
    if (!PreferredLanguageEnum.fromId(parts[0])) return 'en-us';
    return parts.length > 2 ? `${parts[0]}-${parts.at(-1)}` : name;
  }

  static getPreferredLanguage(name = this.getLocaleName()): PreferredLanguageEnum {
    return (
      PreferredLanguageEnum.fromId(name) ?? PreferredLanguageEnum.fromId(name.slice(0, 2)) ?? PreferredLanguageEnum.EN
    );
  }

  static isLocale12HourFormat(): boolean {
    return HOUR_12_LOCALES.test(this.getLocaleName());
  }

  /**
   * Returns the hour cycle for Ionic's time pickers, which would otherwise use the browser's default for the locale.
   */
  static getHourCycle() {
    return this.isLocale12HourFormat() ? 'h12' : 'h23';
  }

  /** Returns a Moment.js format. Its output contains the placeholder `{{at}}` for the word between date and time. */
  static getLocaleLongDateTimeFormat(): string {
    return `LL [{{${this.DATE_TIME_AT_MIDDLE}}}] LT`;
  }

  /** Formats a number with the digit grouping and decimal separator of the current locale. */
  static formatNumber(value: number): string {
    return (this.numberFormat ??= new Intl.NumberFormat(this.getLocaleName())).format(value);
  }

  /**
   * Puts a text in brackets: "Office (Guest)", "(Conductor) Switch A". Chinese uses full-width brackets without spaces.
   */
  static inBrackets(text: string, { before = '', after = '' }): string {
    if (this.getLocaleName().startsWith('z')) return `${before}（${text}）${after}`;
    return [before, `(${text})`, after].filter(Boolean).join(' ');
  }

  static getIanaTimezone(): string {
    return Intl.DateTimeFormat().resolvedOptions().timeZone;
  }

  static getBrowserLocale(): string {
    return navigator.language.toLowerCase();
  }
}

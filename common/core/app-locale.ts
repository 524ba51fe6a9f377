import { BehaviorSubject, distinctUntilChanged, Observable } from 'rxjs';

import { PreferredLanguageEnum } from './preferred-language-enum';

/** Regions where the date library writes the short time with AM and PM; an English region that it doesn't know reads as American. */
const HOUR_12_LOCALES = /^(en(?!-(gb|ie|il|sg)$)|ko|es-(do|us)$)/;

/**
 * The language and region in which the application speaks. It is needed before the first screen and therefore
 * free of the date library, which follows it from `dates.ts`.
 */
export class AppLocale {
  static readonly DATE_TIME_AT_MIDDLE = 'at';

  private static readonly locale = new BehaviorSubject(this.getLocale(this.getBrowserLocale()));
  /** Kept, as making one takes longer than all the figures of a screen. */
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

  /** The locale name of a language tag: language and region, or American English for a language that we don't speak. */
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

  /** For the wheels of the control kit, which would go by what the browser thinks of the locale. */
  static getHourCycle() {
    return this.isLocale12HourFormat() ? 'h12' : 'h23';
  }

  /** A pattern of the date library; the formatted text holds `{{at}}` where the language wants its word between date and time. */
  static getLocaleLongDateTimeFormat(): string {
    return `LL [{{${this.DATE_TIME_AT_MIDDLE}}}] LT`;
  }

  /** The number with the digit grouping and decimal separator of the current locale. */
  static formatNumber(value: number): string {
    return (this.numberFormat ??= new Intl.NumberFormat(this.getLocaleName())).format(value);
  }

  /** "Office (Guest)", "(Conductor) Switch A". Chinese has brackets as wide as its letters, which keep their distance by themselves. */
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

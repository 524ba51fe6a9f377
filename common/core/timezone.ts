import { AppLocale } from './app-locale';

export interface TimezoneDescription {
  offset: number;
  label: string;
}

export class Timezone {
  /** Time zones by IANA name. `TranslationService` replaces them with those of the current language. */
  static timezones: Record<string, TimezoneDescription> = {};

  readonly timezoneIana: string;

  constructor(body?: { timezoneIana?: string } | null) {
    this.timezoneIana = body?.timezoneIana || AppLocale.getIanaTimezone();
  }

  static getTimezones() {
    return this.timezones;
  }

  static getSortedTimezoneKeys(): string[] {
    return Object.entries(this.timezones)
      .sort(([, a], [, b]) => a.offset - b.offset || a.label.localeCompare(b.label))
      .map(([timezoneIana]) => timezoneIana);
  }

  clone() {
    return new Timezone(this);
  }
}

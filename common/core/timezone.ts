import { AppLocale } from './app-locale';

export interface TimezoneDescription {
  offset: number;
  label: string;
}

export class Timezone {
  /** By IANA name, in the current language: the translation replaces them. */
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

/** The country names in the current language, by two-letter code. */
export class Countries {
  static names: Record<string, string> = {};

  static getCountryName(code: string): string | undefined {
    return this.names[code];
  }
}

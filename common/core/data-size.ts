import { AppLocale } from './app-locale';

const BASE = 1000;

/** A number of bytes, formatted in decimal units. */
export class DataSize {
  /** The default units. `TranslationService` replaces them with those of the current language. */
  static units = ['B', 'kB', 'MB', 'GB', 'TB', 'PB'];

  constructor(private dataBytes = 0) {}

  increaseDataBytes(bytes: number) {
    this.dataBytes += bytes;
  }

  getValueInBytes() {
    return this.dataBytes;
  }

  getFormattedValue() {
    const divisor = BASE ** this.exponent;
    const decimals = 10 ** Math.max(0, 3 - String(Math.floor(this.dataBytes / divisor)).length);
    return AppLocale.formatNumber(Math.round((this.dataBytes * decimals) / divisor) / decimals);
  }

  getFormattedUnit() {
    return DataSize.units[this.exponent];
  }

  getFormattedStr() {
    return `${this.getFormattedValue()} ${this.getFormattedUnit()}`;
  }

  compareTo(other?: DataSize) {
    return other ? Math.sign(this.dataBytes - other.dataBytes) : -1;
  }

  private get exponent() {
    let exponent = 0;
    while (exponent < DataSize.units.length - 1 && BASE ** (exponent + 1) <= this.dataBytes) exponent++;
    return exponent;
  }
}

import { AppLocale } from './app-locale';

const MEGA = 1_000_000;
/**
 * The units above bps, largest first. Each entry has the index in `Throughput.units` and the number of bits per second.
 */
const LARGER_UNITS: [unit: number, divisor: number][] = [
  [1, 1_000 * MEGA],
  [2, MEGA],
  [3, 1_000],
];

export class Throughput {
  /** The default units. `TranslationService` replaces them with those of the current language. */
  static units = ['bps', 'Gbps', 'Mbps', 'kbps'];

  constructor(private readonly bitsPerSeconds: number) {}

  static fromMbps(megabits: number) {
    return new Throughput(megabits * MEGA);
  }

  getBitsPerSeconds() {
    return this.bitsPerSeconds;
  }

  getFormattedStr() {
    const value = this.bitsPerSeconds / this.step[1];
    const decimals = Math.round(value) >= 100 ? 1 : value >= 10 ? 10 : 100;
    return AppLocale.formatNumber(Math.round(value * decimals) / decimals);
  }

  getFormattedUnit() {
    return Throughput.units[this.step[0]];
  }

  getFormattedValueUnits() {
    return `${this.getFormattedStr()} ${this.getFormattedUnit()}`;
  }

  private get step() {
    return LARGER_UNITS.find(([, divisor]) => this.bitsPerSeconds > divisor) ?? [0, 1];
  }
}

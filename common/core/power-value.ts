import { AppLocale } from './app-locale';

export class PowerValue {
  static readonly WATT_UNIT_SHORT = 'W';

  /** `value` is in watts. */
  constructor(readonly value: number) {}

  static fromMilliwatt(milliwatts: number) {
    return new PowerValue(milliwatts / 1000);
  }

  getFormattedValue() {
    return AppLocale.formatNumber(Number(this.value.toPrecision(3)));
  }

  getUnit() {
    return PowerValue.WATT_UNIT_SHORT;
  }

  getFormattedStr() {
    return `${this.getFormattedValue()} ${this.getUnit()}`;
  }
}

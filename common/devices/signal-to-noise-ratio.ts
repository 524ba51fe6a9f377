export class SignalToNoiseRatio {
  static readonly unit = 'dB';

  constructor(private readonly value = 0) {}

  getValue() {
    return this.value;
  }

  getFormattedUnit() {
    return SignalToNoiseRatio.unit;
  }
}

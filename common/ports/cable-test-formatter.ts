import { TranslateService } from '@ngx-translate/core';

/** Lengths in metres, 0 if unknown. */
interface CableLengths {
  distanceToFault?: number;
  minCableLength?: number;
  maxCableLength?: number;
}

export class CableTestFormatter {
  static readonly DISTANCE_UNIT_METERS = 'm';

  constructor(
    private readonly cableTest: CableLengths,
    private readonly translateService: TranslateService,
  ) {}

  getFormattedDistanceToFault() {
    return this.getFormattedCableLength(this.cableTest.distanceToFault);
  }

  getCableLengthDescription(): string {
    const min = this.getFormattedCableLength(this.cableTest.minCableLength);
    const max = this.getFormattedCableLength(this.cableTest.maxCableLength);
    if (!min && !max) return '';
    let key = 'device-details.cable-test.description-cable-length.between';
    if (!min) key = 'device-details.cable-test.description-cable-length.less-than';
    if (!max) key = 'device-details.cable-test.description-cable-length.longer-than';
    return this.translateService.instant(key, { min, max });
  }

  getFormattedCableLength(length?: number) {
    return length ? `${length} ${CableTestFormatter.DISTANCE_UNIT_METERS}` : '';
  }
}

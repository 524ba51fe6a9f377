import { GeoLocation } from '@common/core/geo-location';

type GeoLocationBody = Parameters<typeof GeoLocation.getLocation>[0];

export interface SiteLocationRecord {
  configuredLocation?: GeoLocationBody;
  detectedLocation?: GeoLocationBody;
}

/** Where a site is: the place that a person set wins over the one that the service found by itself. */
export class SiteLocation {
  readonly configured?: GeoLocation;
  readonly detected?: GeoLocation;

  constructor(record: SiteLocationRecord = {}) {
    this.configured = GeoLocation.getLocation(record.configuredLocation);
    this.detected = GeoLocation.getLocation(record.detectedLocation);
  }

  get isAutoGeoLocated() {
    return !this.configured;
  }

  getLocation() {
    return this.configured ?? this.detected;
  }

  getCoordinatesString() {
    return this.getLocation()?.toString() ?? '-';
  }

  getAddress() {
    return this.getLocation()?.address ?? '';
  }

  getLatitude() {
    return this.getLocation()?.latitude;
  }

  getLongitude() {
    return this.getLocation()?.longitude;
  }

  clone() {
    return new SiteLocation({ configuredLocation: this.configured, detectedLocation: this.detected });
  }

  prepareData() {
    return this.configured ? { configuredLocation: this.configured.prepareData() } : {};
  }
}

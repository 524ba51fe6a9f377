import { GeoLocation } from '@common/core/geo-location';

type GeoLocationBody = Parameters<typeof GeoLocation.getLocation>[0];

export interface SiteLocationRecord {
  configuredLocation?: GeoLocationBody;
  detectedLocation?: GeoLocationBody;
}

/** The location of a site. A location set by a user takes precedence over the detected one. */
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

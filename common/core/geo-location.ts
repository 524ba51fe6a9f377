export class Coordinates {
  constructor(
    readonly latitude: number,
    readonly longitude: number,
  ) {}

  toString() {
    return `${this.latitude}, ${this.longitude}`;
  }
}

interface GeoLocationBody {
  address?: string;
  latitude?: number | string;
  longitude?: number | string;
}

export class GeoLocation extends Coordinates {
  constructor(
    readonly address: string,
    latitude: number,
    longitude: number,
  ) {
    super(latitude, longitude);
  }

  /** Nothing unless both coordinates are there; zero counts as missing. */
  static getLocation(body?: GeoLocationBody | null): GeoLocation | undefined {
    const latitude = Number(body?.latitude);
    const longitude = Number(body?.longitude);
    return latitude && longitude ? new GeoLocation(body?.address ?? '', latitude, longitude) : undefined;
  }

  clone() {
    return new GeoLocation(this.address, this.latitude, this.longitude);
  }

  prepareData() {
    return { address: this.address, latitude: String(this.latitude), longitude: String(this.longitude) };
  }
}

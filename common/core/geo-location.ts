interface CoordinatesRecord {
  latitude?: number | string;
  longitude?: number | string;
}

export class Coordinates {
  constructor(
    readonly latitude: number,
    readonly longitude: number,
  ) {}

  /** Returns undefined if a coordinate is missing or 0. */
  static fromRecord(record?: CoordinatesRecord | null): Coordinates | undefined {
    const latitude = Number(record?.latitude);
    const longitude = Number(record?.longitude);
    return latitude && longitude ? new Coordinates(latitude, longitude) : undefined;
  }

  clone() {
    return new Coordinates(this.latitude, this.longitude);
  }

  toString() {
    return `${this.latitude}, ${this.longitude}`;
  }
}

export class GeoLocation extends Coordinates {
  constructor(
    readonly address: string,
    latitude: number,
    longitude: number,
  ) {
    super(latitude, longitude);
  }

  static getLocation(record?: (CoordinatesRecord & { address?: string }) | null): GeoLocation | undefined {
    const coordinates = this.fromRecord(record);
    return coordinates && new GeoLocation(record?.address ?? '', coordinates.latitude, coordinates.longitude);
  }

  override clone() {
    return new GeoLocation(this.address, this.latitude, this.longitude);
  }

  prepareData() {
    return { address: this.address, latitude: String(this.latitude), longitude: String(this.longitude) };
  }
}

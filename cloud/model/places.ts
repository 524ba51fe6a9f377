import { ApiCountryCode } from '@common/wire/countries';

export interface Place {
  address: string;
  latitude: number;
  longitude: number;
  country: ApiCountryCode;
  timezone: string;
}

const place = (
  address: string,
  latitude: number,
  longitude: number,
  country: ApiCountryCode,
  timezone: string,
): Place => ({ address, latitude, longitude, country, timezone });

/** The addresses that the location service can find. */
export const PLACES: readonly Place[] = [
  place('12 Quay Street, Bristol, United Kingdom', 51.4495, -2.5983, ApiCountryCode.GB, 'Europe/London'),
  place('48 Harbour Road, Bristol, United Kingdom', 51.4467, -2.6029, ApiCountryCode.GB, 'Europe/London'),
  place('1 Station Square, Leeds, United Kingdom', 53.7952, -1.5474, ApiCountryCode.GB, 'Europe/London'),
  place('Lindenallee 8, 50667 Köln, Deutschland', 50.9384, 6.9599, ApiCountryCode.DE, 'Europe/Berlin'),
  place('Lindenstraße 20, 10969 Berlin, Deutschland', 52.5023, 13.3951, ApiCountryCode.DE, 'Europe/Berlin'),
  place('Marktplatz 1, 70173 Stuttgart, Deutschland', 48.7755, 9.1794, ApiCountryCode.DE, 'Europe/Berlin'),
  place('Rue de la Gare 3, 74000 Annecy, France', 45.9023, 6.1216, ApiCountryCode.FR, 'Europe/Paris'),
  place('Via dei Mille 5, 10123 Torino, Italia', 45.0625, 7.6785, ApiCountryCode.IT, 'Europe/Rome'),
  place('Calle Mayor 15, 28013 Madrid, España', 40.4167, -3.7065, ApiCountryCode.ES, 'Europe/Madrid'),
  place('Rua Augusta 100, 1100-053 Lisboa, Portugal', 38.7101, -9.1371, ApiCountryCode.PT, 'Europe/Lisbon'),
  place('240 Front Street West, Toronto, ON, Canada', 43.6446, -79.3861, ApiCountryCode.CA, 'America/Toronto'),
  place('500 Rue Sherbrooke Ouest, Montréal, QC, Canada', 45.5052, -73.5723, ApiCountryCode.CA, 'America/Toronto'),
  place('100 Market Street, San Francisco, CA, USA', 37.7936, -122.3959, ApiCountryCode.US, 'America/Los_Angeles'),
  place('350 Market Street, Chicago, IL, USA', 41.8885, -87.6355, ApiCountryCode.US, 'America/Chicago'),
  place('20 Library Lane, Albany, NY, USA', 42.6526, -73.7562, ApiCountryCode.US, 'America/New_York'),
  place('2-1 Marunouchi, Chiyoda, Tokyo, Japan', 35.6812, 139.7671, ApiCountryCode.JP, 'Asia/Tokyo'),
  place('110 Sejong-daero, Jung-gu, Seoul, South Korea', 37.5663, 126.9779, ApiCountryCode.KR, 'Asia/Seoul'),
  place('Calle 23, La Habana, Cuba', 23.1368, -82.3817, ApiCountryCode.CU, 'America/Havana'),
];

/** Countries and regions in which the service isn't available. */
const UNSUPPORTED = [
  'AC',
  'AQ',
  'BV',
  'CP',
  'CU',
  'DG',
  'EA',
  'EU',
  'HM',
  'IC',
  'IO',
  'IR',
  'KP',
  'QO',
  'SY',
  'TA',
  'TF',
  'UM',
];

export const isSupported = (country: ApiCountryCode) => !UNSUPPORTED.includes(country);

/** Parses coordinates such as "45.5, -73.6". */
export function coordinatesIn(text: string): { latitude: number; longitude: number } | undefined {
  const [, latitude, longitude] = /^\s*(-?\d{1,2}(?:\.\d+)?)\s*[,;]\s*(-?\d{1,3}(?:\.\d+)?)\s*$/.exec(text) ?? [];
  return latitude && Math.abs(Number(latitude)) <= 90 && Math.abs(Number(longitude)) <= 180
    ? { latitude: Number(latitude), longitude: Number(longitude) }
    : undefined;
}

/** Finds the place with this address. For coordinates, uses the nearest known place. */
export function findPlace(address: string): Place | undefined {
  const point = coordinatesIn(address);
  if (!point) return PLACES.find(one => one.address.toLowerCase() === address.trim().toLowerCase());
  const distance = (one: Place) => Math.hypot(one.latitude - point.latitude, one.longitude - point.longitude);
  return { ...[...PLACES].sort((a, b) => distance(a) - distance(b))[0], address: address.trim(), ...point };
}

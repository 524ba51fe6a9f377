/** Endpoints for address suggestions, the location of a site, and its time zone. */
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiLocationError } from '@common/wire/sites';
import { coordinatesIn, findPlace, isSupported, PLACES } from '../model/places';
import { badRequest } from '../http-error';
import type { Rest } from './rest';

const Suggestion = Type.Object({
  partialAddress: Type.String({ maxLength: 200 }),
  maxResults: Type.Integer({ minimum: 1 }),
});
const Address = Type.Object({ address: Type.String({ maxLength: 200 }) });
const Timezone = Type.Object({ timezoneIana: Type.String() });

export function locations(rest: Rest): void {
  rest.account.post('locationSuggestion', { body: Suggestion }, ({ body }) => {
    const point = coordinatesIn(body.partialAddress);
    if (point) return { addresses: [], fromLatLong: true, ...point };
    const words = body.partialAddress
      .toLowerCase()
      .split(/[\s,]+/)
      .filter(Boolean);
    const found = PLACES.filter(
      ({ address }) => words.length && words.every(word => address.toLowerCase().includes(word)),
    );
    return { addresses: found.slice(0, body.maxResults).map(({ address }) => address) };
  });

  rest.site.post('locationService', { body: Address }, ({ body }) => locate(body.address));

  // a request without an address asks for the user's own location
  rest.account.post('locationService', { body: Type.Partial(Address) }, ({ body }) =>
    locate(body.address ?? PLACES[0].address),
  );

  rest.site.get('timezone', ({ site }) => ({ timezoneIana: site.timezone }));

  rest.site.put('timezone', { permission: ApiSitePermission.TimezoneUpdateAll, body: Timezone }, ({ site, body }) => {
    if (!isTimezone(body.timezoneIana)) throw badRequest('Unknown time zone');
    site.timezone = body.timezoneIana;
    site.maintenance.windowTime = undefined;
    return { timezoneIana: site.timezone };
  });
}

function locate(text: string): object {
  const place = findPlace(text);
  if (!place) return { error: ApiLocationError.UnknownLocation };
  const { address, latitude, longitude, country, timezone } = place;
  return {
    address: { address, latitude, longitude },
    addressTimezone: timezone,
    addressCountry: country,
    ...(isSupported(country) ? {} : { error: ApiLocationError.UnsupportedCountry }),
  };
}

function isTimezone(name: string): boolean {
  try {
    return !!new Intl.DateTimeFormat('en', { timeZone: name });
  } catch {
    return false;
  }
}

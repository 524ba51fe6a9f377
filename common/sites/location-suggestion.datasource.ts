import { Injectable } from '@angular/core';
import { RestDatasource, Sendable } from '@common/backend/rest.datasource';
import { Coordinates } from '@common/core/geo-location';
import { map, Observable } from 'rxjs';

interface LocationSuggestionReply {
  addresses?: string[];
  fromLatLong?: boolean;
  latitude?: number | string;
  longitude?: number | string;
}

export class LocationSuggestions {
  readonly addresses: string[];
  /** Set if the search text contains coordinates instead of an address. */
  readonly coordinates?: Coordinates;

  constructor({ addresses, fromLatLong, latitude, longitude }: LocationSuggestionReply = {}) {
    this.addresses = addresses ?? [];
    this.coordinates = fromLatLong ? Coordinates.fromRecord({ latitude, longitude }) : undefined;
  }
}

/** Suggests addresses while the user types. */
@Injectable({ providedIn: 'root' })
export class LocationSuggestionDatasource extends RestDatasource<LocationSuggestions> {
  static readonly PARTIAL_ADDRESS_MAX_LENGTH = 200;

  protected readonly resourcePath = 'locationSuggestion';
  protected readonly objectType = LocationSuggestions;
  protected override siteRelated = false;

  static getCoordinateSearchString(coordinates: Coordinates): string {
    return String(coordinates);
  }

  execute(partialAddress: string, maxResults: number): Observable<LocationSuggestions> {
    const body = {
      partialAddress: partialAddress.slice(0, LocationSuggestionDatasource.PARTIAL_ADDRESS_MAX_LENGTH),
      maxResults,
    } as Sendable;
    return this.executeAction(body, { kind: 'query' }).pipe(map(reply => this.newResponseType(reply ?? undefined)));
  }
}

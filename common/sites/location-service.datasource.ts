import { Injectable } from '@angular/core';
import { RestDatasource, Sendable } from '@common/backend/rest.datasource';
import { map, Observable } from 'rxjs';

import { SiteLocationReply, SiteLocationSelection } from './site-location-selection';

/**
 * Base class of the datasources that find the location of an address. Screens inject this class, and provide the
 * subclass that they need.
 */
@Injectable()
export abstract class LocationServiceDatasource extends RestDatasource<object> {
  static readonly ADDRESS_MAX_LENGTH = 200;

  protected readonly resourcePath = 'locationService';
  protected readonly objectType = Object;

  getLocation(address: string): Observable<SiteLocationSelection> {
    return this.locate({ address: address.slice(0, LocationServiceDatasource.ADDRESS_MAX_LENGTH) });
  }

  protected locate(body: { address?: string }): Observable<SiteLocationSelection> {
    return this.executeAction<SiteLocationReply>(body as Sendable, { kind: 'query' }).pipe(
      map(reply => SiteLocationSelection.fromReply(reply ?? {})),
    );
  }
}

/** Finds a location for the selected site. The service also checks whether the site's devices can be used there. */
@Injectable({ providedIn: 'root' })
export class SiteLocationServiceDatasource extends LocationServiceDatasource {}

/** Finds a location for a new site. */
@Injectable({ providedIn: 'root' })
export class AccountLocationServiceDatasource extends LocationServiceDatasource {
  protected override siteRelated = false;

  /** Returns the location that the service has detected for the user. */
  getDefaultLocation(): Observable<SiteLocationSelection> {
    return this.locate({});
  }
}

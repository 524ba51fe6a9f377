import { Injectable } from '@angular/core';
import { RestDatasource, Sendable } from '@common/backend/rest.datasource';
import { map, Observable } from 'rxjs';

import { SiteLocationReply, SiteLocationSelection } from './site-location-selection';

/** Finds the place of an address. Screens ask for this class and are given the variant that fits them. */
@Injectable()
export abstract class LocationServiceDatasource extends RestDatasource<object> {
  static readonly ADDRESS_MAX_LENGTH = 200;

  protected readonly resourcePath = 'locationService';
  protected readonly objectType = Object;

  getLocation(address: string): Observable<SiteLocationSelection> {
    return this.locate({ address: address.slice(0, LocationServiceDatasource.ADDRESS_MAX_LENGTH) });
  }

  protected locate(body: { address?: string }): Observable<SiteLocationSelection> {
    return this.executeAction<SiteLocationReply>(body as Sendable).pipe(
      map(reply => SiteLocationSelection.fromReply(reply ?? {})),
    );
  }
}

/** For the selected site, whose devices may not work everywhere. */
@Injectable({ providedIn: 'root' })
export class SiteLocationServiceDatasource extends LocationServiceDatasource {}

/** For a site that doesn't exist yet. */
@Injectable({ providedIn: 'root' })
export class AccountLocationServiceDatasource extends LocationServiceDatasource {
  protected override siteRelated = false;

  /** Where the person seems to be. */
  getDefaultLocation(): Observable<SiteLocationSelection> {
    return this.locate({});
  }
}

import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { SiteEventList } from './site-event';

/**
 * The events of the site. The page with the list of events provides its own instance, so that it always starts with
 * fresh data.
 */
@Injectable({ providedIn: 'root' })
export class EventsDatasource extends RestDatasource<SiteEventList> {
  protected readonly resourcePath = 'events';
  protected readonly objectType = SiteEventList;
}

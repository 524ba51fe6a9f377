import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { SiteEventList } from './site-event';

/** What has happened on the site. The list keeps one of its own, which ends with it. */
@Injectable({ providedIn: 'root' })
export class EventsDatasource extends RestDatasource<SiteEventList> {
  protected readonly resourcePath = 'events';
  protected readonly objectType = SiteEventList;
}

import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { LandingPageRecord } from './landing-page-summary';

@Injectable({ providedIn: 'root' })
export class LandingPageDatasource extends RestDatasource<LandingPageRecord> {
  protected readonly resourcePath = 'landingPage';
  protected readonly objectType = LandingPageRecord;
}

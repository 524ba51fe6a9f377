import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { AlertListRecord } from './alert-list';

/** The account-wide alerts. */
@Injectable({ providedIn: 'root' })
export class GlobalAlertsDatasource extends RestDatasource<AlertListRecord> {
  protected readonly resourcePath = 'globalAlerts';
  protected readonly objectType = AlertListRecord;
  protected override readonly isLowPriority = true;
  protected override siteRelated = false;
}

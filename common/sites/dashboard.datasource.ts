import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { withoutNulls } from '@common/core/records';

import { DashboardBody, DashboardOverview } from './dashboard-overview';

export class SiteDashboardRecord extends replyOf(
  'dashboard',
  (body?: DashboardBody) => new DashboardOverview(withoutNulls(body)),
) {}

@Injectable({ providedIn: 'root' })
export class DashboardDatasource extends RestDatasource<SiteDashboardRecord> {
  protected readonly resourcePath = 'dashboard';
  protected readonly objectType = SiteDashboardRecord;
}

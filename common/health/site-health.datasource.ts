import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { withoutNulls } from '@common/core/records';

import { HealthHistory, HealthHistoryReply } from './health-history';

export class SiteHealthRecord extends replyOf(
  'health',
  (reply?: HealthHistoryReply) => new HealthHistory(withoutNulls(reply)),
) {}

@Injectable({ providedIn: 'root' })
export class SiteHealthDatasource extends RestDatasource<SiteHealthRecord> {
  protected readonly resourcePath = 'health';
  protected readonly objectType = SiteHealthRecord;
}

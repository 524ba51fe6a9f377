/*
 * Configures the datasource that requests the `alerts` resource for the current scope and reads
 * replies as `AlertListRecord`, which sorts them and omits unknown types.
 */
import { Injectable } from '@angular/core';
import { DomainScopedDatasource } from '@common/backend/scoped.datasource';

import { AlertListRecord } from './alert-list';

/** The alerts of the selected site or domain. */
@Injectable({ providedIn: 'root' })
export class AlertDatasource extends DomainScopedDatasource<AlertListRecord> {
  protected readonly resourcePath = 'alerts';
  protected readonly objectType = AlertListRecord;
  protected override readonly isLowPriority = true;
}

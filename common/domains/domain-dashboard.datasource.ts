import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { ApiScopeEnum, DomainScopedDatasource } from '@common/backend/scoped.datasource';
import { withoutNulls } from '@common/core/records';
import {
  DashboardOverview,
  HealthCountersBody,
  HealthOverviewBody,
  PoliciesBody,
} from '@common/sites/dashboard-overview';
import { AlertCountersRecord } from '@common/sites/health-score';

interface DomainDashboardBody {
  healthOverview?: HealthOverviewBody;
  alertsOverview?: AlertCountersRecord;
  domainSiteConnectionsOverview?: HealthCountersBody;
  policiesOverview?: PoliciesBody;
}

/** Summary of a domain for its dashboard. */
export class DomainDashboardOverview {
  readonly healthOverview;
  readonly alertsOverview;
  /** Number of connected sites by health. */
  readonly sitesOverview;
  readonly policiesOverview;

  constructor(body: DomainDashboardBody = {}) {
    this.healthOverview = DashboardOverview.getHealthOverview(body.healthOverview);
    this.alertsOverview = DashboardOverview.getAlertCounters(body.alertsOverview);
    this.sitesOverview = DashboardOverview.getEntityHealthCounters(body.domainSiteConnectionsOverview);
    this.policiesOverview = DashboardOverview.getPoliciesOverview(body.policiesOverview);
  }
}

export class DomainDashboardRecord extends replyOf(
  'dashboard',
  (body?: DomainDashboardBody) => new DomainDashboardOverview(withoutNulls(body)),
) {}

@Injectable()
export class DomainDashboardDatasource extends DomainScopedDatasource<DomainDashboardRecord> {
  protected readonly resourcePath = 'dashboard';
  protected readonly objectType = DomainDashboardRecord;
  protected override siteRelated = false;
  protected override apiScope = ApiScopeEnum.Domain;
}

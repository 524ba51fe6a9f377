import { CountryEnum } from '@common/core/country-enum';
import { EntityConnectivityStatusEnum } from '@common/core/entity-connectivity-status-enum';
import { readName } from '@common/core/texts';
import { Timezone } from '@common/core/timezone';
import { ApiSiteCapability, ApiSitePermission } from '@common/wire/access';

import { AlertCounters, AlertCountersRecord, HealthScore, HealthScoreRecord } from './health-score';
import { SiteAlertSummary, SiteAlertSummaryRecord } from './site-alert-summary';
import { SiteEntityBase, SiteEntityRecord } from './site-entity-base';
import { SiteLocation, SiteLocationRecord } from './site-location';
import { SiteState, SiteStateEnum } from './site-state-enum';
import { TrendEnum } from './trend-enum';

export interface SiteRecord extends SiteEntityRecord, SiteLocationRecord, SiteAlertSummaryRecord {
  yorbName?: string;
  customerId?: string;
  domainId?: string;
  domainName?: string;
  timezoneIana?: string;
  regulatoryDomain?: string;
  isMaintenanceMode?: boolean;
  status?: string;
  healthSortRank?: number;
  activeAlertsCounters?: AlertCountersRecord;
  currentHealthScore?: HealthScoreRecord;
  healthScoreTrend?: string;
}

/** A network at one location, with its devices and settings. */
export class Site extends SiteEntityBase {
  readonly yorbName?: string;
  readonly customerId?: string;
  readonly domainId?: string;
  readonly domainName: string;
  readonly timezone: Timezone;
  readonly location: SiteLocation;
  readonly regulatoryDomain?: CountryEnum;
  readonly isMaintenanceMode: boolean;
  readonly status: EntityConnectivityStatusEnum;
  readonly systemHealthAlerts: SiteAlertSummary;
  readonly healthSortRank: number;
  readonly activeAlertsCounters: AlertCounters;
  readonly healthScore: HealthScore;
  readonly healthScoreTrend: TrendEnum;

  constructor(record: SiteRecord) {
    super(record);
    this.yorbName = readName(record.yorbName);
    this.customerId = record.customerId;
    this.domainId = record.domainId;
    this.domainName = readName(record.domainName) ?? '';
    this.timezone = new Timezone(record);
    this.location = new SiteLocation(record);
    this.regulatoryDomain = CountryEnum.fromApiId(record.regulatoryDomain);
    this.isMaintenanceMode = record.isMaintenanceMode ?? false;
    this.status = EntityConnectivityStatusEnum.fromApiId(record.status);
    this.systemHealthAlerts = new SiteAlertSummary(record);
    this.healthSortRank = record.healthSortRank ?? 0;
    this.activeAlertsCounters = new AlertCounters(record.activeAlertsCounters);
    this.healthScore = new HealthScore(record.currentHealthScore);
    this.healthScoreTrend = TrendEnum.fromApiId(record.healthScoreTrend);
  }

  get timezoneIana() {
    return this.timezone.timezoneIana;
  }

  getAddress() {
    return this.location.getAddress() || (this.regulatoryDomain?.getStr() ?? '');
  }

  get isAvailableForDomain() {
    return (
      !this.domainId &&
      this.hasCapability(ApiSiteCapability.Domain) &&
      this.hasPermission(ApiSitePermission.YorbCustomersDomainsExecuteAddSite)
    );
  }

  get isYorbMultiCustomerManagedSite() {
    return this.hasCapability(ApiSiteCapability.MultiCustomer);
  }

  getSiteState(): SiteState {
    if (this.isMaintenanceMode) return SiteStateEnum.MAINTENANCE;
    return this.systemHealthAlerts.updateInProgress ? SiteStateEnum.UPDATING : this.status;
  }
}

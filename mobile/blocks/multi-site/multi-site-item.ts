import { AlertCounters, HealthScore } from '@common/sites/health-score';
import { TrendEnum } from '@common/sites/trend-enum';

/** A row of the list: a site or a domain. */
export interface MultiSiteItem {
  id: string;
  name: string;
  healthScore: HealthScore;
  healthScoreTrend?: TrendEnum;
  activeAlertsCounters: AlertCounters;
}

/** The optional actions and tabs in the header of the site list and the domain list. */
export interface MultiSiteCapabilities {
  canCloneSite: boolean;
  hasMultiSiteView: boolean;
  canShowCreateDomain: boolean;
}

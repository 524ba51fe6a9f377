import { Component } from '@angular/core';
import { AlertCounters, HealthScore } from '@common/sites/health-score';
import { TrendEnum } from '@common/sites/trend-enum';
import { SiteListItemComponent } from '@mobile/blocks/multi-site/site-list-item.component';

function siteOf(name: string, scoreSeverity: string, healthScoreTrend?: TrendEnum, activeMajorAlertsCount = 0) {
  const activeAlertsCounters = new AlertCounters({
    activeMajorAlertsCount,
    activeMinorAlertsCount: activeMajorAlertsCount * 12,
    activeInfoAlertsCount: activeMajorAlertsCount,
  });
  return {
    id: name,
    name,
    healthScore: new HealthScore({ score: 87, scoreSeverity }),
    healthScoreTrend,
    activeAlertsCounters,
  };
}

@Component({
  selector: 'app-site-list-item-demo',
  imports: [SiteListItemComponent],
  template: `
    <ul role="list" class="rows">
      @for (site of sites; track site.id) {
        <li>
          <button type="button" class="link-row"><app-site-list-item [rowItem]="site" /></button>
        </li>
      }
    </ul>
  `,
})
export default class SiteListItemDemo {
  protected readonly sites = [
    siteOf('Lobby', 'good', TrendEnum.STABLE),
    siteOf('Niederlassung Donaudampfschifffahrtsgesellschaft', 'poor', TrendEnum.DECREASING, 2),
    siteOf('New', 'none'),
  ];
}

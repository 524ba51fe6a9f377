import { Component } from '@angular/core';
import { AlertCounters, HealthScore } from '@common/sites/health-score';
import { TrendEnum } from '@common/sites/trend-enum';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { SiteListItemComponent } from '@mobile/blocks/multi-site/site-list-item.component';

function siteOf(name: string, scoreSeverity: string, healthScoreTrend?: TrendEnum, activeMajorAlertsCount = 0) {
  const activeAlertsCounters = new AlertCounters({ activeMajorAlertsCount, activeMinorAlertsCount: activeMajorAlertsCount * 12, activeInfoAlertsCount: activeMajorAlertsCount });
  return { id: name, name, healthScore: new HealthScore({ score: 87, scoreSeverity }), healthScoreTrend, activeAlertsCounters };
}

@Component({
  selector: 'app-site-list-item-demo',
  imports: [IonItem, IonList, SiteListItemComponent],
  template: `
    <ion-list>
      @for (site of sites; track site.id) {
        <ion-item><app-site-list-item style="width: 100%" [rowItem]="site" /></ion-item>
      }
    </ion-list>
  `,
})
export default class SiteListItemDemo {
  protected readonly sites = [
    siteOf('Lobby', 'good', TrendEnum.STABLE),
    siteOf('Niederlassung Donaudampfschifffahrtsgesellschaft', 'poor', TrendEnum.DECREASING, 2),
    siteOf('New', 'none'),
  ];
}

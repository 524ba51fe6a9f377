import { Component, inject, signal } from '@angular/core';
import { Timezone } from '@common/core/timezone';
import { DashboardOverview } from '@common/sites/dashboard-overview';
import { AlertCounters } from '@common/sites/health-score';
import { HealthGraphOptionsBuilder } from '@mobile/blocks/health-graph/health-graph-options-builder';
import { HealthGraphComponent } from '@mobile/blocks/health-graph/health-graph.component';
import { HealthOverviewCard } from '@mobile/blocks/health-graph/health-overview-card.component';
import { TranslateService } from '@ngx-translate/core';

const PERIOD = 900;
const NOW = Math.floor(Date.now() / 1000 / PERIOD) * PERIOD;

/** A day with two drops, and one hour without data. */
const historicalScore = Array.from({ length: 96 }, (_, index) => {
  const score = Math.round(
    Math.max(8, 95 - 70 * Math.exp(-((index - 40) ** 2) / 30) - 45 * Math.exp(-((index - 75) ** 2) / 60)),
  );
  const isKnown = index < 18 || index > 22;
  const scoreSeverity = score >= 67 ? 'good' : score >= 34 ? 'fair' : 'poor';
  return {
    sampleTime: NOW - (96 - index) * PERIOD,
    healthScore: {
      score,
      scoreSeverity: isKnown ? scoreSeverity : 'none',
      conditionsCount: isKnown ? Math.round((100 - score) / 12) : 0,
    },
  };
});

@Component({
  selector: 'app-health-graph-demo',
  imports: [HealthGraphComponent, HealthOverviewCard],
  template: `
    <div class="card dark-theme"><app-health-overview [healthOverviewData]="overview" [alertsStatus]="alerts" /></div>
    <div class="card dark-theme">
      <app-health-overview [healthOverviewData]="overview" [alertsStatus]="alerts" [isSimpleView]="true" />
    </div>
    <div class="card dark-theme"><app-health-overview [healthOverviewData]="unknown" [alertsStatus]="noAlerts" /></div>
    <div class="strip">
      <app-health-graph [graphConfig]="config" [graphData]="data" [(selectedTimestamp)]="selected" />
    </div>
    <output>{{ selected() }}</output>
  `,
  styles: `
    .card {
      margin: var(--qv-space-4);
      padding: var(--qv-space-4);
      border-radius: var(--qv-radius-m);
      background: var(--qv-raised);
    }
    .strip {
      overflow-x: auto;
    }
    app-health-graph {
      width: 1280px;
      height: 120px;
    }
  `,
})
export default class HealthGraphDemo {
  protected readonly overview = DashboardOverview.getHealthOverview({
    currentScore: { score: 88, scoreSeverity: 'good' },
    scoreTrend: 'increasing',
    samplePeriodSeconds: PERIOD,
    historicalScore,
  });
  protected readonly unknown = DashboardOverview.getHealthOverview();
  protected readonly alerts = new AlertCounters({ activeMajorAlertsCount: 2, activeInfoAlertsCount: 1 });
  protected readonly noAlerts = new AlertCounters();
  protected readonly config = HealthGraphOptionsBuilder.getLargeViewConfig(new Timezone(), inject(TranslateService));
  protected readonly data = this.config.getDataFromHealthOverview(this.overview);
  protected readonly selected = signal<number | undefined>(undefined);
}

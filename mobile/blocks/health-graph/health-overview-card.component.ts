import { afterNextRender, Component, computed, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { Timezone } from '@common/core/timezone';
import { HealthOverview } from '@common/sites/dashboard-overview';
import { AlertCounters } from '@common/sites/health-score';
import { getAlertsStatusBreakdown } from '@mobile/blocks/alerts-status-breakdown';
import { StatusBreakdownComponent } from '@mobile/blocks/status-breakdown.component';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { HealthGraphComponent } from './health-graph.component';
import { HealthGraphOptionsBuilder } from './health-graph-options-builder';

/** How a site, or a domain, is doing: score, trend, the last day, active alerts. */
@Component({
  selector: 'app-health-overview',
  imports: [HealthGraphComponent, StatusBreakdownComponent, TranslatePipe],
  templateUrl: './health-overview-card.component.html',
  styleUrl: './health-overview-card.component.scss',
})
export class HealthOverviewCard {
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly translateService = inject(TranslateService);

  readonly healthOverviewData = input.required<HealthOverview>();
  readonly alertsStatus = input.required<AlertCounters>();
  /** The score alone. */
  readonly isSimpleView = input(false);

  protected readonly emptyHealth = computed(() => this.healthOverviewData().current.scoreSeverity === HealthSeverityEnum.NONE);
  protected readonly statusBreakdown = computed(() => getAlertsStatusBreakdown(this.alertsStatus()));
  protected readonly graphConfig = signal<HealthGraphOptionsBuilder | undefined>(undefined);
  /** A poll that brings nothing new draws nothing. */
  protected readonly graphData = computed(() => this.graphConfig()?.getDataFromHealthOverview(this.healthOverviewData()), {
    equal: (a, b) => JSON.stringify(a) === JSON.stringify(b),
  });
  private readonly chartArea = viewChild<ElementRef<HTMLElement>>('chartArea');

  constructor() {
    afterNextRender(() => {
      if (this.isSimpleView()) return;
      const timezone = new Timezone({ timezoneIana: this.selectedSiteService.getSiteTimezoneIana() });
      this.graphConfig.set(HealthGraphOptionsBuilder.getCardConfig(this.chartArea()?.nativeElement.clientWidth ?? 0, timezone, this.translateService));
    });
  }
}

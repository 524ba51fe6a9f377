/*
 * Turns a health overview and a set of alert counters into what the card's template shows. Nothing
 * is fetched here: the data comes in through inputs, and computed signals derive the rest. The
 * curve data is built first, and the description is then built from that result, so both describe
 * the same data.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { Timezone } from '@common/core/timezone';
import { HealthOverview } from '@common/sites/dashboard-overview';
import { AlertCounters } from '@common/sites/health-score';
import { getAlertsStatusBreakdown } from '@mobile/blocks/alerts-status-breakdown';
import { DelayFramesDirective } from '@mobile/blocks/delay-frames.directive';
import { StatusBreakdownComponent } from '@mobile/blocks/status-breakdown.component';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { HealthCurveComponent } from './health-curve.component';
import { HealthGraphOptionsBuilder } from './health-graph-options-builder';

/** The health of a site or a domain: score, trend, the last day, active alerts. */
@Component({
  selector: 'app-health-overview',
  imports: [HealthCurveComponent, DelayFramesDirective, StatusBreakdownComponent, TranslatePipe],
  templateUrl: './health-overview-card.component.html',
  styleUrl: './health-overview-card.component.scss',
})
export class HealthOverviewCard {
  readonly healthOverviewData = input.required<HealthOverview>();
  readonly alertsStatus = input.required<AlertCounters>();
  /** Whether to show only the score. */
  readonly isSimpleView = input(false);

  /**
   * Depends on the current severity alone: an overview whose severity is NONE counts as empty even
   * if it carries a history.
   */
  protected readonly emptyHealth = computed(
    () => this.healthOverviewData().current.scoreSeverity === HealthSeverityEnum.NONE,
  );
  protected readonly statusBreakdown = computed(() => getAlertsStatusBreakdown(this.alertsStatus()));
  /**
   * Built once with the card, so the time zone is the one that the selected site has at that
   * moment.
   */
  private readonly builder = HealthGraphOptionsBuilder.getCardConfig(
    new Timezone({ timezoneIana: inject(SelectedSiteService).getSiteTimezoneIana() }),
    inject(TranslateService),
  );
  /** Compares the content, so that a response without changes doesn't redraw the curve. */
  protected readonly graphData = computed(() => this.builder.getDataFromHealthOverview(this.healthOverviewData()), {
    // Equal text keeps the old object, so the description isn't computed again either.
    equal: (a, b) => JSON.stringify(a) === JSON.stringify(b),
  });
  private readonly language = toSignal(inject(TranslateService).onLangChange);
  protected readonly description = computed(() => {
    // The value isn't used. Reading it makes a language change recompute the text, which equal
    // graph data alone would not do.
    this.language();
    return this.builder.getDescription(this.graphData());
  });
}

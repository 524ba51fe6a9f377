import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { getAlertsStatusBreakdown } from '@mobile/blocks/alerts-status-breakdown';
import { StatusBreakdownComponent } from '@mobile/blocks/status-breakdown.component';
import { TranslatePipe } from '@ngx-translate/core';

import { MultiSiteItem } from './multi-site-item';

@Component({
  selector: 'app-site-list-item',
  imports: [StatusBreakdownComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.is-poor]': 'isHighlighted()' },
  templateUrl: './site-list-item.component.html',
  styleUrl: './site-list-item.component.scss',
})
export class SiteListItemComponent {
  readonly rowItem = input.required<MultiSiteItem>();
  protected readonly hasGoodHealth = computed(
    () => this.rowItem().healthScore.scoreSeverity === HealthSeverityEnum.GOOD,
  );
  /**
   * Whether to highlight the row, because the site has poor health. If there is no health score, a major alert is
   * enough.
   */
  protected readonly isHighlighted = computed(() => {
    const { healthScore, activeAlertsCounters } = this.rowItem();
    return (
      healthScore.scoreSeverity === HealthSeverityEnum.POOR ||
      (healthScore.scoreSeverity === HealthSeverityEnum.NONE && activeAlertsCounters.majorAlertsCount > 0)
    );
  });
  protected readonly alertBreakdown = computed(() => getAlertsStatusBreakdown(this.rowItem().activeAlertsCounters));
}

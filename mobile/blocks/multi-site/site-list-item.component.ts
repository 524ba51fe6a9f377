import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { getAlertsStatusBreakdown } from '@mobile/blocks/alerts-status-breakdown';
import { StatusBreakdownComponent } from '@mobile/blocks/status-breakdown.component';
import { TranslatePipe } from '@ngx-translate/core';

import { MultiSiteItem } from './multi-site-item';

@Component({
  selector: 'app-site-list-item',
  imports: [StatusBreakdownComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './site-list-item.component.html',
  styleUrl: './site-list-item.component.scss',
})
export class SiteListItemComponent {
  readonly rowItem = input.required<MultiSiteItem>();
  protected readonly alertBreakdown = computed(() => getAlertsStatusBreakdown(this.rowItem().activeAlertsCounters));
}

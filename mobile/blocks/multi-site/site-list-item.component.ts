import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { AlertSeverityEnum } from '@common/core/alert-severity-enum';
import { AlertCounters } from '@common/sites/health-score';
import { StatusBreakdownComponent, StatusBreakdownItem } from '@mobile/blocks/status-breakdown.component';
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
  protected readonly alertBreakdown = computed(() => getAlertBreakdown(this.rowItem().activeAlertsCounters));
}

/** The bell leads the line, so that nobody takes the counts for anything else. */
function getAlertBreakdown({ majorAlertsCount, minorAlertsCount, infoAlertsCount }: AlertCounters): StatusBreakdownItem[] {
  const items = [
    toItem(AlertSeverityEnum.MAJOR, majorAlertsCount, 2),
    toItem(AlertSeverityEnum.MINOR, minorAlertsCount, 1),
    toItem(AlertSeverityEnum.INFO, infoAlertsCount, 0),
  ].filter(({ count }) => count);
  return items.length ? [{ iconClass: 'qv-notification', severityValue: 3 }, ...items] : [];
}

function toItem(severity: AlertSeverityEnum, count: number, severityValue: number) {
  return { count, iconClass: severity.getIconClassWithColor(), description: severity.getStrShort(), severityValue };
}

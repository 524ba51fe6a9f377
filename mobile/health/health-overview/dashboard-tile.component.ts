import { Component, ElementRef, inject, input, output, signal } from '@angular/core';
import { HealthProblemItem } from '@common/health/health-problem-item';
import { scrollToExpanded } from '@mobile/blocks/after-frame';
import { StatusBreakdownComponent, StatusBreakdownItem } from '@mobile/blocks/status-breakdown.component';
import { TranslatePipe } from '@ngx-translate/core';

export interface DashboardTileOptions {
  testId: string;
  /** A translation key. */
  title: string;
  iconClass: string;
  statusBreakdown: StatusBreakdownItem[];
  conditionDetails: HealthProblemItem[];
  /** The translation key of the text for an empty tile. */
  noActivityText: string;
}

/** The health of all clients, networks or devices. When the tile is open, it lists their problems. */
@Component({
  selector: 'app-dashboard-tile',
  imports: [StatusBreakdownComponent, TranslatePipe],
  templateUrl: './dashboard-tile.component.html',
  styleUrl: './dashboard-tile.component.scss',
})
export class DashboardTileComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly options = input.required<DashboardTileOptions>();

  readonly conditionSelected = output<HealthProblemItem>();

  protected readonly isExpanded = signal(false);

  protected toggle() {
    this.isExpanded.update(isExpanded => !isExpanded);
    if (this.isExpanded()) scrollToExpanded(this.host);
  }
}

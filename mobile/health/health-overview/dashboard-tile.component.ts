import { Component, ElementRef, inject, input, output, signal } from '@angular/core';
import { HealthProblemItem } from '@common/health/health-problem-item';
import { scrollToExpanded } from '@mobile/blocks/after-frame';
import { StatusBreakdownComponent, StatusBreakdownItem } from '@mobile/blocks/status-breakdown.component';
import { TranslatePipe } from '@ngx-translate/core';

export interface DashboardTileOptions {
  testId: string;
  /** A key. */
  title: string;
  iconClass: string;
  statusBreakdown: StatusBreakdownItem[];
  conditionDetails: HealthProblemItem[];
  /** A key, for a kind of which there is nothing. */
  noActivityText: string;
}

/** How many of a kind do well, and what is wrong with the others once the tile is opened. */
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

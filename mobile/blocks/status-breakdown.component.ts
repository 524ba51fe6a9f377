import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

export interface StatusBreakdownItem {
  count?: number;
  /** CSS classes of the icon and its colour. */
  iconClass: string;
  /** Translation key of the icon's meaning. */
  description?: string;
  /** Rank of the severity. Only tests read it. */
  severityValue: number;
}

/** The number of items for each status, on one line. */
@Component({
  selector: 'app-status-breakdown',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (item of items(); track $index) {
      <span class="item">
        <i [class]="item.iconClass" aria-hidden="true"></i>
        @if (item.count) {
          <span [class.text-bold]="boldText()">{{ item.count }}</span>
        }
        @if (item.description) {
          <span class="description-grayed" [class.for-screen-readers]="!showDescription()">{{
            item.description | translate
          }}</span>
        }
      </span>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex-wrap: wrap;
      column-gap: var(--qv-space-3);
      font-size: var(--qv-text-small);
      font-variant-numeric: tabular-nums;
    }
    /* Gives all icons the same size. Elsewhere, icons of severe levels are larger. */
    .item i {
      font-size: 0.875rem;
      -webkit-text-stroke-width: 1px;
    }
    .item i:not([class*=' ']) {
      -webkit-text-stroke-width: 0;
    }
    .item {
      display: inline-flex;
      align-items: center;
      gap: var(--qv-space-1);
      white-space: nowrap;
    }
  `,
})
export class StatusBreakdownComponent {
  readonly items = input.required<StatusBreakdownItem[]>();
  readonly boldText = input(true);
  readonly showDescription = input(false);
}

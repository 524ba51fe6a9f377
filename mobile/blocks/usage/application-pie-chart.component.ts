import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { ApplicationCategoryUsage } from '@common/applications/application-category-usage';
import { toUsageSlices } from '@common/applications/usage-slices';
import { DataSize } from '@common/core/data-size';
import { TranslatePipe } from '@ngx-translate/core';

import { toArcs } from './ring';

const OUTER = 95;
const INNER = 47.5;
/** Distances from the centre: the percentage is on the segment, the icon of the category is outside the ring. */
const PERCENTAGE_RADIUS = 75;
const ICON_RADIUS = 127;
const MIN_SHARE_WITH_PERCENTAGE = 0.03;

/**
 * A ring chart of the data usage. It has a segment for each of the largest application categories, and one for all
 * others. The user can tap a segment.
 */
@Component({
  selector: 'app-application-pie-chart',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="-155 -155 310 310" role="group">
      @for (slice of slices(); track slice.id) {
        <g
          [attr.role]="slice.isClickable ? 'button' : 'img'"
          [attr.tabindex]="slice.isClickable ? 0 : null"
          [attr.aria-label]="(slice.name | translate) + ': ' + slice.size + ', ' + slice.percent"
          [class.clickable]="slice.isClickable"
          [style.--category]="slice.color"
          (click)="choose(slice)"
          (keydown.enter)="choose(slice)"
        >
          <path [attr.d]="slice.path" [attr.fill]="slice.color" />
          @if (slice.hasPercentage) {
            <text [attr.x]="slice.percentagePosition.x" [attr.y]="slice.percentagePosition.y">{{ slice.percent }}</text>
          }
          <foreignObject width="44" height="44" [attr.x]="slice.iconPosition.x" [attr.y]="slice.iconPosition.y"
            ><i aria-hidden="true" [class]="slice.icon"></i
          ></foreignObject>
        </g>
      }
    </svg>
  `,
  styles: `
    :host {
      display: block;
    }
    svg {
      display: block;
      width: 100%;
      max-width: 24rem;
      margin-inline: auto;
    }
    path {
      stroke: var(--qv-surface);
      stroke-width: 2;
    }
    // With a dark outline, white text is readable on any colour.
    text {
      fill: #fff;
      stroke: rgb(15 27 29 / 85%);
      stroke-width: 3px;
      paint-order: stroke;
      font-size: 14px;
      font-weight: var(--qv-bold);
      text-anchor: middle;
      dominant-baseline: central;
    }
    i {
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      // the colour of the category, mixed with the text colour for contrast
      color: color-mix(in srgb, var(--category) 62%, var(--qv-text));
      font-size: 36px;
    }
    .clickable {
      cursor: pointer;
    }
    g:focus-visible {
      outline: none;
    }
    g:focus-visible path {
      stroke: var(--qv-accent);
      stroke-width: 4;
    }
  `,
})
export class ApplicationPieChartComponent {
  /** Sorted by usage, the highest first. */
  readonly applicationUsageSortedList = input<ApplicationCategoryUsage[]>([]);
  readonly totalDataTransferredInBytes = input(0);
  readonly nonClickableCategoryIds = input<string[]>([]);

  /** The id of the tapped category. */
  readonly seriesClick = output<string>();

  protected readonly slices = computed(() => {
    const slices = toUsageSlices(this.applicationUsageSortedList(), this.totalDataTransferredInBytes());
    const arcs = toArcs(
      slices.map(({ bytes }) => bytes),
      OUTER,
      INNER,
    );
    return slices.map(({ category, bytes }, index) => {
      const { path, share, direction } = arcs[index];
      const id = String(category.getId());
      return {
        id,
        path,
        name: category.getStr(),
        color: category.getColor(),
        icon: category.getIcon(),
        size: new DataSize(bytes).getFormattedStr(),
        percent: `${Math.round(share * 100)}\u00a0%`,
        hasPercentage: share > MIN_SHARE_WITH_PERCENTAGE,
        isClickable: !this.nonClickableCategoryIds().includes(id),
        percentagePosition: { x: direction.x * PERCENTAGE_RADIUS, y: direction.y * PERCENTAGE_RADIUS },
        iconPosition: { x: direction.x * ICON_RADIUS - 22, y: direction.y * ICON_RADIUS - 22 },
      };
    });
  });

  protected choose({ id, isClickable }: { id: string; isClickable: boolean }) {
    if (isClickable) this.seriesClick.emit(id);
  }
}

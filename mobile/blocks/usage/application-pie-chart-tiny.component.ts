import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ApplicationCategoryUsage } from '@common/applications/application-category-usage';
import { toUsageSlices } from '@common/applications/usage-slices';

import { toArcs } from './ring';

/** A small ring chart of the most used application categories, without labels. */
@Component({
  selector: 'app-application-pie-chart-tiny',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (slices(); as shown) {
      <svg viewBox="-16 -16 32 32" aria-hidden="true">
        @for (slice of shown; track $index) {
          <path [attr.d]="slice.path" [attr.fill]="slice.color" />
        }
      </svg>
    } @else {
      <i aria-hidden="true" class="qv-applications"></i>
    }
  `,
  styles: `
    :host {
      display: inline-grid;
      place-items: center;
      width: 2rem;
      height: 2rem;
    }
    i {
      color: var(--qv-border);
      font-size: 1.75rem;
    }
  `,
})
export class ApplicationPieChartTinyComponent {
  readonly totalDataTransferredInBytes = input(0);
  /** Sorted by usage, the highest first. */
  readonly applicationUsageSortedList = input<ApplicationCategoryUsage[]>();

  protected readonly slices = computed(() => {
    const usage = this.applicationUsageSortedList();
    if (!usage?.length || !this.totalDataTransferredInBytes()) return undefined;
    const slices = toUsageSlices(usage, this.totalDataTransferredInBytes());
    const arcs = toArcs(
      slices.map(({ bytes }) => bytes),
      16,
      8,
    );
    return slices.map(({ category }, index) => ({ path: arcs[index].path, color: category.getColor() }));
  });
}

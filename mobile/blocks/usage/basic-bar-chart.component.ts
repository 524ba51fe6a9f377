import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

type PlotRecord = object;

/** A bar chart. The length of each bar is the value's share of the total. */
@Component({
  selector: 'app-basic-bar-chart',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl>
      @for (bar of bars(); track $index) {
        <dt>{{ bar.label }}</dt>
        <dd [attr.aria-label]="bar.percentage">
          <span [style.width]="bar.percentage" [style.background]="barColor()"></span>
        </dd>
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: 1fr 1fr;
      align-items: center;
      gap: var(--qv-space-2) var(--qv-space-3);
      margin: 0;
      padding: var(--qv-space-1) var(--qv-space-4) var(--qv-space-3);
    }
    dt {
      color: var(--qv-muted);
      overflow-wrap: anywhere;
    }
    dd {
      margin: 0;
      background: var(--qv-well);
    }
    span {
      display: block;
      min-width: 2px;
      height: 0.75rem;
    }
  `,
})
export class BasicBarChart {
  readonly plotData = input<readonly PlotRecord[]>([]);
  readonly labelProperty = input('');
  readonly valueProperty = input('');
  readonly barColor = input('#041079');

  protected readonly bars = computed(() => {
    const read = (record: PlotRecord, property: string): unknown => record[property as keyof PlotRecord];
    const records = this.plotData().map(record => ({
      label: String(read(record, this.labelProperty()) ?? ''),
      value: Number(read(record, this.valueProperty())) || 0,
    }));
    const sum = records.reduce((all, { value }) => all + value, 0);
    return records.map(({ label, value }) => ({ label, percentage: `${sum ? Math.round((value * 100) / sum) : 0}%` }));
  });
}

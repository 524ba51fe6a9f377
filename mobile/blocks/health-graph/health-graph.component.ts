import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  model,
  NgZone,
  output,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { BarController, BarElement, Chart, LinearScale, LineController, LineElement, PointElement } from 'chart.js';

import { HealthChart, HealthGraphData, HealthGraphOptionsBuilder } from './health-graph-options-builder';

Chart.register(BarController, BarElement, LinearScale, LineController, LineElement, PointElement);

/**
 * A chart of the health score and the number of problems during one day. The user can select a sample. Fills its
 * container. Screen readers get the most important values.
 */
@Component({
  selector: 'app-health-graph',
  template: `<canvas #canvas role="img" [attr.aria-label]="description()"></canvas>`,
  styles: `
    :host {
      display: block;
      position: relative;
      height: 100%;
    }
  `,
})
export class HealthGraphComponent {
  readonly graphConfig = input.required<HealthGraphOptionsBuilder>();
  readonly graphData = input<HealthGraphData>();
  /** Unix time of the selected sample, in ms. */
  readonly selectedTimestamp = model<number>();
  readonly selectedPositionChange = output<{ x: number; y: number }>();

  private readonly language = toSignal(inject(TranslateService).onLangChange);
  protected readonly description = computed(() => {
    this.language();
    const data = this.graphData();
    return data && this.graphConfig().getDescription(data);
  });
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private chart?: HealthChart;

  constructor() {
    const zone = inject(NgZone);
    // Chart.js registers its event listeners here: they have to run in Angular's zone, so that a tap also updates the
    // rest of the page
    afterNextRender(() => zone.run(() => this.draw()));
    effect(() => {
      this.language();
      this.update(this.graphData());
    });
    inject(DestroyRef).onDestroy(() => this.chart?.destroy());
  }

  private draw() {
    const builder = this.graphConfig();
    this.chart = new Chart(this.canvas().nativeElement, builder.getOptions());
    builder.setPointClickHandler(time => {
      builder.selectPoint(this.chart!, time);
      this.selectedTimestamp.set(time);
      this.emitPosition();
    });
    this.update(this.graphData());
  }

  private update(data?: HealthGraphData) {
    if (!this.chart || !data) return;
    this.graphConfig().updateChartData(this.chart, data);
    this.emitPosition();
  }

  private emitPosition() {
    const position = this.graphConfig().getLastSelectedPointPosition();
    if (position) this.selectedPositionChange.emit(position);
  }
}

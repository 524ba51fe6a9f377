import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';

import type { HealthGraphData } from './health-graph-options-builder';

/** Vertical layout, in percent of the height: the curve is at the top, the columns are at the bottom. */
const CURVE = { top: 4, height: 54 };
const COLUMNS = { bottom: 100, height: 36 };
/** The score range of each level. Scores go from 0 to 100, but the axis goes from -1 to 101, as in the large chart. */
const LEVELS = [
  { token: 'good', from: 66.5, to: 101 },
  { token: 'fair', from: 33.5, to: 66.5 },
  { token: 'poor', from: -1, to: 33.5 },
];
const DAY_MS = 86_400_000;

let curves = 0;

/**
 * A chart of the health in the last 24 hours: the score as a curve in the colours of the health levels, the number of
 * problems as columns. Fills its container.
 */
@Component({
  selector: 'app-health-curve',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 100 100" preserveAspectRatio="none" role="img" [attr.aria-label]="description()">
      <linearGradient
        [attr.id]="levelsId"
        gradientUnits="userSpaceOnUse"
        x1="0"
        x2="0"
        [attr.y1]="top"
        [attr.y2]="top + height"
      >
        @for (level of levels; track level.token) {
          <stop [attr.offset]="level.start" [style.stop-color]="'var(--qv-' + level.token + ')'" />
          <stop [attr.offset]="level.end" [style.stop-color]="'var(--qv-' + level.token + ')'" />
        }
      </linearGradient>
      <path class="columns" [attr.d]="columns()" />
      <path class="curve" [attr.d]="curve()" [attr.stroke]="'url(#' + levelsId + ')'" />
    </svg>
    @if (end(); as last) {
      <i aria-hidden="true" [class]="last.icon" [style.top.%]="last.y" [style.left.%]="last.x"></i>
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
    }
    svg {
      position: absolute;
      width: 100%;
      height: 100%;
      overflow: visible;
    }
    .columns {
      fill: var(--qv-none);
    }
    .curve {
      fill: none;
      stroke-width: 3;
      stroke-linecap: round;
      stroke-linejoin: round;
      vector-effect: non-scaling-stroke;
    }
    i {
      position: absolute;
      transform: translate(-50%, -50%);
    }
  `,
})
export class HealthCurveComponent {
  readonly data = input.required<HealthGraphData>();
  readonly description = input('');

  protected readonly levelsId = `health-levels-${curves++}`;
  protected readonly top = CURVE.top;
  protected readonly height = CURVE.height;
  protected readonly levels = LEVELS.map(({ token, from, to }) => ({
    token,
    start: (LEVELS[0].to - to) / 102,
    end: (LEVELS[0].to - from) / 102,
  }));

  private readonly start = computed(() => {
    const { health } = this.data();
    const newest = health.at(-1)?.time ?? 0;
    return Math.max(newest - DAY_MS, health[0]?.time ?? 0);
  });
  /** Always one day, also for a new site: its curve ends before the right edge. */
  private readonly span = computed(() => DAY_MS + this.data().samplesPeriodMs);

  /** The SVG path of the curve. Missing samples interrupt it. */
  protected readonly curve = computed(() => {
    let last: number | undefined;
    return this.data()
      .health.filter(({ time }) => time >= this.start())
      .map(({ time, value }) => {
        if (value === null) return ((last = undefined), '');
        const isConnected = last !== undefined && time - last <= this.data().samplesPeriodMs * 1.5;
        last = time;
        const [x, y] = [this.x(time), toHeight(value)].map(round);
        // `h0` makes a single point visible
        return isConnected ? `L${x} ${y}` : `M${x} ${y}h0`;
      })
      .join('');
  });

  protected readonly columns = computed(() => {
    const events = this.data().events.filter(({ time, value }) => time >= this.start() && value);
    const most = Math.max(...events.map(({ value }) => value!), 1);
    const width = round((this.data().samplesPeriodMs / this.span()) * 100);
    return events
      .map(({ time, value }) => {
        const height = round((value! / most) * COLUMNS.height);
        return `M${round(this.x(time))} ${COLUMNS.bottom}v${-height}h${width}v${height}z`;
      })
      .join('');
  });

  protected readonly end = computed(() => {
    const last = this.data().health.at(-1);
    if (!last || last.value === null || last.severity === HealthSeverityEnum.NONE) return undefined;
    return { icon: last.severity.getIconClassWithColor(), x: this.x(last.time), y: toHeight(last.value) };
  });

  private x(time: number) {
    return ((time - this.start()) / this.span()) * 100;
  }
}

function toHeight(score: number) {
  return CURVE.top + ((LEVELS[0].to - score) / 102) * CURVE.height;
}

function round(value: number) {
  return Math.round(value * 100) / 100;
}

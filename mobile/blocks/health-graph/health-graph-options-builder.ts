import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { moment } from '@common/core/dates';
import { EMPTY_VALUE } from '@common/core/empty-value';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { Timezone } from '@common/core/timezone';
import { HealthHistory } from '@common/health/health-history';
import { HealthOverview } from '@common/sites/dashboard-overview';
import { HealthScore } from '@common/sites/health-score';
import type { TranslateService } from '@ngx-translate/core';
import type { Chart, ChartConfiguration, LineElement, PointElement, PointStyle, ScriptableContext } from 'chart.js';

/**
 * Sizes of the chart. `healthGraphHeight`, `eventsGraphHeight` and `graphsGap` are shares of the total height, the
 * other sizes are in px.
 */
export interface HealthGraphLayoutOptions {
  healthGraphHeight: number;
  eventsGraphHeight: number;
  graphsGap: number;
  /** Width of a column. If it is 0, Chart.js chooses the width. */
  columnPointPadding: number;
  showEventColumnsMarker: boolean;
  markerIconSize: number;
  nowText?: string;
}

interface GraphPoint {
  /** Unix time in ms. */
  time: number;
  /** Null if there is no value for this time: the chart has a gap there. */
  value: number | null;
  isMarked: boolean;
}

export interface HealthPoint extends GraphPoint {
  severity: HealthSeverityEnum;
}

/** Both lists are sorted by time, the oldest first. */
export interface HealthGraphData {
  health: HealthPoint[];
  /** Number of health problems at each time. */
  events: GraphPoint[];
  samplesPeriodMs: number;
}

export type HealthChartConfiguration = ChartConfiguration<'line' | 'bar', GraphPoint[]>;
export type HealthChart = Chart<'line' | 'bar', GraphPoint[]>;

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
/**
 * Limits on the axis of the scores. Scores go from 0 to 100, and the axis is a little longer, so that the thick curve
 * isn't cut off. The level "fair" begins at 33.5, the level "good" at 66.5.
 */
const [LOWEST, FAIR_FROM, GOOD_FROM, HIGHEST] = [-1, 33.5, 66.5, 101];
const CURVE = 3;
const MARKER_OUTLINE = 4;
const MARKER_SHAPES = new Map<unknown, PointStyle>([
  [HealthSeverityEnum.POOR, 'rectRot'],
  [HealthSeverityEnum.FAIR, 'triangle'],
]);

/**
 * Prepares the data and the Chart.js configuration for a chart of the health during one day. The chart has two parts
 * above the same time axis: the score as a curve in the colours of the health levels, and the number of problems as
 * columns.
 */
export class HealthGraphOptionsBuilder {
  readonly historicalPeriodRangeMs = 24 * HOUR;
  readonly tickInterval = 4 * HOUR;
  tickPositions?: number[];
  private nowTimestamp = 0;
  private lastSelectedPoint?: { x: number; y: number };
  private onPointClick: (time: number) => void = () => {};

  private constructor(
    private readonly timezone: Timezone,
    private readonly translate: TranslateService,
    readonly layout: HealthGraphLayoutOptions,
  ) {}

  /**
   * Returns the builder for the small chart on the home screens. This builder only prepares the data:
   * `HealthCurveComponent` draws the chart without Chart.js.
   */
  static getCardConfig(timezone: Timezone, translate: TranslateService) {
    return new HealthGraphOptionsBuilder(timezone, translate, {
      healthGraphHeight: 65,
      eventsGraphHeight: 35,
      graphsGap: 12,
      columnPointPadding: 0,
      showEventColumnsMarker: false,
      markerIconSize: 8,
    });
  }

  static getLargeViewConfig(timezone: Timezone, translate: TranslateService) {
    return new HealthGraphOptionsBuilder(timezone, translate, {
      healthGraphHeight: 48,
      eventsGraphHeight: 32,
      graphsGap: 12,
      columnPointPadding: 0,
      showEventColumnsMarker: true,
      markerIconSize: 12,
      // a getter, because the language can change
      get nowText() {
        return translate.instant('system-health.label-now') as string;
      },
    });
  }

  setPointClickHandler(handler: (time: number) => void) {
    this.onPointClick = handler;
  }

  setNowTimestamp(time: number) {
    this.nowTimestamp = time;
  }

  getNowTimestamp() {
    return this.nowTimestamp;
  }

  getNowTextWhenAvailable(time: number) {
    return time === this.nowTimestamp ? this.layout.nowText : undefined;
  }

  getLastSelectedPointPosition() {
    return this.lastSelectedPoint && { x: this.lastSelectedPoint.x, y: this.lastSelectedPoint.y };
  }

  getDataFromHealthOverview({ current, historical, samplesPeriodMs }: HealthOverview): HealthGraphData {
    const samples = [...historical, current].map(score => ({ time: score.sampleTime.getEpochTimeMs(), score }));
    return this.getData(samples, samplesPeriodMs, current.sampleTime.getEpochTimeMs());
  }

  getDataFromHealthType(
    { health: { current, historical, samplesPeriodMs } }: HealthHistory,
    selectedTime: number,
  ): HealthGraphData {
    const samples = [...historical, current].map(({ sampleTime, score }) => ({
      time: sampleTime.getEpochTimeMs(),
      score,
    }));
    return this.getData(samples, samplesPeriodMs, selectedTime);
  }

  getHealthAxisExtremes(points: readonly { time: number }[]) {
    const newest = points.at(-1)?.time ?? Date.now();
    const max =
      points.length > 1
        ? Math.max(points[0].time + this.historicalPeriodRangeMs, newest)
        : newest + this.historicalPeriodRangeMs;
    const min = max - this.historicalPeriodRangeMs - 10 * MINUTE;
    const tickPositions: number[] = [];
    const first = newest - Math.floor((newest - min) / this.tickInterval) * this.tickInterval;
    for (let tick = first; tick <= max; tick += this.tickInterval) tickPositions.push(tick);
    return { min, max, tickPositions };
  }

  getOptions(data?: HealthGraphData): HealthChartConfiguration {
    return this.isLargeView ? this.getLargeViewOptions(data) : this.getBaseOptions(data);
  }

  updateChartData(chart: HealthChart, data?: HealthGraphData) {
    if (!data?.health.length) return;
    const [health, events] = chart.data.datasets;
    const { min, max, tickPositions } = this.getHealthAxisExtremes(data.health);
    this.tickPositions = tickPositions;
    Object.assign(health, { data: data.health, spanGaps: getLongestSpan(data) });
    events.data = data.events;
    Object.assign(chart.options.scales!['x']!, { min, max });
    chart.update('none');
    // new samples can change the index of the selected sample, so its point in the chart has to be found again
    const points = chart.getDatasetMeta(0).data;
    this.lastSelectedPoint = points[data.health.findIndex(({ isMarked }) => isMarked)] ?? points.at(-1);
  }

  selectPoint(chart: HealthChart, time: number) {
    for (const [index, { data }] of chart.data.datasets.entries()) {
      if (index && !this.layout.showEventColumnsMarker) continue;
      for (const point of data) point.isMarked = point.time === time;
      this.lastSelectedPoint = chart.getDatasetMeta(index).data[data.findIndex(point => point.time === time)];
    }
    chart.update('none');
  }

  /** Describes the chart for screen readers. */
  getDescription({ health }: HealthGraphData): string {
    const measured = health.filter(({ value }) => value !== null);
    if (!measured.length) return '';
    const lowest = measured.reduce((low, point) => (point.value! < low.value! ? point : low));
    const now = health.at(-1)!.value;
    return this.translate.instant('system-health.graph-description', {
      now: now === null ? EMPTY_VALUE : `${now}%`,
      lowest: `${lowest.value}%`,
      time: this.getTimeOfDay(lowest.time),
    });
  }

  private get isLargeView() {
    return this.layout.showEventColumnsMarker;
  }

  private getData(
    samples: { time: number; score: HealthScore }[],
    samplesPeriodMs: number,
    markedTime: number,
  ): HealthGraphData {
    const health = samples.map(({ time, score }) => ({
      time,
      value: score.scorePct ?? null,
      isMarked: time === markedTime,
      severity: score.scoreSeverity,
    }));
    const events: GraphPoint[] = samples.map(({ time, score }) => ({
      time,
      value: score.conditionsCount,
      isMarked: this.layout.showEventColumnsMarker && time === markedTime,
    }));
    // adds an empty second column, because a single column would take the whole width
    if (events.length === 1) events.push({ time: events[0].time + samplesPeriodMs, value: null, isMarked: false });
    return { health, events, samplesPeriodMs };
  }

  private getBaseOptions(data?: HealthGraphData): HealthChartConfiguration {
    const { healthGraphHeight, eventsGraphHeight, graphsGap, columnPointPadding, markerIconSize } = this.layout;
    const extremes = data && this.getHealthAxisExtremes(data.health);
    this.tickPositions = extremes?.tickPositions;
    const clip = { left: 0, top: markerIconSize, right: markerIconSize, bottom: 0 };
    const plot = { type: 'linear', position: 'left', stack: 'plots', display: false } as const;
    return {
      type: 'line',
      data: {
        datasets: [
          {
            type: 'line',
            yAxisID: 'health',
            data: data?.health ?? [],
            spanGaps: getLongestSpan(data),
            clip,
            cubicInterpolationMode: 'monotone',
            borderWidth: CURVE,
            borderColor: ({ chart }) => getCurveColour(chart),
            pointRadius: context => (getPoint(context)?.isMarked ? markerIconSize / 2 - MARKER_OUTLINE / 2 : 0),
            pointStyle: context => MARKER_SHAPES.get(getPoint(context)?.severity) ?? 'circle',
            pointBackgroundColor: getMarkerColour,
            pointBorderColor: getMarkerColour,
            pointBorderWidth: MARKER_OUTLINE,
          },
          {
            type: 'bar',
            yAxisID: 'events',
            data: data?.events ?? [],
            clip,
            backgroundColor: ({ chart }) => getColour(chart, 'none'),
            borderColor: ({ chart }) => getColour(chart, 'none-edge'),
            borderWidth: { top: 1.5, right: 0, bottom: 0, left: 0 },
            categoryPercentage: 1,
            barPercentage: 0.98,
            ...(columnPointPadding && { barThickness: columnPointPadding }),
          },
        ],
      },
      options: {
        parsing: { xAxisKey: 'time', yAxisKey: 'value' },
        animation: false,
        maintainAspectRatio: false,
        events: [],
        layout: { padding: { top: markerIconSize, left: markerIconSize / 2, right: markerIconSize / 2, bottom: 0 } },
        scales: {
          x: { type: 'linear', display: false, offset: false, min: extremes?.min, max: extremes?.max },
          health: { ...plot, weight: 3, stackWeight: healthGraphHeight, min: LOWEST, max: HIGHEST },
          gap: { ...plot, weight: 2, stackWeight: graphsGap },
          events: { ...plot, weight: 1, stackWeight: eventsGraphHeight, min: 0 },
        },
      },
    };
  }

  private getLargeViewOptions(data?: HealthGraphData): HealthChartConfiguration {
    const { options, ...configuration } = this.getBaseOptions(data);
    const { x, health, ...scales } = options!.scales!;
    return {
      ...configuration,
      options: {
        ...options,
        events: ['click'],
        scales: {
          ...scales,
          x: {
            ...x,
            display: true,
            grid: { display: false },
            afterBuildTicks: axis => void (axis.ticks = (this.tickPositions ?? []).map(value => ({ value }))),
            ticks: {
              autoSkip: false,
              color: ({ chart }) => getColour(chart, 'text'),
              callback: time => this.getTickLabel(Number(time)),
            },
          },
          health: {
            ...health,
            display: true,
            grid: { display: false },
            ticks: { display: false },
            border: { width: 1 },
          },
        },
      },
      plugins: [
        {
          id: 'selection',
          // handles taps here, because `onClick` ignores taps beyond the end of the time axis, and half of the newest
          // column is there
          afterEvent: (chart, { event }) => this.onTap(event.native!, chart as unknown as HealthChart),
          beforeDatasetsDraw: drawCrosshair,
          beforeDatasetDraw: drawCurveOutline,
          afterDatasetsDraw: drawColumnMarker,
        },
      ],
    };
  }

  private getTickLabel(time: number) {
    return this.getNowTextWhenAvailable(time) ?? this.getTimeOfDay(time);
  }

  private getTimeOfDay(time: number) {
    return DateTimeFormatter.getFormattedTime(moment.tz(time, this.timezone.timezoneIana), true);
  }

  /** Selects the sample closest to the tap: the columns are narrower than a finger. */
  private onTap(event: Event, chart: HealthChart) {
    const [nearest] = chart.getElementsAtEventForMode(
      event,
      'nearest',
      { axis: 'x', intersect: false, includeInvisible: true },
      false,
    );
    if (nearest) this.onPointClick(chart.data.datasets[nearest.datasetIndex].data[nearest.index].time);
  }
}

/** Returns the value of `spanGaps`: if two samples are further apart than this time, the curve has a gap. */
function getLongestSpan(data?: HealthGraphData) {
  return data?.samplesPeriodMs ? data.samplesPeriodMs * 1.5 : false;
}

function getPoint({ raw }: ScriptableContext<'line'>) {
  return raw as HealthPoint | undefined;
}

function getColour({ canvas }: Pick<Chart, 'canvas'>, token: string) {
  return getComputedStyle(canvas).getPropertyValue(`--qv-${token}`);
}

function getMarkerColour(context: ScriptableContext<'line'>) {
  return getColour(context.chart, getPoint(context)?.severity.getApiId() as string);
}

/** Returns a vertical gradient, so that the curve changes its colour exactly where another level begins. */
function getCurveColour(chart: Pick<Chart, 'canvas' | 'ctx' | 'scales'>, suffix = '') {
  const health = chart.scales['health'];
  if (!(health.bottom > health.top)) return undefined;
  const gradient = chart.ctx.createLinearGradient(0, health.bottom, 0, health.top);
  const levels = [
    { token: 'poor', from: LOWEST, to: FAIR_FROM },
    { token: 'fair', from: FAIR_FROM, to: GOOD_FROM },
    { token: 'good', from: GOOD_FROM, to: HIGHEST },
  ];
  for (const { token, from, to } of levels) {
    for (const score of [from, to])
      gradient.addColorStop((score - LOWEST) / (HIGHEST - LOWEST), getColour(chart, token + suffix));
  }
  return gradient;
}

/** Draws a darker outline behind the curve, so that it is visible in sunlight. */
function drawCurveOutline(chart: Chart, { index }: { index: number }) {
  if (index) return;
  const curve = chart.getDatasetMeta(0).dataset as LineElement;
  const { options } = curve;
  curve.options = { ...options, borderWidth: 2 * CURVE, borderColor: getCurveColour(chart, '-edge')! };
  curve.updateControlPoints(chart.chartArea, 'x');
  curve.draw(chart.ctx, chart.chartArea);
  curve.options = options;
}

function findMarked(chart: Chart, datasetIndex: number): PointElement | undefined {
  const points = chart.data.datasets[datasetIndex].data as unknown as GraphPoint[];
  return chart.getDatasetMeta(datasetIndex).data[points.findIndex(({ isMarked }) => isMarked)] as
    PointElement | undefined;
}

function drawCrosshair(chart: Chart) {
  const { ctx, chartArea } = chart;
  const x = findMarked(chart, 0)?.x;
  if (x === undefined) return;
  ctx.save();
  ctx.strokeStyle = getColour(chart, 'text');
  ctx.lineWidth = 1.5;
  ctx.beginPath();
  ctx.moveTo(x, chartArea.top);
  ctx.lineTo(x, chartArea.bottom);
  ctx.stroke();
  ctx.restore();
}

/** Draws a small box above the column of the selected sample. */
function drawColumnMarker(chart: Chart) {
  const column = findMarked(chart, 1);
  if (!column) return;
  const { ctx } = chart;
  ctx.save();
  ctx.fillStyle = getColour(chart, 'none');
  ctx.strokeStyle = getColour(chart, 'text');
  ctx.beginPath();
  ctx.roundRect(column.x - 2, column.y - 10, 6, 6, 4);
  ctx.fill();
  ctx.stroke();
  ctx.restore();
}

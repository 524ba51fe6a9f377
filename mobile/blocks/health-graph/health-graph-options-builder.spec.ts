/*
 * Checks how the builder turns health samples into points, an axis range, a description and a
 * selected position, without drawing anything. Raw samples in seconds pass through the overview or
 * history classes, and the builder returns points in ms. The card builder is shared by most tests,
 * because the methods they call on it store nothing. The selection test creates its own large
 * builder, since that one remembers the selected point.
 */
import { AppLocale } from '@common/core/app-locale';
import { Timezone } from '@common/core/timezone';
import { HealthHistory } from '@common/health/health-history';
import { DashboardOverview, HealthOverviewBody } from '@common/sites/dashboard-overview';
import type { TranslateService } from '@ngx-translate/core';

import { HealthChart, HealthGraphOptionsBuilder } from './health-graph-options-builder';

const HOUR = 3_600_000;
const NOON = Date.UTC(2026, 5, 1, 12);
const timezone = new Timezone({ timezoneIana: 'America/Toronto' });
/**
 * Returns the parameters as JSON, so that a test can parse them back out of the description.
 */
const translate = {
  instant: (key: string, values?: object) => (values ? JSON.stringify(values) : key),
} as TranslateService;
const overviewOf = (body: HealthOverviewBody) =>
  DashboardOverview.getHealthOverview({ samplePeriodSeconds: 600, ...body });
const sample = (time: number, scoreSeverity?: string, score?: number) => ({
  sampleTime: time / 1000,
  healthScore: { scoreSeverity, score, conditionsCount: 2 },
});

describe('HealthGraphOptionsBuilder', () => {
  const builder = HealthGraphOptionsBuilder.getCardConfig(timezone, translate);

  // In the second case the axis ends at NOON + 22 h, so ticks every 4 h from NOON stop at NOON +
  // 20 h, which makes 6.
  it.each([
    ['one sample', [NOON], NOON, NOON + 24 * HOUR, 7],
    ['less than a day', [NOON - 2 * HOUR, NOON], NOON - 2 * HOUR, NOON + 22 * HOUR, 6],
    ['more than a day', [NOON - 30 * HOUR, NOON], NOON - 24 * HOUR, NOON, 7],
  ])('shows one day, with a tick at the newest sample: %s', (_, times, from, to, ticks) => {
    const { min, max, tickPositions } = builder.getHealthAxisExtremes(times.map(time => ({ time })));
    // The axis starts ten minutes (HOUR / 6) before the day it shows.
    expect([min, max]).toEqual([from - HOUR / 6, to]);
    expect([
      tickPositions.includes(NOON),
      tickPositions.length,
      tickPositions.every((tick, at) => !at || tick - tickPositions[at - 1] === 4 * HOUR),
    ]).toEqual([true, ticks, true]);
  });

  it('leaves a gap for missing values, and marks the current sample', () => {
    const overview = overviewOf({
      currentScore: { scoreSeverity: 'fair', score: 60 },
      historicalScore: [sample(NOON, 'none', 0), sample(NOON - HOUR, 'good', 90)],
    });
    const { health, events } = builder.getDataFromHealthOverview(overview);
    // The history is passed newest first, but the points come out oldest first. A score of 0 with
    // the severity "none" becomes null, not 0.
    expect(health.map(({ value, isMarked }) => [value, isMarked])).toEqual([
      [90, false],
      [null, false],
      [60, true],
    ]);
    // A sample without a score keeps its column; the current score has no `conditionsCount`, which
    // gives 0.
    expect(events.map(({ value }) => value)).toEqual([2, 2, 0]);
  });

  it('adds an empty sample, so that a single column stays narrow', () => {
    const { health, events } = builder.getDataFromHealthOverview(
      overviewOf({ currentScore: { scoreSeverity: 'good', score: 90 } }),
    );
    expect([health.length, events.length, events[1].time - events[0].time, events[1].value]).toEqual([
      1,
      2,
      600_000,
      null,
    ]);
  });

  it('describes the values with the local time of the site', () => {
    AppLocale.setLocale('en-US');
    const data = builder.getDataFromHealthOverview(
      overviewOf({
        currentScore: { scoreSeverity: 'good', score: 90 },
        historicalScore: [sample(NOON, 'poor', 20), sample(NOON + HOUR, 'none')],
      }),
    );
    // NOON is in UTC, and Toronto is four hours behind in June. The sample without a score can't
    // be the lowest.
    expect(JSON.parse(builder.getDescription(data))).toEqual({
      now: '90%',
      lowest: '20%',
      time: expect.stringMatching(/^8:00 AM/),
    });
  });

  it('moves the selection to the selected sample, and keeps its position up to date', () => {
    const large = HealthGraphOptionsBuilder.getLargeViewConfig(timezone, translate);
    const history = new HealthHistory({
      samplePeriodSeconds: 600,
      historicalHealths: [NOON - HOUR, NOON].map(time => ({ sampleTime: time / 1000 })),
    });
    const { health, events } = large.getDataFromHealthType(history, NOON);
    const points = health.map((_, at) => ({ x: at, y: 1 }));
    const chart = {
      data: { datasets: [{ data: health }, { data: events }] },
      options: { scales: { x: {} } },
      // Both datasets share these points, whose `x` is the index of the sample.
      getDatasetMeta: () => ({ data: points }),
      update: vi.fn(),
    };
    large.selectPoint(chart as unknown as HealthChart, NOON - HOUR);
    // `selectPoint` changes the points in place, so the marks show up in the original lists.
    expect([health, events].map(points => points.filter(({ isMarked }) => isMarked).map(({ time }) => time))).toEqual([
      [NOON - HOUR],
      [NOON - HOUR],
    ]);
    expect(large.getLastSelectedPointPosition()).toEqual({ x: 0, y: 1 });
    large.updateChartData(chart as unknown as HealthChart, large.getDataFromHealthType(history, NOON));
    expect(large.getLastSelectedPointPosition()).toEqual({ x: 1, y: 1 });
  });
});

/*
 * Reads a site's current health score and classifies its recent movement by comparing stored
 * snapshots with a fresh one.
 */
import { ApiTrend } from '@common/wire/health';
import { Snapshot, historyOf } from './network/snapshot';
import type { Site } from './sites';

export const healthOf = (site: Site) => new Snapshot(site).health.score;

/** Returns the trend of the health score over the last six hours. */
export function trendOf(site: Site): ApiTrend {
  const now = new Snapshot(site);
  const scores = [...historyOf(now).slice(-12), now]
    .map(({ health }) => health.score.score)
    .filter(score => score !== undefined);
  const change = (scores.at(-1) ?? 0) - (scores[0] ?? 0);
  // Checked first, since a swing that returns would otherwise pass as stable: 80, 60, 82 spans 22
  // but changes by 2.
  if (Math.max(...scores) - Math.min(...scores) > 15 && Math.abs(change) < 8) return ApiTrend.Unstable;
  return Math.abs(change) < 4 ? ApiTrend.Stable : change > 0 ? ApiTrend.Increasing : ApiTrend.Decreasing;
}

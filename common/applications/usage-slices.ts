import { ApplicationCategoryEnum } from './application-category-enum';
import { ApplicationCategoryUsage } from './application-category-usage';

/** A slice of a ring chart that shows data usage by category. */
export interface UsageSlice {
  category: ApplicationCategoryEnum;
  bytes: number;
}

const MAX_CATEGORIES = 4;
const MIN_PERCENT = 3;

/** Returns a slice for each of the largest categories, and one slice for all others. */
export function toUsageSlices(sortedUsage: readonly ApplicationCategoryUsage[], totalBytes: number): UsageSlice[] {
  const slices = sortedUsage
    .slice(0, MAX_CATEGORIES)
    .filter(usage => usage.getUsagePercent() > MIN_PERCENT)
    .map(usage => ({ category: usage.getApplicationCategory(), bytes: usage.getDataTransferred().getValueInBytes() }));
  const rest = totalBytes - slices.reduce((sum, { bytes }) => sum + bytes, 0);
  return rest > 0 ? [...slices, { category: ApplicationCategoryEnum.OTHER, bytes: rest }] : slices;
}

import { ApplicationCategoryEnum } from './application-category-enum';
import { ApplicationCategoryUsage } from './application-category-usage';

/** A part of a ring that shows what the data was for. */
export interface UsageSlice {
  category: ApplicationCategoryEnum;
  bytes: number;
}

const LARGEST = 4;
const LEAST_PERCENT = 3;

/** The largest categories of a list that begins with them, and all the rest as one slice. */
export function toUsageSlices(sortedUsage: readonly ApplicationCategoryUsage[], totalBytes: number): UsageSlice[] {
  const slices = sortedUsage
    .slice(0, LARGEST)
    .filter(usage => usage.getUsagePercent() > LEAST_PERCENT)
    .map(usage => ({ category: usage.getApplicationCategory(), bytes: usage.getDataTransferred().getValueInBytes() }));
  const rest = totalBytes - slices.reduce((sum, { bytes }) => sum + bytes, 0);
  return rest > 0 ? [...slices, { category: ApplicationCategoryEnum.OTHER, bytes: rest }] : slices;
}

import {
  compareChain,
  compareComparableNullsLast,
  compareNullsLast,
  naturalCompare,
  numericCompare,
} from '@common/core/comparators';
import type { HealthSeverityEnum } from '@common/core/health-severity-enum';

export interface ComparedNetwork {
  health?: { severity: HealthSeverityEnum };
  vlanId?: number | null;
  getName(): string;
}

/** Sorts networks and WANs by health, the most severe first, then by VLAN and name. */
export function compareNetworks(a: ComparedNetwork, b: ComparedNetwork) {
  return compareChain([
    () => compareComparableNullsLast(a.health?.severity, b.health?.severity),
    () => compareNullsLast(a.vlanId, b.vlanId, numericCompare),
    () => naturalCompare(a.getName(), b.getName()),
  ]);
}

import { IconSize } from './enum-base';

type SizeMap = Readonly<Record<IconSize, string>>;

function inAllSizes(family: string, rest: string): SizeMap {
  return { xsmall: `${family}_xsmall_${rest}`, small: `${family}_small_${rest}`, medium: `${family}_medium_${rest}`, large: `${family}_large_${rest}` };
}

export const HealthIcons = {
  GOOD: inAllSizes('health', 'good'),
  FAIR: inAllSizes('health', 'fair'),
  POOR: inAllSizes('health', 'poor'),
  UNKNOWN: inAllSizes('health', 'unknown'),
};

export const SeverityIcons = {
  INFO: inAllSizes('severity', 'info'),
  MINOR: inAllSizes('severity', 'minor'),
  MAJOR: inAllSizes('severity', 'major'),
  CRITICAL: inAllSizes('severity', 'critical'),
  UNKNOWN: inAllSizes('severity', 'unknown'),
};

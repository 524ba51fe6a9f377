export const TimeConstants = {
  oneSecondMs: 1_000,
  oneMinuteMs: 60_000,
  tenMinuteMs: 600_000,
  oneHourMs: 3_600_000,
  oneDayMs: 86_400_000,
} as const;

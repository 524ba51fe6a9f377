import { ApiDay } from '@common/wire/policies';
import { ApiAlertType } from '@common/wire/health';
import { ApiSiteMaintenanceState } from '@common/wire/sites';
import type { Alert } from './alerts';

/** The installed software of a site's devices, and when it is updated. Times are in seconds since the epoch. */
export interface Maintenance {
  currentVersion: string;
  /** The version before the last update. Devices that were offline during the update still have it. */
  previousVersion: string;
  lastUpdateTime: number;
  /** The version to be installed next. */
  newVersion?: string;
  releasedTime: number;
  day: ApiDay;
  /** Local time of the site, such as "03:00". */
  startTime: string;
  updateDelayInDays: number;
  /** The date that the user chose for the next update, instead of the weekly window. */
  scheduledTime?: number;
  /** Start of the next weekly update window, calculated from `day`, `startTime` and `updateDelayInDays`. */
  windowTime?: number;
  /** Start of the running update. */
  startedTime?: number;
  /** True makes the next update end without installing the new version. */
  isFailing?: boolean;
}

/** The properties of a site that a software update needs or changes. */
interface MaintainedSite {
  maintenance: Maintenance;
  timezone: string;
  alerts: Alert[];
}

export const CHANGE_LOG: Record<string, string[]> = {
  en: [
    'Access points change channels without interrupting calls.',
    'Switches start about twenty seconds faster.',
    'Guest portals load more quickly on older phones.',
    'The health score takes short interruptions into account.',
    'Cable tests work on stacks.',
    'Security fixes.',
  ],
  de: [
    'Access Points wechseln den Kanal, ohne Gespräche zu unterbrechen.',
    'Switches starten etwa zwanzig Sekunden schneller.',
    'Gästeportale laden auf älteren Telefonen schneller.',
    'Die Zustandsbewertung berücksichtigt kurze Unterbrechungen.',
    'Kabeltests funktionieren auch in Stacks.',
    'Sicherheitskorrekturen.',
  ],
};

/** The states of an update and their durations in seconds. */
const STATES: [ApiSiteMaintenanceState, number][] = [
  [ApiSiteMaintenanceState.StartedMaintenance, 5],
  [ApiSiteMaintenanceState.DownloadingInstalling, 25],
  [ApiSiteMaintenanceState.Rebooting, 20],
  [ApiSiteMaintenanceState.Completing, 10],
];
const DURATION = STATES.reduce((sum, [, seconds]) => sum + seconds, 0);

const OLD_SOFTWARE: string[] = [
  ApiAlertType.NewSoftwareAvailable,
  ApiAlertType.DeviceNotUpdated,
  ApiAlertType.StackMemberNotUpdated,
  ApiAlertType.StackMembersNotUpdated,
];

/**
 * Returns the progress of the update. The first call after the end of the update installs the new version and clears
 * the alerts about old software.
 */
export function progressOf(
  site: MaintainedSite,
  now: number,
): { state: ApiSiteMaintenanceState; updatePercentage?: number } {
  const { maintenance } = site;
  const { newVersion, currentVersion: previousVersion } = maintenance;
  const plannedTime = newVersion
    ? (maintenance.scheduledTime ?? (maintenance.windowTime ??= nextWindow(site, now)))
    : Infinity;
  if (plannedTime <= now) maintenance.startedTime ??= plannedTime;
  const { startedTime } = maintenance;
  if (startedTime === undefined) return { state: ApiSiteMaintenanceState.NotInMaintenance };
  const elapsed = now - startedTime;
  let end = 0;
  const running = STATES.find(([, seconds]) => elapsed < (end += seconds));
  if (running) return { state: running[0], updatePercentage: Math.round((elapsed / DURATION) * 100) };

  const endTime = startedTime + DURATION;
  Object.assign(maintenance, { startedTime: undefined, scheduledTime: undefined, windowTime: undefined });
  if (maintenance.isFailing) return { state: ApiSiteMaintenanceState.NotInMaintenance };
  Object.assign(maintenance, {
    currentVersion: newVersion,
    previousVersion,
    lastUpdateTime: endTime,
    newVersion: undefined,
  });
  for (const alert of site.alerts) if (OLD_SOFTWARE.includes(alert.type)) alert.clearedTime ??= endTime;
  return { state: ApiSiteMaintenanceState.NotInMaintenance, updatePercentage: 100 };
}

/** Starts the pending update as if its planned time had come. */
export function skipToUpdate({ maintenance }: MaintainedSite, now: number): void {
  if (maintenance.newVersion) maintenance.scheduledTime = now;
}

export const isUpdating = (site: MaintainedSite, now: number) =>
  progressOf(site, now).state !== ApiSiteMaintenanceState.NotInMaintenance;

/** Converts the local time of a site, such as "2026-03-01T03:00:00", to seconds since the epoch. */
export function localTimeToSeconds(localDateTime: string, timezone: string): number {
  const asUtc = Date.parse(`${localDateTime}Z`);
  const offsetAt = (time: number) =>
    Date.parse(`${new Date(time).toLocaleString('sv', { timeZone: timezone }).replace(' ', 'T')}Z`) -
    Math.floor(time / 1000) * 1000;
  const estimate = asUtc - offsetAt(asUtc);
  // `asUtc` can be hours away from the actual time, with a clock change in between: use the offset at the estimate
  return (asUtc - offsetAt(estimate)) / 1000;
}

/** Returns the start of the next weekly window in which the new version may be installed. */
export function nextWindow(
  { maintenance, timezone }: { maintenance: Maintenance; timezone: string },
  now: number,
): number {
  const earliest = Math.max(now, maintenance.releasedTime + maintenance.updateDelayInDays * 86_400);
  const days = Object.values(ApiDay);
  for (let day = 0; ; day++) {
    const date = new Date((earliest + day * 86_400) * 1000).toLocaleDateString('sv', { timeZone: timezone });
    const time = localTimeToSeconds(`${date}T${maintenance.startTime}:00`, timezone);
    if (time >= earliest && days[(new Date(`${date}T00:00:00Z`).getUTCDay() + 6) % 7] === maintenance.day) return time;
  }
}

/** Endpoints for the software of a site's devices, and its updates. */
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiDay } from '@common/wire/policies';
import { nowInSeconds } from '../model/alerts';
import { CHANGE_LOG, localTimeToSeconds, nextWindow, progressOf } from '../model/maintenance';
import { snapshotOf } from '../model/network/changes';
import type { Site } from '../model/sites';
import { badRequest, conflict } from '../http-error';
import type { Rest } from './rest';
import { oneOf } from '../validation';

const Preferences = Type.Object({
  day: oneOf(ApiDay),
  startTime: Type.String({ pattern: '^([01]\\d|2[0-3]):[0-5]\\d$' }),
  updateDelayInDays: oneOf([0, 7, 14, 21, 28]),
});
const Schedule = Type.Object({
  localDateTime: Type.String({ pattern: '^\\d{4}-\\d\\d-\\d\\dT\\d\\d:\\d\\d:\\d\\d$' }),
});

export function maintenance(rest: Rest): void {
  rest.site.get('maintenance', ({ site }) => maintenanceRecord(site));

  rest.site.put(
    'maintenance',
    { permission: ApiSitePermission.MaintenanceUpdateAll, body: Preferences },
    ({ site, body }) => {
      Object.assign(site.maintenance, body, { windowTime: undefined });
      return maintenanceRecord(site);
    },
  );

  rest.site.action(
    'maintenance',
    'updateSoftwareNow',
    { permission: ApiSitePermission.MaintenanceExecuteUpdateSoftwareNow },
    ({ site }) => {
      install(site);
      return maintenanceRecord(site);
    },
  );

  rest.site.get('firmware', ({ site }) => firmwareRecord(site));

  rest.site.action(
    'firmware',
    'imageUpgrade',
    { permission: ApiSitePermission.MaintenanceExecuteUpdateSoftwareNow },
    ({ site }) => {
      install(site);
      return firmwareRecord(site);
    },
  );

  rest.site.post(
    'maintenance/schedule',
    { permission: ApiSitePermission.MaintenanceScheduleExecuteAll, body: Schedule },
    ({ site, body }) => {
      const time = localTimeToSeconds(body.localDateTime, site.timezone);
      if (!(time > nowInSeconds() && time <= deadlineOf(site)))
        throw badRequest('The date is in the past or after the deadline');
      site.maintenance.scheduledTime = time;
      return maintenanceRecord(site);
    },
  );
}

function install({ maintenance }: Site): void {
  if (!maintenance.newVersion) throw conflict('No new version is available');
  maintenance.startedTime ??= nowInSeconds();
}

function firmwareRecord(site: Site): object {
  // call this first: it applies an update that has just ended
  const { state } = progressOf(site, nowInSeconds());
  return { imageUpgradeState: state, firmwareVersion: site.maintenance.currentVersion };
}

const deadlineOf = ({ maintenance }: Site) => maintenance.releasedTime + 42 * 86_400;

export function maintenanceRecord(site: Site): object {
  const { day, startTime, updateDelayInDays, scheduledTime } = site.maintenance;
  const progress = progressOf(site, nowInSeconds());
  const { currentVersion, newVersion, lastUpdateTime } = site.maintenance;
  const iso = (seconds: number) => new Date(seconds * 1000).toISOString();
  return {
    ...progress,
    currentVersion,
    lastUpdateTime,
    ...devicesByVersion(site),
    day,
    startTime,
    updateDelayInDays,
    updateExpectedDateTime: iso(scheduledTime ?? nextWindow(site, nowInSeconds())),
    ...(newVersion && {
      newUpdateVersion: newVersion,
      changeLogByLocale: CHANGE_LOG,
      ...(scheduledTime && { updateScheduleDateTime: iso(scheduledTime) }),
      updateDeadline: deadlineOf(site),
    }),
  };
}

function devicesByVersion(site: Site): object {
  const snapshot = snapshotOf(site);
  const { devices } = site.network;
  const old = site.maintenance.newVersion ? devices : devices.filter(device => !snapshot.isUpToDate(device));
  const notUpToDateOnlineDeviceCount = old.filter(snapshot.isUp).length;
  return {
    totalDeviceCount: devices.length,
    upToDateDeviceCount: devices.length - old.length,
    notUpToDateOnlineDeviceCount,
    notUpToDateOfflineDeviceCount: old.length - notUpToDateOnlineDeviceCount,
  };
}

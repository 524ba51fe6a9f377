/** Endpoints that concern all devices of a site. */
import { ApiSitePermission } from '@common/wire/access';
import { ApiLedMode } from '@common/wire/devices';
import { ApiHealthSeverity } from '@common/wire/health';
import { nowInSeconds } from '../model/alerts';
import { snapshotOf } from '../model/network/changes';
import { modelOf } from '../model/network/device';
import { type Snapshot, historyOf, sum } from '../model/network/snapshot';
import { listOf, type Rest } from './rest';
import { alertSummary } from './sites';

export function siteDevices(rest: Rest): void {
  rest.site.get('led', ({ site }) => {
    const accessPoints = site.network.devices.filter(device => modelOf(device).wifi);
    const areQuiet =
      accessPoints.length > 0 && accessPoints.every(({ settings }) => settings.ledMode === ApiLedMode.LedQuiet);
    return { ledMode: areQuiet ? ApiLedMode.LedQuiet : ApiLedMode.LedOn };
  });

  rest.site.get('powerSummary', ({ site }) => listOf(historyOf(snapshotOf(site)).map(powerSample)));

  rest.site.get('systemHealth', ({ site }) => {
    const snapshot = snapshotOf(site);
    const { devices, clients } = snapshot.network;
    const watched = clients.filter(({ isWatched }) => isWatched);
    const uptimes = devices.filter(snapshot.isUp).map(snapshot.uptimeOf);
    const rate = sum(clients.map(snapshot.rateOf));
    const isInProblem = (entity: Parameters<typeof snapshot.health.of>[0]) =>
      snapshot.health.of(entity) === ApiHealthSeverity.Poor;
    return {
      ...alertSummary(site),
      devicesInProblemCount: devices.filter(isInProblem).length,
      watchedClientsInProblemCount: watched.filter(isInProblem).length,
      watchedClientsCount: watched.length,
      ...(uptimes.length && { lastDeviceRebootInSeconds: Math.min(...uptimes) }),
      instantThroughputInBitsPerSecond: rate.down + rate.up,
    };
  });

  rest.site.get('techSupport', ({ site }) => ({ lastTechSupportDataGatheringTime: site.supportDataTime }));

  rest.site.action(
    'techSupport',
    'gatherTechSupportData',
    { permission: ApiSitePermission.AdministrationExecuteGenerateSupportToken },
    ({ site }) => {
      site.supportDataTime = nowInSeconds();
    },
  );

  // a factory reset also removes the devices from the site
  rest.site.action('techSupport', 'factoryReset', { permission: ApiSitePermission.InventoryDeleteAll }, ({ site }) => {
    for (const device of site.network.devices) device.removedTime ??= nowInSeconds();
  });
}

function powerSample(snapshot: Snapshot): object {
  const suppliers = snapshot.network.devices.filter(device => modelOf(device).poe && snapshot.isUp(device));
  const milliwatts = (values: number[]) => values.reduce((all, value) => all + value, 0);
  return {
    timestamp: snapshot.time,
    powerSumInMilliwatt: milliwatts(
      suppliers.flatMap(({ ports }) => ports.map(port => snapshot.powerOf(port)?.provided ?? 0)),
    ),
    maximumPowerInMilliwatt: milliwatts(suppliers.map(device => modelOf(device).poe!.budgetInWatts * 1000)),
  };
}

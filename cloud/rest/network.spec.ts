import { startTestCloud } from '../testing';

const OWNER = 'owner@demo.example';

/* eslint-disable @typescript-eslint/no-explicit-any -- replies are read as the application gets them */

describe('demonstration network', () => {
  let service: Awaited<ReturnType<typeof startTestCloud>>;
  beforeAll(async () => void (service = await startTestCloud()));
  beforeEach(() => service.cloud.reset());
  afterEach(() => expect(service.cloud.complaints).toEqual([]));
  afterAll(() => service.stop());

  const send = (method: string, path: string, body?: object, site = 'harbour-hotel'): Promise<{ status: number; body: any }> =>
    service.api(OWNER, method, `/api/sites/${site}/${path}`, body);
  const read = async (path: string, site?: string) => (await send('GET', path, undefined, site)).body;
  const sum = (numbers: number[]) => numbers.reduce((all, number) => all + number, 0);
  const siteIds = () => service.cloud.model.sites.all.filter(({ members }) => members.some(({ email }) => email === OWNER)).map(({ id }) => id);

  it('counts the same in every reply', async () => {
    for (const site of siteIds()) {
      const [{ elements: devices }, { elements: stacks }, { elements: alerts }, dashboard, landing, health, record] = await Promise.all([
        ...['inventory', 'deviceStacks', 'alerts', 'dashboard', 'landingPage', 'health'].map(path => read(path, site)),
        service.api(OWNER, 'GET', `/api/sites/${site}`).then(({ body }) => body as any),
      ]);
      const active = alerts.filter((alert: any) => alert.clearedTime === undefined);
      const up = (list: any[]) => list.filter(({ status }) => status === 'up').length;
      const entities = [...stacks, ...devices.filter((device: any) => !device.deviceStackId)];
      const { accessPoints, switches, stacks: stackCount, wifiRouters, gateways, ...counters } = dashboard.devicesOverview;
      const kinds = [accessPoints, switches, stackCount, wifiRouters, gateways];

      expect(landing, site).toMatchObject({ deviceCount: devices.length, deviceUpCount: up(devices), deviceEntitiesCount: entities.length, deviceEntitiesUpCount: up(entities) });
      expect([sum(kinds.map(({ online }) => online)), sum(kinds.map(({ online, offline }) => online + offline)), sum(Object.values(counters))]).toEqual([up(entities), entities.length, entities.length]);
      for (const severity of ['good', 'fair', 'poor', 'none']) expect(entities.filter((entity: any) => entity.health === severity), `${site} ${severity}`).toHaveLength(counters[`${severity}Count`]);

      const wireless = sum(devices.flatMap((device: any) => device.radios ?? []).map((radio: any) => radio.wirelessClientsCount));
      const wired = sum(devices.map((device: any) => device.groupedWiredClientsCount));
      expect(landing).toMatchObject({ wirelessClientsCount: wireless, wiredClientsCount: wired, activeAlertsCount: active.length });
      expect(dashboard.clientsOverview).toMatchObject({ totalClient: { total: wired + wireless }, wiredClient: { total: wired }, wirelessClient: { total: wireless } });

      const total = dashboard.applicationsOverview.applicationsTotal;
      const usage = dashboard.networksOverview.historicalNetworksUsage.flatMap(({ sampleTime: _, ...flows }: any) => Object.values(flows) as number[]);
      expect([total.downstreamDataTransferredInBytes + total.upstreamDataTransferredInBytes, sum(usage)]).toEqual(Array(2).fill(landing.totalDataTransferredDuringLast24HoursInBytes));

      expect([record.currentHealthScore, dashboard.healthOverview.currentScore, health.currentHealth.healthScore]).toEqual(Array(3).fill(record.currentHealthScore));
      expect(dashboard.alertsOverview).toEqual(record.activeAlertsCounters);
      expect(health.historicalHealths.map(({ sampleTime, health: { healthScore } }: any) => ({ sampleTime, healthScore }))).toEqual(dashboard.healthOverview.historicalScore);
    }
  });

  it('names nothing that is not there', async () => {
    for (const site of siteIds()) {
      const [{ elements: devices }, { elements: stacks }, { elements: alerts }, topology, health] = await Promise.all(['inventory', 'deviceStacks', 'alerts', 'graphTopology', 'health'].map(path => read(path, site)));
      const ids = new Set([...devices, ...stacks].map(({ id }: any) => id));
      const named = [
        ...devices.flatMap((device: any) => [device.parentId, device.uplinkSummary?.id, device.deviceStackId, device.routerDeviceId, ...device.ethernetPorts.map((port: any) => port.directlyConnectedDeviceId)]),
        ...stacks.flatMap((stack: any) => [stack.activeConductorId, ...stack.deviceStackMembers.map(({ deviceId }: any) => deviceId)]),
        ...alerts.flatMap((alert: any) => [alert.alertTypeProperties.stackId, ...(alert.alertTypeProperties.devices ?? []).map(({ deviceId }: any) => deviceId)]),
        ...topology.edges.flatMap((edge: any) => [edge.sourceNodeId, edge.targetNodeId]).filter((id: string) => id !== topology.nodes[0].id),
      ].filter(id => id !== undefined);
      expect(named.filter(id => !ids.has(id)), site).toEqual([]);

      const alertIds = new Set(alerts.map(({ id }: any) => id));
      const samples = [health.currentHealth, ...health.historicalHealths.map((sample: any) => sample.health)];
      const conditions = samples.flatMap(({ clients, devices, networks, wans, site: whole }) => [clients, devices, networks, wans, whole].flatMap(group => group?.conditions ?? []));
      expect(conditions.map(({ alertId }) => alertId).filter(id => id && !alertIds.has(id))).toEqual([]);
      for (const entity of [...devices, ...stacks]) for (const alert of entity.activeAlerts) expect(alertIds).toContain(alert.id);
    }
  });

  it('gives power as its ports say, and shows both ends of a cable alike', async () => {
    const { elements: devices } = await read('inventory');
    const portsBetween = (from: any, to: any) => from.ethernetPorts.filter((port: any) => port.directlyConnectedDeviceId === to.id && port.isLinkUp);
    for (const device of devices) {
      expect(device.poePseConsumedPowerInMilliWatts ?? 0).toBe(sum(device.ethernetPorts.map((port: any) => port.powerProvidedInMilliwatts ?? 0)));
      expect(device.poePseConsumedPowerInMilliWatts ?? 0).toBeLessThanOrEqual(1000 * (device.poePseNominalPowerInWatts ?? 0));
      for (const other of devices) expect(portsBetween(device, other).map(({ speed }: any) => speed).sort()).toEqual(portsBetween(other, device).map(({ speed }: any) => speed).sort());
    }
  });

  it('restarts a device, which then comes back', async () => {
    const lobby = async () => (await read('inventory')).elements.find(({ id }: any) => id === 'harbour-hotel-lobby');
    const clients = async () => sum((await lobby()).radios.map((radio: any) => radio.wirelessClientsCount));
    expect(await clients()).toBeGreaterThan(0);
    expect((await send('POST', 'inventory/harbour-hotel-lobby?action=reboot', { id: 'harbour-hotel-lobby' })).body.operationalState).toBe('rebooting');
    expect(await clients()).toBe(0);
    const device = service.cloud.model.sites.find('harbour-hotel')!.network.device('harbour-hotel-lobby')!;
    device.startedTime -= 21;
    expect((await lobby()).operationalState).toBe('synchronizing');
    device.startedTime -= 5;
    expect(await lobby()).toMatchObject({ operationalState: 'active', uptimeInSeconds: 6 });
    expect(await clients()).toBeGreaterThan(0);
    expect((await send('POST', 'inventory/harbour-hotel-car-park?action=reboot', { id: 'harbour-hotel-car-park' })).status).toBe(409);
  });
});

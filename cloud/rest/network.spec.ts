import { createDemonstration } from '../model/demonstration';
import { ApiSiteRole } from '@common/wire/access';
import { ApiDeviceModel, ApiLedMode } from '@common/wire/devices';
import { ApiIpAssignmentScheme } from '@common/wire/networks';
import { setDeactivated, setUnplugged, setWanUnplugged } from '../model/network/changes';
import type { Device } from '../model/network/device';
import { startTestCloud } from '../testing';

const OWNER = 'owner@demo.example';

/* eslint-disable @typescript-eslint/no-explicit-any -- the responses are untyped JSON */

describe('demonstration network', () => {
  let service: Awaited<ReturnType<typeof startTestCloud>>;
  beforeAll(async () => void (service = await startTestCloud()));
  beforeEach(() => service.cloud.reset());
  afterEach(() => expect(service.cloud.problems).toEqual([]));
  afterAll(() => service.stop());

  const send = (
    method: string,
    path: string,
    body?: object,
    site = 'harbour-hotel',
  ): Promise<{ status: number; body: any }> => service.api(OWNER, method, `/api/sites/${site}/${path}`, body);
  const read = async (path: string, site?: string) => (await send('GET', path, undefined, site)).body;
  const sum = (numbers: number[]) => numbers.reduce((all, number) => all + number, 0);
  const siteIds = () =>
    service.cloud.model.sites.all
      .filter(({ members }) => members.some(({ email }) => email === OWNER))
      .map(({ id }) => id);

  it('returns consistent numbers in all responses', async () => {
    for (const site of siteIds()) {
      const [{ elements: devices }, { elements: stacks }, { elements: alerts }, dashboard, landing, health, record] =
        await Promise.all([
          ...['inventory', 'deviceStacks', 'alerts', 'dashboard', 'landingPage', 'health'].map(path =>
            read(path, site),
          ),
          service.api(OWNER, 'GET', `/api/sites/${site}`).then(({ body }) => body as any),
        ]);
      const active = alerts.filter((alert: any) => alert.clearedTime === undefined);
      const up = (list: any[]) => list.filter(({ status }) => status === 'up').length;
      const entities = [...stacks, ...devices.filter((device: any) => !device.deviceStackId)];
      const {
        accessPoints,
        switches,
        stacks: stackCount,
        wifiRouters,
        gateways,
        ...counters
      } = dashboard.devicesOverview;
      const kinds = [accessPoints, switches, stackCount, wifiRouters, gateways];

      expect(landing, site).toMatchObject({
        deviceCount: devices.length,
        deviceUpCount: up(devices),
        deviceEntitiesCount: entities.length,
        deviceEntitiesUpCount: up(entities),
      });
      expect([
        sum(kinds.map(({ online }) => online)),
        sum(kinds.map(({ online, offline }) => online + offline)),
        sum(Object.values(counters)),
      ]).toEqual([up(entities), entities.length, entities.length]);
      for (const severity of ['good', 'fair', 'poor', 'none'])
        expect(
          entities.filter((entity: any) => entity.health === severity),
          `${site} ${severity}`,
        ).toHaveLength(counters[`${severity}Count`]);

      const wireless = sum(
        devices.flatMap((device: any) => device.radios ?? []).map((radio: any) => radio.wirelessClientsCount),
      );
      const wired = sum(devices.map((device: any) => device.groupedWiredClientsCount));
      expect(landing).toMatchObject({
        wirelessClientsCount: wireless,
        wiredClientsCount: wired,
        activeAlertsCount: active.length,
      });
      expect(dashboard.clientsOverview).toMatchObject({
        totalClient: { total: wired + wireless },
        wiredClient: { total: wired },
        wirelessClient: { total: wireless },
      });
      expect(dashboard.clientsOverview.totalClient).toMatchObject(health.currentHealth.clients?.counters ?? {});

      const total = dashboard.applicationsOverview.applicationsTotal;
      const usage = dashboard.networksOverview.historicalNetworksUsage.flatMap(
        ({ sampleTime: _, ...flows }: any) => Object.values(flows) as number[],
      );
      expect([total.downstreamDataTransferredInBytes + total.upstreamDataTransferredInBytes, sum(usage)]).toEqual(
        Array(2).fill(landing.totalDataTransferredDuringLast24HoursInBytes),
      );

      expect([
        record.currentHealthScore,
        dashboard.healthOverview.currentScore,
        health.currentHealth.healthScore,
      ]).toEqual(Array(3).fill(record.currentHealthScore));
      expect(dashboard.alertsOverview).toEqual(record.activeAlertsCounters);
      expect(
        health.historicalHealths.map(({ sampleTime, health: { healthScore } }: any) => ({ sampleTime, healthScore })),
      ).toEqual(dashboard.healthOverview.historicalScore);
    }
  });

  it('refers only to existing entities', async () => {
    for (const site of siteIds()) {
      const [{ elements: devices }, { elements: stacks }, { elements: alerts }, topology, health] = await Promise.all(
        ['inventory', 'deviceStacks', 'alerts', 'graphTopology', 'health'].map(path => read(path, site)),
      );
      const ids = new Set(
        [...devices, ...stacks, ...topology.nodes.filter(({ wiredClient }: any) => wiredClient)].map(
          ({ id }: any) => id,
        ),
      );
      const referencedIds = [
        ...devices.flatMap((device: any) => [
          device.parentId,
          device.uplinkSummary?.id,
          device.deviceStackId,
          device.routerDeviceId,
          ...device.ethernetPorts.map((port: any) => port.directlyConnectedDeviceId),
        ]),
        ...stacks.flatMap((stack: any) => [
          stack.activeConductorId,
          ...stack.deviceStackMembers.map(({ deviceId }: any) => deviceId),
        ]),
        ...alerts.flatMap((alert: any) => [
          alert.alertTypeProperties.stackId,
          ...(alert.alertTypeProperties.devices ?? []).map(({ deviceId }: any) => deviceId),
        ]),
        ...topology.edges
          .flatMap((edge: any) => [edge.sourceNodeId, edge.targetNodeId])
          .filter((id: string) => id !== topology.nodes[0].id),
      ].filter(id => id !== undefined);
      expect(
        referencedIds.filter(id => !ids.has(id)),
        site,
      ).toEqual([]);

      const alertIds = new Set(alerts.map(({ id }: any) => id));
      const samples = [health.currentHealth, ...health.historicalHealths.map((sample: any) => sample.health)];
      const conditions = samples.flatMap(({ clients, devices, networks, wans, site: whole }) =>
        [clients, devices, networks, wans, whole].flatMap(group => group?.conditions ?? []),
      );
      expect(conditions.map(({ alertId }) => alertId).filter(id => id && !alertIds.has(id))).toEqual([]);
      for (const entity of [...devices, ...stacks])
        for (const alert of entity.activeAlerts) expect(alertIds).toContain(alert.id);
    }
  });

  it('adds up the power of all ports, and shows the same speed at both ends of a cable', async () => {
    const { elements: devices } = await read('inventory');
    const portsBetween = (from: any, to: any) =>
      from.ethernetPorts.filter((port: any) => port.directlyConnectedDeviceId === to.id && port.isLinkUp);
    for (const device of devices) {
      expect(device.poePseConsumedPowerInMilliWatts ?? 0).toBe(
        sum(device.ethernetPorts.map((port: any) => port.powerProvidedInMilliwatts ?? 0)),
      );
      expect(device.poePseConsumedPowerInMilliWatts ?? 0).toBeLessThanOrEqual(
        1000 * (device.poePseNominalPowerInWatts ?? 0),
      );
      for (const other of devices)
        expect(
          portsBetween(device, other)
            .map(({ speed }: any) => speed)
            .sort(),
        ).toEqual(
          portsBetween(other, device)
            .map(({ speed }: any) => speed)
            .sort(),
        );
    }
  });

  const pass = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);
  const deviceOf = async (id: string) =>
    (await read('inventory')).elements.find((device: any) => device.id === `harbour-hotel-${id}`);
  const act = (id: string, action: string, body: object = { id: `harbour-hotel-${id}` }) =>
    send('POST', `inventory/harbour-hotel-${id}?action=${action}`, body);
  const clientsOf = (device: any) => sum(device.radios.map((radio: any) => radio.wirelessClientsCount));

  describe('over time', () => {
    beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-10T11:02:00Z') }));
    beforeEach(() => service.cloud.reset());
    afterEach(() => void vi.useRealTimers());

    it('restarts a device', async () => {
      expect(clientsOf(await deviceOf('lobby'))).toBeGreaterThan(0);
      expect((await act('lobby', 'reboot')).body.operationalState).toBe('rebooting');
      expect(clientsOf(await deviceOf('lobby'))).toBe(0);
      pass(21);
      expect((await deviceOf('lobby')).operationalState).toBe('synchronizing');
      pass(5);
      expect(await deviceOf('lobby')).toMatchObject({ operationalState: 'active', uptimeInSeconds: 6 });
      expect(clientsOf(await deviceOf('lobby'))).toBeGreaterThan(0);
      expect((await act('car-park', 'reboot')).status).toBe(409);
    });

    it('restarts a device after changes that need it', async () => {
      const lobby = await deviceOf('lobby');
      const stateOf = async (id: string) => (await deviceOf(id)).operationalState;
      expect(
        (
          await send('PUT', 'inventory/harbour-hotel-lobby', {
            ...lobby,
            isJumboFrameEnabled: !lobby.isJumboFrameEnabled,
          })
        ).status,
      ).toBe(200);
      expect(await stateOf('lobby')).toBe('rebooting');
      pass(60);
      expect(await stateOf('lobby')).toBe('active');
      await send('PUT', 'inventory/harbour-hotel-lobby', {
        ...(await deviceOf('lobby')),
        managementIpAddress: { ipAssignmentScheme: 'static', staticIpAddress: '10.12.1.99' },
      });
      expect(await deviceOf('lobby')).toMatchObject({ operationalState: 'rebooting', ipAddress: '10.12.1.99' });
      pass(60);
      await send('PUT', 'inventory/harbour-hotel-lobby', { ...(await deviceOf('lobby')), location: 'Bar' });
      expect(await stateOf('lobby')).toBe('active');
    });

    it('power-cycles a port and restarts the device behind it', async () => {
      const core = await deviceOf('server-room-1');
      const { portNumber } = core.ethernetPorts.find(
        (port: any) => port.directlyConnectedDeviceId === 'harbour-hotel-lobby',
      );
      const portOf = (device: any) => device.ethernetPorts.find((port: any) => port.portNumber === portNumber);
      expect(portOf(core)).toMatchObject({ isLinkUp: true, isProvidingPower: true });
      expect(portOf((await act('server-room-1', 'powerCyclePort', { portNumber })).body)).toMatchObject({
        isPowerCycling: true,
        isProvidingPower: false,
      });
      expect((await deviceOf('lobby')).operationalState).toBe('rebooting');
      pass(12);
      expect(portOf(await deviceOf('server-room-1'))).toMatchObject({
        isPowerCycling: false,
        isProvidingPower: true,
        isLinkUp: false,
      });
      pass(20);
      expect(portOf(await deviceOf('server-room-1'))).toMatchObject({ isLinkUp: true });
    });

    it('removes a device after its reset, and finds it again in a search', async () => {
      await send('DELETE', 'inventory/harbour-hotel-lobby');
      expect((await deviceOf('lobby')).operationalState).toBe('deleting');
      pass(11);
      expect(await deviceOf('lobby')).toBeUndefined();
      await send('PUT', 'extendNetwork', {
        kind: 'extendNetwork',
        extendNetworkEnabled: true,
        isExtendNetworkOutdoorMesh: false,
      });
      expect((await read('extendNetwork')).availableDevices).toEqual([]);
      pass(60);
      const found = (await read('extendNetwork')).availableDevices.map(({ id }: any) => id);
      expect(found).toContain('harbour-hotel-lobby');
      await send('POST', 'extendNetwork?action=joinNetwork', {
        macAddresses: ['harbour-hotel-lobby'],
        availableDeviceStackIds: [],
      });
      expect(await deviceOf('lobby')).toMatchObject({ operationalState: 'rebooting', uplinkSummary: {} });
    });

    it('finds the devices for a new site one after another, and later those that were not added to it', async () => {
      const { devices, stacks } = service.cloud.model.nearby;
      const find = async ({ serialNumber }: Device) => {
        const detectedDevices = [{ serialNumber, macAddress: '', bleMacAddress: '', bleRssi: 0 }];
        const { body } = await service.api(OWNER, 'POST', '/api/potentialSite?action=map', { detectedDevices });
        const { potentialSites, ignoredDevices } = body as any;
        return [...ignoredDevices, ...potentialSites.flatMap((one: any) => [...one.devices, ...one.deviceStacks])];
      };
      const modelsFor = async (device: Device) => (await find(device)).map(({ deviceModel }) => deviceModel ?? 'stack');
      const [point, bridge, ignored] = [ApiDeviceModel.VA62, ApiDeviceModel.BR8P, ApiDeviceModel.VA54].map(model =>
        devices.find(device => device.model === model)!,
      );
      const results = [];
      for (const seconds of [0, 5, 60]) {
        pass(seconds);
        results.push([await modelsFor(point), await modelsFor(bridge)].join(' | '));
      }
      expect(results).toEqual(['VA62 | BR8P', 'VA62,BR8P | BR8P,VA64E', 'VA62,BR8P,VA64E | BR8P,VA64E,VA62']);
      expect([await modelsFor(ignored), await modelsFor(stacks[0].members[1])]).toEqual([
        ['VA54'],
        ['BR8P', 'VA64E', 'VA62', 'stack'],
      ]);

      const deviceIds = (await find(point)).slice(0, 2).map(({ id }) => id);
      const creation = { siteName: 'Practice', regulatoryDomain: 'DE', deviceIds };
      const { id } = (await service.api(OWNER, 'POST', '/api/initialSetup', creation)).body as any;
      const [{ model, serialNumber }, { uplinkSummary }] = (await read('inventory', id)).elements;
      expect([model, uplinkSummary.name]).toEqual(['BR8P', serialNumber]);
      await send('PUT', 'extendNetwork', { extendNetworkEnabled: true, isExtendNetworkOutdoorMesh: false }, id);
      pass(60);
      expect((await read('extendNetwork', id)).availableDevices).toMatchObject([{ model: 'VA64E' }]);
    });

    it('counts how long a client has been offline from the moment it lost its connection', async () => {
      const site = service.cloud.model.sites.find('kessler-dental')!;
      const client = site.network.client('kessler-dental-client-praxisserver')!;
      const { device } = client.port!;
      const offlineSeconds = async () => {
        pass(10);
        const { status, stateDurationInSeconds } = await read(`clientDetails/${client.id}`, site.id);
        return status === 'down' && stateDurationInSeconds;
      };
      setUnplugged(site, device, true);
      expect(await offlineSeconds()).toBe(10);
      setUnplugged(site, device, false);
      expect(await offlineSeconds(), 'while the device restarts').toBe(10);
      pass(60);
      setDeactivated(site, client.port!, true);
      expect(await offlineSeconds()).toBe(10);
    });

    it('runs a connectivity test step by step', async () => {
      const test = async () => (await read('connectivityTest/harbour-hotel-lobby')).elements.at(-1);
      await send('POST', 'connectivityTest/harbour-hotel-lobby?action=start', { address: 'shop.example' });
      const states = [];
      for (const seconds of [0, 2, 3, 5, 6]) {
        pass(seconds);
        states.push((await test()).state);
      }
      expect(states).toEqual(['init', 'dns-lookup', 'ping', 'traceroute', 'complete']);
      expect(await test()).toMatchObject({
        dnsLookup: { result: 'success' },
        ping: { state: 'complete', replyCount: 5 },
        traceroute: { state: 'complete' },
      });
    });

    it('returns the same data to each poll, except for values that change all the time', async () => {
      const MOVING =
        /^(uptimeInSeconds|numberOfSeconds.*|stateDurationInSeconds|connectionDurationInSeconds|.*ThroughputInBitsPerSecond|.*Milli[wW]atts|utilizationPercent|snrInDb)$/;
      const steady = (value: any) => JSON.stringify(value, (key, one) => (MOVING.test(key) ? undefined : one));
      for (const path of [
        'inventory',
        'deviceStacks',
        'dashboard',
        'landingPage',
        'health',
        'alerts',
        'graphTopology',
        'clientSummary',
        'wiredNetworks',
      ]) {
        const first = await read(path);
        pass(10);
        const second = await read(path);
        expect(steady(second), path).toBe(steady(first));
        if (path === 'landingPage')
          expect(second.currentNetworkThroughputInBitsPerSecond).not.toBe(
            first.currentNetworkThroughputInBitsPerSecond,
          );
      }
      service.cloud.model.isFrozen = true;
      const first = await read('landingPage');
      pass(7200);
      expect({ ...(await read('landingPage')), latestAlert: 0, latestActiveAlert: 0 }).toEqual({
        ...first,
        latestAlert: 0,
        latestActiveAlert: 0,
      });
    });

    it('keeps the health history unchanged, with gaps for times offline', async () => {
      const scores = async () =>
        Object.fromEntries(
          (await read('health')).historicalHealths.map(({ sampleTime, health }: any) => [
            sampleTime,
            health.healthScore.scoreSeverity,
          ]),
        );
      const before = await scores();
      expect(new Set(Object.values(before))).toEqual(new Set(['good', 'fair', 'poor', 'none']));
      pass(3600);
      const after = await scores();
      expect(Object.keys(after)).toHaveLength(48);
      for (const time of Object.keys(after).filter(time => time in before)) expect(after[time]).toBe(before[time]);
    });
  });

  /** Returns the body that the application sends: always all settings of the device. */
  const bodyOf = ({ ethernetPorts, trunkPorts, wirelessNetworks = [], ...device }: any) => ({
    ...device,
    wirelessNetworks: wirelessNetworks.map(({ networkId, networkName, isBoundToAP }: any) => ({
      networkId,
      networkName,
      isBoundToAP,
    })),
    radioManagementBands: device.radioManagementBands ?? {},
    ethernetPorts,
    trunkPorts,
  });

  it('saves the settings of a device and its ports', async () => {
    const bar = await deviceOf('bar-switch');
    const body = bodyOf(bar);
    const [first, second, third] = body.ethernetPorts;
    Object.assign(body, { name: 'Cocktail switch', ledMode: 'led_quiet', location: 'Below the counter' });
    Object.assign(second, { name: 'Jukebox', userDeactivated: true });
    first.trunkNumber = third.trunkNumber = 3;
    const reply = await send('PUT', `inventory/${bar.id}`, body);
    expect(reply.body).toMatchObject({ name: 'Cocktail switch', ledMode: 'led_quiet', location: 'Below the counter' });
    const now = await deviceOf('bar-switch');
    expect(now.ethernetPorts.map((port: any) => port.trunkNumber ?? 0).slice(0, 3)).toEqual([3, 0, 3]);
    expect(now.ethernetPorts[1]).toMatchObject({ name: 'Jukebox', userDeactivated: true, isLinkUp: false });
    expect((await deviceOf('restaurant')).uplinkSummary.name).toBe('Cocktail switch');
    expect(
      (await act('bar-switch', 'resetTrunkPort', { trunkNumber: 3 })).body.ethernetPorts[0].trunkNumber,
    ).toBeUndefined();
    expect((await send('PUT', `inventory/${bar.id}`, { ...bodyOf(now), name: '' })).body.name).toBe(bar.serialNumber);
  });

  it('lists the reserved addresses: those of devices, and static ones of WANs', async () => {
    const [{ managementIpSubnets }, { elements: devices }] = await Promise.all([
      read('reservedIpSubnets'),
      read('inventory'),
    ]);
    // leave out the gateway: its address is that of its WAN
    const [, ...addresses] = devices.map(({ ipAddress }: any) => ipAddress);
    expect(managementIpSubnets.map(({ network }: any) => network)).toEqual(expect.arrayContaining(addresses));
    const [wan] = service.cloud.model.sites.find('harbour-hotel')!.network.wans;
    const taken = async () =>
      (await read('wans')).metaData.excludedIpAddressScopes.some(({ network }: any) => network === '203.0.113.0');
    const whileStatic = await taken();
    wan.settings.ipAssignmentScheme = ApiIpAssignmentScheme.Dhcp;
    expect([whileStatic, await taken()]).toEqual([true, false]);
  });

  it('refuses a device name that is in use', async () => {
    const [free, bar] = await Promise.all([deviceOf('reception-switch'), deviceOf('bar-switch')]);
    const rename = async (name: string) => (await send('PUT', `inventory/${bar.id}`, { ...bodyOf(bar), name })).status;
    expect([await rename(free.name), await rename(bar.name)]).toEqual([409, 200]);
  });

  it('takes the device behind a deactivated port offline', async () => {
    const bar = await deviceOf('bar-switch');
    const body = bodyOf(bar);
    const port = body.ethernetPorts.find((one: any) => one.directlyConnectedDeviceId === 'harbour-hotel-restaurant');
    port.userDeactivated = true;
    await send('PUT', `inventory/${bar.id}`, body);
    expect(await deviceOf('restaurant')).toMatchObject({ status: 'down', activeAlerts: [{ type: 'deviceDown' }] });
    port.userDeactivated = false;
    await send('PUT', `inventory/${bar.id}`, body);
    expect(await deviceOf('restaurant')).toMatchObject({ status: 'up', activeAlerts: [] });
  });

  it('takes the devices behind an unplugged switch offline, and moves wireless clients to another access point', async () => {
    const site = service.cloud.model.sites.find('harbour-hotel')!;
    const bar = site.network.device('harbour-hotel-bar-switch')!;
    const tablet = async () => (await read('clientDetails/harbour-hotel-client-waiter-tablet-1')) as any;
    const before = await tablet();
    setUnplugged(site, bar, true);
    expect(await deviceOf('restaurant')).toMatchObject({ status: 'down', activeAlerts: [{ type: 'deviceDown' }] });
    expect([before.deviceName, (await tablet()).health, (await tablet()).deviceName === 'Restaurant']).toEqual([
      'Restaurant',
      'poor',
      false,
    ]);
    setUnplugged(site, bar, false);
    expect(await deviceOf('restaurant')).toMatchObject({
      status: 'up',
      operationalState: 'rebooting',
      activeAlerts: [],
    });
    expect((await tablet()).deviceName).toBe('Restaurant');
  });

  it('powers a denied port once other ports leave enough power', async () => {
    const kitchen = await deviceOf('kitchen-switch');
    const [, , camera, lamp, anotherLamp] = kitchen.ethernetPorts;
    expect([camera.isProvidingPower, lamp.isProvidingPower]).toEqual([false, true]);
    const body = bodyOf(kitchen);
    for (const port of body.ethernetPorts) port.userDeactivated = port.portNumber === anotherLamp.portNumber;
    const { ethernetPorts, activeAlerts } = (await send('PUT', `inventory/${kitchen.id}`, body)).body;
    expect([ethernetPorts[2].isProvidingPower, ethernetPorts[2].isLinkUp, activeAlerts]).toEqual([true, true, []]);
  });

  it('counts an offline device as offline even while it is being removed', async () => {
    const { deviceUpCount } = await read('landingPage');
    await send('DELETE', 'inventory/harbour-hotel-car-park');
    expect(await deviceOf('car-park')).toMatchObject({ status: 'down', operationalState: 'deleting' });
    expect((await read('landingPage')).deviceUpCount).toBe(deviceUpCount);
  });

  it('lists a client that its port blocks', async () => {
    const { allowListByPortNumber } = await read('deviceDetails/harbour-hotel-kitchen-switch');
    await send('PUT', 'deviceDetails/harbour-hotel-kitchen-switch', {
      id: 'harbour-hotel-kitchen-switch',
      allowListByPortNumber: { 4: { ...allowListByPortNumber[4], isAllowListEnabled: true } },
      allowListByTrunkNumber: {},
    });
    const details = await read('deviceDetails/harbour-hotel-kitchen-switch');
    expect(details.allowedWiredClientsDevicesByPortNumber[4]).toEqual([]);
    expect(details.portForwardingTableEntries).toContainEqual(
      expect.objectContaining({ portNumber: 4, name: 'Kitchen light 1' }),
    );
    expect((await read('clientDetails/harbour-hotel-client-kitchen-light-1')).status).toBe('down');
    expect((await deviceOf('kitchen-switch')).ethernetPorts[3]).toMatchObject({ isLinkUp: true, speed: 'mbps100' });
  });

  it('switches off the ports of a link aggregation, whose networks are changed only on its own page', async () => {
    const kitchen = await deviceOf('kitchen-switch');
    const body = bodyOf(kitchen);
    const [trunk] = body.trunkPorts;
    const members = body.ethernetPorts.slice(3, 5);
    for (const port of members) port.trunkNumber = trunk.trunkNumber;
    const save = async () =>
      (await send('PUT', `inventory/${kitchen.id}`, body)).body.ethernetPorts
        .slice(3, 5)
        .map(({ isProvidingPower, isLinkUp }: any) => [isProvidingPower, isLinkUp]);
    expect(await save()).toEqual(Array(2).fill([true, true]));
    trunk.userDeactivated = true;
    expect(await save()).toEqual(Array(2).fill([false, false]));

    const [office] = (await read('wiredNetworks')).elements;
    const forbidden = office.devicePortMappings.flatMap(({ deviceId, portMappings }: any) =>
      portMappings
        .filter(({ mapping }: any) => mapping === 'forbidden')
        .map(({ portNumber }: any) => `${deviceId.replace('harbour-hotel-', '')} ${portNumber}`),
    );
    expect(forbidden.sort()).toEqual([
      'gateway 0',
      'gateway 1',
      'kitchen-switch 4',
      'kitchen-switch 5',
      'server-room-2 21',
      'server-room-2 22',
    ]);
  });

  it('shows the address that the user sets for a WAN', async () => {
    const { elements: wans } = await read('wans');
    const { id, staticIpConfig, ...settings } = wans[0];
    await send('PUT', `wans/${id}`, { ...settings, staticIpConfig: { ...staticIpConfig, ipAddress: '203.0.113.99' } });
    const { body: domain } = await service.api(OWNER, 'GET', '/api/domains/harbour-group/');
    expect([
      (await read('wans')).elements[0].ipProperties.ipAddress,
      (await deviceOf('gateway')).ipAddress,
      (domain as any).domainSites[0].wanIpAddress,
    ]).toEqual(Array(3).fill('203.0.113.99'));
  });

  it('shows a site as offline while its gateway is unplugged', async () => {
    const site = service.cloud.model.sites.find('harbour-hotel')!;
    setUnplugged(site, site.network.gateway!, true);
    expect(await read('landingPage')).toMatchObject({
      deviceUpCount: 0,
      wirelessClientsCount: 0,
      wiredClientsCount: 0,
      currentNetworkThroughputInBitsPerSecond: 0,
    });
    expect(await read('')).toMatchObject({ status: 'down', currentHealthScore: { scoreSeverity: 'none' } });
    setUnplugged(site, site.network.gateway!, false);
    expect(await read('')).toMatchObject({ status: 'up' });
    expect((await deviceOf('gateway')).operationalState).toBe('rebooting');
  });

  it('shows neither healthy networks nor traffic at a site that has been offline for days', async () => {
    expect(await read('dashboard', 'summer-camp')).toMatchObject({
      networksOverview: { goodCount: 0, noneCount: 2 },
      applicationsOverview: { applicationsTotal: { downstreamDataTransferredInBytes: 0 } },
    });
  });

  it('keeps a site online while one of its WANs is up', async () => {
    const site = service.cloud.model.sites.find('kessler-dental')!;
    const {
      elements: [dsl],
    } = await read('wans', site.id);
    expect([dsl.pppoeConfig.pppoeUsername, dsl.pppoeConfig.pppoePassword]).toEqual(['kessler@dsl.example', undefined]);
    const added = {
      ...dsl,
      name: 'Cable',
      vlanId: 9,
      portNumber: 3,
      pppoeConfig: { ...dsl.pppoeConfig, pppoePassword: '' },
    };
    expect((await send('POST', 'wans', added, site.id)).status).toBe(200);
    const states = async () => [
      ...(await read('wans', site.id)).elements.map(({ status }: any) => status),
      site.isOnline,
    ];
    const [first, second] = site.network.wans;
    setWanUnplugged(site, first, true);
    expect(await states()).toEqual(['down', 'up', true]);
    setWanUnplugged(site, second, true);
    expect(await states()).toEqual(['down', 'down', false]);
    setWanUnplugged(site, first, false);
    expect(await states()).toEqual(['up', 'down', true]);
  });

  it('proposes a VLAN that no WAN uses, and responds with 404 to an incomplete update of a deleted WAN', async () => {
    const { wans } = service.cloud.model.sites.find('harbour-hotel')!.network;
    const proposed = async () => (await read('wiredNetworks')).metaData.defaultWiredNetwork.vlanId;
    const first = await proposed();
    wans[0].settings.vlanId = first;
    expect([await proposed(), (await send('PUT', 'wans/deleted', { name: 'Fibre' })).status]).toEqual([first + 1, 404]);
  });

  it('lets users change only those parts of a WAN or of the guest portal that they may change', async () => {
    const site = service.cloud.model.sites.find('harbour-hotel')!;
    site.members.find(({ email }) => email === OWNER)!.role = ApiSiteRole.Delegate;
    const {
      elements: [wan],
    } = await read('wans');
    const change = async (path: string, body: object) => (await send('PUT', path, body)).status;
    expect([
      await change(`wans/${wan.id}`, { ...wan, name: 'Glass' }),
      await change(`wans/${wan.id}`, { ...wan, name: 'Glass', vlanTagged: true }),
    ]).toEqual([200, 403]);
    expect(site.network.wans[0].settings.name).toBe('Glass');
    expect(await change('guestPortalSettings', await read('guestPortalSettings'))).toBe(403);
  });

  it('creates, changes and dissolves stacks, and clears a topology mismatch', async () => {
    const {
      elements: [stack],
    } = await read('deviceStacks');
    const mismatch = async () =>
      (await read('alerts')).elements.find(({ type }: any) => type === 'stackRedundancyTopologyMismatch').clearedTime;
    expect(await mismatch()).toBeUndefined();
    const members = stack.deviceStackMembers.map(({ deviceId, deviceStackRole }: any) => ({
      deviceId,
      deviceStackRole,
    }));
    await send('PUT', `deviceStacks/${stack.id}`, {
      ...stack,
      deviceStackMembers: members,
      desiredRedundancyTopology: 'chain',
    });
    expect(await mismatch()).toBeDefined();

    const free = await deviceOf('bar-switch');
    expect(
      (
        await send('POST', `deviceStacks/${stack.id}?action=addMember`, {
          members: [{ macAddress: free.macAddress, deviceStackRole: null }],
        })
      ).body.deviceStackMembers,
    ).toHaveLength(4);
    expect(await deviceOf('bar-switch')).toMatchObject({ deviceStackId: stack.id, deviceStackRole: 'member2' });
    await send('DELETE', `deviceStacks/${stack.id}/${free.id}`);
    expect((await deviceOf('bar-switch')).deviceStackId).toBeUndefined();
    await send('DELETE', `deviceStacks/${stack.id}`);
    expect((await read('deviceStacks')).elements).toEqual([]);
    const roles = [free.macAddress, (await deviceOf('server-room-1')).macAddress].map(macAddress => ({
      macAddress,
      deviceStackRole: null,
    }));
    const created = (await send('POST', 'deviceStacks', roles)).body;
    expect((await deviceOf('bar-switch')).deviceStackId).toBe(created.id);
  });

  it('replaces a device', async () => {
    const { availableDevices } = await read('replaceDevice/harbour-hotel-lobby');
    const [{ device }] = availableDevices;
    const lobby = await deviceOf('lobby');
    expect(
      (
        await send('POST', 'replaceDevice/harbour-hotel-kitchen-switch?action=replaceDevice', [
          { macAddress: device.macAddress },
        ])
      ).status,
    ).toBe(409);
    await send('POST', 'replaceDevice/harbour-hotel-lobby?action=replaceDevice', [{ macAddress: device.macAddress }]);
    const { elements } = await read('inventory');
    expect(elements.find((one: any) => one.macAddress === device.macAddress)).toMatchObject({
      name: 'Lobby',
      uplinkSummary: { id: lobby.uplinkSummary.id },
    });
    expect(elements.map(({ id }: any) => id)).not.toContain(lobby.id);
  });

  it('finds a replaced device again, unless it was offline', async () => {
    const site = service.cloud.model.sites.find('harbour-hotel')!;
    const replace = async (id: string) => {
      const [{ device }] = (await read(`replaceDevice/${id}`)).availableDevices;
      await send('POST', `replaceDevice/${id}?action=replaceDevice`, [{ macAddress: device.macAddress }]);
      return site.network.foundDevices.some(found => found.id === id);
    };
    setUnplugged(site, site.network.device('harbour-hotel-restaurant')!, true);
    expect([await replace('harbour-hotel-lobby'), await replace('harbour-hotel-restaurant')]).toEqual([true, false]);
  });

  it('moves clients if their port or Wi-Fi gets another network, and gives them their reserved addresses', async () => {
    const { network } = service.cloud.model.sites.find('harbour-hotel')!;
    const moved = ['reception-desk', 'reception-tablet'].map(id => network.client(`harbour-hotel-client-${id}`)!);
    const cameras = async () => (await read('wiredNetworks')).elements[3];
    const { id } = await cameras();
    const addresses = async () => {
      const { elements: leases } = await read(`dhcpLeases/${id}`);
      return moved.map(({ macAddress }) => leases.find((lease: any) => lease.macAddress === macAddress)?.ipAddress);
    };
    const reception = bodyOf(await deviceOf('reception-switch'));
    for (const port of reception.ethernetPorts) port.customMappingUntaggedWiredNetworkId = id;
    await send('PUT', `inventory/${reception.id}`, reception);
    const [{ id: staffId, ...staff }] = (await read('networksSummary')).elements;
    await send('PUT', `networksSummary/${staffId}`, { ...staff, wiredNetworkId: id });
    expect(await addresses()).toEqual(Array(2).fill(expect.stringMatching(/^10\.12\.40\./)));

    // the first reserved address is in use: its present owner gets another one
    const reserved = [network.client('harbour-hotel-client-camera-entrance')!.ipAddress, '10.12.40.200'];
    const ipReservations = moved.map(({ macAddress }, index) => ({ macAddress, ipAddress: reserved[index] }));
    const { dhcpScope, ...settings } = await cameras();
    await send('PUT', `wiredNetworks/${id}`, { ...settings, dhcpScope: { ...dhcpScope, ipReservations } });
    expect(await addresses()).toEqual(reserved);
    const all = [...network.devices, ...network.clients].map(({ ipAddress }) => ipAddress);
    expect(new Set(all).size).toBe(all.length);
  });

  it('gives clients addresses in a changed subnet even if it is full, and disconnects them from a port without a network', async () => {
    const [{ id, dhcpScope, ...settings }] = (await read('wiredNetworks')).elements;
    const leases = async () => (await read(`dhcpLeases/${id}`)).elements.map(({ ipAddress }: any) => ipAddress);
    const before = await leases();
    const small = { network: '10.99.7.0', netmask: '255.255.255.240' };
    await send('PUT', `wiredNetworks/${id}`, { ...settings, dhcpScope: { ...dhcpScope, ...small } });
    expect(await leases()).toEqual(before.map(() => expect.stringMatching(/^10\.99\.7\.([4-9]|1[0-4])$/)));

    const { id: camerasId, ...cameras } = (await read('wiredNetworks')).elements[3];
    cameras.dhcpScope.network = '10.99.8.0';
    await send('PUT', `wiredNetworks/${camerasId}`, cameras);
    const { connectedToPorts } = await read('clientDetails/harbour-hotel-client-file-server');
    const addresses = connectedToPorts[0].accessedWiredNetworks.map(({ ipAddress }: any) => ipAddress);
    expect(addresses).toEqual([expect.stringMatching(/^10\.99\.7\./), expect.stringMatching(/^10\.99\.8\./)]);

    const reception = bodyOf(await deviceOf('reception-switch'));
    for (const port of reception.ethernetPorts) port.customMappingUntaggedWiredNetworkId = null;
    await send('PUT', `inventory/${reception.id}`, reception);
    expect((await read('clientDetails/harbour-hotel-client-reception-desk')).status).toBe('down');
  });

  it('finds the devices of a deleted site again', async () => {
    const { devices } = service.cloud.model.sites.find('market-street')!.network;
    const addresses = { macAddress: '', bleMacAddress: '', bleRssi: 0 };
    const detectedDevices = devices.map(({ serialNumber }) => ({ serialNumber, ...addresses }));
    await service.api(OWNER, 'DELETE', '/api/sites/market-street');
    const { body } = await service.api(OWNER, 'POST', '/api/potentialSite?action=map', { detectedDevices });
    expect((body as any).potentialSites[0].devices.map(({ id }: any) => id)).toEqual(devices.map(({ id }) => id));
  });

  it('lists the leases of devices and clients that are offline, so that their addresses can be reserved', async () => {
    const leases = (await read('dhcpLeases/harbour-hotel-lan-office')).elements;
    const names = leases.map(({ deviceName, clientName }: any) => deviceName ?? clientName);
    expect(names).toEqual(expect.arrayContaining(['Car park', 'Office printer']));
  });

  it('keeps wired and wireless networks consistent', async () => {
    const summary = async () => (await read('networksSummary')).elements;
    const wired = async () => (await read('wiredNetworks')).elements;
    const guests = (await wired()).find(({ type }: any) => type === 'guest');
    const [{ id, ...staff }] = await summary();
    await send('PUT', `networksSummary/${id}`, { ...staff, networkName: 'Crew', wiredNetworkId: guests.id });
    expect(
      (await wired())
        .find((network: any) => network.id === guests.id)
        .wirelessNetworks.map(({ networkName }: any) => networkName),
    ).toContain('Crew');

    await send('PUT', `wiredNetworks/${guests.id}`, { ...guests, isEnabled: false });
    expect((await summary()).find((network: any) => network.id === id).isEnabled).toBe(false);
    expect((await send('PUT', `wiredNetworks/${guests.id}`, { ...guests, vlanId: 30 })).status).toBe(409);
    await send('DELETE', `wiredNetworks/${guests.id}`);
    const management = (await wired()).find(({ isManagement }: any) => isManagement);
    expect((await summary()).every(({ wiredNetworkId }: any) => wiredNetworkId === management.id)).toBe(true);
    expect((await send('DELETE', `wiredNetworks/${management.id}`)).status).toBe(409);
  });

  it('clears the alerts about a deleted WAN, and about the clients of a removed device', async () => {
    const aboutEntity = async (id: string) =>
      (await read('health')).currentHealth.alerts.activeAlerts.filter(({ entityId }: any) => entityId === id).length;
    const [wan, client] = ['harbour-hotel-wan-cable-backup', 'harbour-hotel-client-office-printer'];
    expect([await aboutEntity(wan), await aboutEntity(client)]).toEqual([1, 1]);
    await send('DELETE', `wans/${wan}`);
    await send('DELETE', 'inventory/harbour-hotel-server-room-2?action=switch-to-locally-managed');
    expect([await aboutEntity(wan), await aboutEntity(client)]).toEqual([0, 0]);
  });

  it('marks a policy as incomplete after its only network was deleted', async () => {
    const policyOf = async (id: string) => (await read('policies')).policies.find((policy: any) => policy.id === id);
    expect((await policyOf('policy-cameras')).status).toBe('active');
    await send('DELETE', 'wiredNetworks/harbour-hotel-lan-cameras');
    expect(await policyOf('policy-cameras')).toMatchObject({
      status: 'incomplete',
      networksSelection: { specificEntityIds: [] },
    });
  });

  it('disconnects the wired clients of a disabled network', async () => {
    const { id, ...cameras } = (await read('wiredNetworks')).elements[3];
    expect(cameras.wiredClientsCount).toBeGreaterThan(0);
    const { body } = await send('PUT', `wiredNetworks/${id}`, { ...cameras, isEnabled: false });
    expect(body.wiredClientsCount).toBe(0);
  });

  it('connects no clients to an access point with too little power for its radios', async () => {
    const site = service.cloud.model.sites.find('kessler-dental')!;
    setUnplugged(site, site.network.device('kessler-dental-empfang')!, true);
    const { elements } = await read('clientSummary', site.id);
    expect(elements.map(({ deviceName }: any) => deviceName)).not.toContain('Behandlung');
  });

  it.each([
    ['wiredNetworks', 1, 7],
    ['wiredNetworks', 1, 3340],
    ['wans', 1, 30],
    ['wans', 1, 3340],
  ])('refuses for %s %i the VLAN %i, which is in use or reserved', async (path, index, vlanId) => {
    const { id, ...record } = (await read(path)).elements[index];
    expect((await send('PUT', `${path}/${id}`, record)).status).toBe(200);
    expect((await send('PUT', `${path}/${id}`, { ...record, vlanId })).status).toBe(409);
  });

  it('accepts an unknown schedule kind only if it is the stored one', async () => {
    const { network } = service.cloud.model.sites.find('harbour-hotel')!;
    const schedules = [network.schedules[0], network.powerSchedule, network.wireless[0].settings];
    for (const schedule of schedules) schedule.activeSchedule = 'lunar' as never;
    for (const path of ['schedules', 'poeSchedule', 'networksSummary']) {
      const reply = await read(path);
      const { id, ...schedule } = reply.elements?.[0] ?? reply;
      const write = async (activeSchedule: string) =>
        (await send('PUT', id ? `${path}/${id}` : path, { ...schedule, activeSchedule })).status;
      expect([path, await write('lunar'), await write('solar')]).toEqual([path, 200, 400]);
    }
    expect(service.cloud.problems.splice(0)).toHaveLength(3);
  });

  it('watches, blocks and renames clients', async () => {
    const client = async () =>
      (await read('clientSummary')).elements.find(({ id }: any) => id === 'harbour-hotel-client-reception-tablet');
    const path = 'clientDetails/harbour-hotel-client-reception-tablet';
    await send('PUT', path, { kind: 'clientDetails', name: 'Front desk' });
    await send('POST', `${path}?action=addToWatchlist`, { id: 'harbour-hotel-client-reception-tablet' });
    expect(await client()).toMatchObject({ name: 'Front desk', isWatchlisted: true, status: 'up' });
    const { macAddress } = await client();
    await send('POST', 'clientBlacklist', { kind: 'clientBlacklist', macAddress });
    expect(await client()).toMatchObject({ isBlacklisted: true });
    service.cloud.model.sites
      .find('harbour-hotel')!
      .network.client('harbour-hotel-client-reception-tablet')!.blockedTime! -= 60;
    expect(await client()).toBeUndefined();
    const {
      elements: [blocked],
    } = await read('clientBlacklist');
    expect(blocked).toMatchObject({ name: 'Front desk', macAddress });
    await send('DELETE', `clientBlacklist/${blocked.id}`);
    expect(await client()).toMatchObject({ isBlacklisted: false, status: 'up' });
  });

  it('leaves a client switched off when the user stops watching it', async () => {
    const path = 'clientDetails/harbour-hotel-client-office-printer';
    const { stateDurationInSeconds } = await read(path);
    await send('POST', `${path}?action=removeFromWatchlist`, { id: '' });
    expect(await read(path)).toMatchObject({
      status: 'down',
      stateDurationInSeconds: expect.closeTo(stateDurationInSeconds, -2),
      activeAlerts: [],
    });
  });

  it.each([
    ['DELETE', 'inventory/harbour-hotel-lobby', undefined, 403],
    ['POST', 'inventory/harbour-hotel-lobby?action=reboot', { id: '' }, 403],
    ['POST', 'deviceStacks/harbour-hotel-server-room?action=rebootAll', { id: '' }, 403],
    ['PUT', 'poeSchedule', {}, 403],
    ['GET', 'deviceDetails/harbour-hotel-nowhere', undefined, 404],
    ['GET', 'clientDetails/nobody', undefined, 404],
  ])('refuses a viewer %s %s', async (method, path, body, status) => {
    expect((await service.api('viewer@demo.example', method, `/api/sites/harbour-hotel/${path}`, body)).status).toBe(
      status,
    );
  });

  it('summarises, updates and resets all devices', async () => {
    const { devices } = service.cloud.model.sites.find('harbour-hotel')!.network;
    const samples = (await read('powerSummary')).elements;
    expect(samples).toHaveLength(48);
    for (const { powerSumInMilliwatt, maximumPowerInMilliwatt } of samples)
      expect(powerSumInMilliwatt).toBeLessThanOrEqual(maximumPowerInMilliwatt);
    expect(samples.at(-1).powerSumInMilliwatt).toBeGreaterThan(0);

    expect((await read('systemHealth')).activeAlertsCount).toBe((await read('landingPage')).activeAlertsCount);
    for (const { settings } of devices) settings.ledMode = ApiLedMode.LedQuiet;
    expect(await read('led')).toEqual({ ledMode: 'led_quiet' });
    expect(await read('techSupport')).toEqual({});
    await send('POST', 'techSupport?action=gatherTechSupportData', {});
    expect((await read('techSupport')).lastTechSupportDataGatheringTime).toBeGreaterThan(0);

    expect((await send('POST', 'firmware?action=imageUpgrade', {})).body.imageUpgradeState).toBe(
      (await read('maintenance')).state,
    );
    expect(
      (await service.api('viewer@demo.example', 'POST', '/api/sites/harbour-hotel/techSupport?action=factoryReset', {}))
        .status,
    ).toBe(403);
    await send('POST', 'techSupport?action=factoryReset', {});
    expect(new Set((await read('inventory')).elements.map(({ operationalState }: any) => operationalState))).toEqual(
      new Set(['deleting']),
    );
    for (const device of devices) device.removedTime! -= 60;
    expect((await read('inventory')).elements).toEqual([]);
    for (const path of ['dashboard', 'landingPage', 'systemHealth', 'powerSummary', 'led'])
      expect((await send('GET', path)).status, path).toBe(200);
  });

  it('returns only IDs, names and types in minimal records', async () => {
    service.cloud.settings.isSparse = true;
    for (const path of [
      'inventory',
      'deviceStacks',
      'dashboard',
      'landingPage',
      'health',
      'alerts',
      'graphTopology',
      'clientSummary',
      'wiredNetworks',
      'policies',
    ]) {
      const text = JSON.stringify(await read(path));
      expect(text).not.toMatch(/:(true|false)|"(up|good|active|major)"/);
      for (const [, key] of text.matchAll(/"(\w+)":\d/g)) expect(key).toMatch(/(Number|Id)$/);
    }
    expect((await read('capabilities')).maxDevicesNumber).toBe(55);
  });
});

it('builds a network of the maximum size', async () => {
  const { network } = createDemonstration(true).sites.find('convention-centre')!;
  expect([network.devices.length, network.clients.length, network.stacks.length]).toEqual([55, 2000, 3]);
  expect(network.stacks.flatMap(({ members }) => members).every(({ ports }) => ports.length === 52)).toBe(true);
  expect(new Set([...network.devices, ...network.clients].map(({ macAddress }) => macAddress)).size).toBe(2055);
  expect(new Set([...network.devices, ...network.clients].map(({ ipAddress }) => ipAddress)).size).toBe(2055);
});

import { TrunkTypeEnum } from '@common/ports/trunk-type-enum';

import { AccessPointLightsEnum } from './access-point-lights-enum';
import { BandEnum } from './band-enum';
import { DeviceConfig } from './device-config';
import { DeviceEntityUpdateStateEnum } from './device-entity-update-state-enum';
import { DeviceOperationalStateEnum as State } from './device-operational-state-enum';
import { DeviceRoleEnum } from './device-role-enum';
import { DeviceStack } from './device-stack';
import { DeviceStatusInfo } from './device-status-info';
import { DeviceTypeEnum } from './device-type-enum';
import { Inventory } from './inventory';
import { DeviceReply, InventoryDevice } from './inventory-device';
import { RadioBandMappingEnum } from './radio-band-mapping-enum';
import { RadioOnlyDeviceConfig } from './radio-only-device-config';
import { UplinkSummary } from './uplink-summary';

const radioBand = {
  radioManagementBand: {
    configuration: { channelWidth: '20mhz', channels: [1] },
    drtAvailableChannels: [{ channelWidth: '20mhz', channels: [1] }],
  },
};

/** Uses every key that a device can have. */
const FULL: DeviceReply = {
  id: 'd1',
  macAddress: 'AA:BB:CC:00:00:01',
  bleMacAddress: 'AA:BB:CC:00:00:02',
  serialNumber: 'CN12345678',
  sku: 'SKU',
  model: 'VA62W',
  deviceType: 'accessPoint',
  deviceRole: 'accessPoint',
  deviceStackRole: 'conductor',
  deviceStackId: 's1',
  name: 'Lobby',
  defaultName: 'CN12345678',
  isRouter: false,
  routerDeviceId: 'd9',
  capabilities: {
    wireless: true,
    switching: true,
    wifi6E: true,
    portMirroring: true,
    networkDiagnostics: true,
    cableTest: true,
    staticRouting: true,
  },
  status: 'up',
  operationalState: 'active',
  health: 'good',
  uptimeInSeconds: 60,
  numberOfSecondsSinceLastCommunication: 5,
  isUpToDate: true,
  ipAddress: '10.0.0.2',
  subnetMask: '255.0.0.0',
  defaultGateway: '10.0.0.1',
  primaryDns: '1.1.1.1',
  secondaryDns: '1.0.0.1',
  ipAssignmentScheme: 'dhcp',
  activeAlerts: [
    {
      id: 'a1',
      type: 'deviceDown',
      severity: 'major',
      raisedTime: 1,
      clearedTime: null,
      alertTypeProperties: { devices: [{ deviceId: 'd1', severity: 'info' }] },
    },
  ],
  uplinkSummary: { id: 'd9', macAddress: 'AA:BB:CC:00:00:09', snrInDb: 30, radioBand: '5ghz', signalQuality: 'good' },
  parentId: 'd9',
  hasExpectedLoop: false,
  inputPowerSource: 'poe',
  poePseNominalPowerInWatts: 60,
  poePseConsumedPowerInMilliWatts: 2500,
  groupedWiredClientsCount: 2,
  deviceSoftwareVersion: '3.1',
  gatewayLocalNetworkIpV4Address: '10.0.0.1',
  gatewayLocalNetworkIpV4SubnetMask: '255.0.0.0',
  location: 'Hall',
  stpBridgePriority: 4096,
  ethernetPorts: [
    {
      portNumber: 1,
      speed: 'mbps1000',
      duplex: 'full',
      health: 'good',
      personality: 'lan',
      maxSpeed: 'gbps10',
      sfpSupportLevel: 'supported',
      poePriority: 'low',
      capabilities: { cableTest: true },
      directlyConnectedStackMemberRole: 'backup',
      directlyConnectedDeviceModel: 'VA64',
      customMappingTaggedWiredNetworkIds: ['n1'],
      negotiatedPoeClass: '802.3af Class 1',
      wan: {
        id: 'w1',
        linkType: 'wired',
        healthConditions: [{ condition: 'wanOffline' }],
        ipProperties: { ipAddress: '1.2.3.4' },
      },
    },
    { portNumber: 0 },
  ],
  trunkPorts: [{ trunkNumber: 1, trunkType: 'lacp' }],
  radioManagementBands: { '2.4ghz': radioBand, '5ghz': radioBand },
  radios: [{ band: '2.4ghz', wirelessClientsCount: 3, channelWidth: '20mhz' }],
  radioBandMapping: '2.4ghz_and_5ghz',
  globalRadioBandMapping: '5ghz_and_6ghz',
  ledMode: 'led_quiet',
  isWanLoadBalancingEnabled: true,
  portMirroringConfig: {
    isEnabled: true,
    destinationPortNumber: 1,
    sourceType: 'ports',
    sourcePortNumbers: [0],
    directionType: 'rx',
  },
  wirelessNetworks: [{ networkId: 'n1', networkName: 'Office', isBoundToAP: true, enabledRadioBands: ['5ghz'] }],
  managementIpAddress: {
    ipAssignmentScheme: 'static',
    staticIpAddress: '10.0.0.2',
    staticIpAddressPrefixLength: 8,
    gatewayIpAddress: '10.0.0.1',
    dnsIpAddress: '1.1.1.1',
    secondaryDnsIpAddress: '1.0.0.1',
  },
};

/** Yields copies of the value in which one part, at any depth, is missing, null or unknown. */
function* damaged(value: unknown): Generator<unknown> {
  yield undefined;
  yield null;
  if (typeof value === 'string') yield 'something new';
  if (Array.isArray(value))
    for (const [index, item] of value.entries())
      for (const other of damaged(item)) if (other) yield value.with(index, other);
  if (value && typeof value === 'object' && !Array.isArray(value))
    for (const [key, item] of Object.entries(value))
      for (const other of damaged(item)) yield { ...value, [key]: other };
}

describe('a device', () => {
  it('can be created, displayed and saved if any value of the response is missing or unknown', () => {
    const use = (reply: DeviceReply) => {
      const device = new InventoryDevice(reply);
      const stack = new DeviceStack({
        ...reply,
        deviceStackMembers: [{ deviceId: 'd1', deviceStackRole: 'backup', device: reply }],
      });
      for (const one of [device, stack]) {
        JSON.stringify([
          one.getIcon(),
          one.getProblems(),
          one.getClientsCount(),
          one.getImageBig(),
          one.name.length,
          one.compareTo(device),
          one.prepareData(),
        ]);
        for (const port of one.config.ethernetPorts)
          JSON.stringify([
            port.getPortStatusLabels(),
            port.getPortIconDescriptionInfo(),
            port.getOtherIconInfo(),
            port.clone().prepareData(),
          ]);
      }
    };
    const replies = [...damaged(FULL)].filter(reply => reply) as DeviceReply[];
    const failures = replies.flatMap(reply => {
      try {
        return use(reply) ?? [];
      } catch (error) {
        return (error as Error).stack?.split('\n').slice(0, 2).join() ?? [];
      }
    });
    expect([...new Set(failures)]).toEqual([]);
    expect(replies.length).toBeGreaterThan(300);
  });

  it.each([
    [{}, State.ACTIVE, 0, 'UP_TO_DATE'],
    [{ status: 'down', uptimeInSeconds: 9 }, State.DOWN, 0, 'UP_TO_DATE'],
    [
      { status: 'down', operationalState: 'rebooting', numberOfSecondsSinceLastCommunication: 7, isUpToDate: false },
      State.REBOOTING,
      7,
      'NOT_UP_TO_DATE_ONLINE',
    ],
    [
      { status: 'up', operationalState: 'down', uptimeInSeconds: 9, isUpToDate: false },
      State.DOWN,
      9,
      'NOT_UP_TO_DATE_OFFLINE',
    ],
  ] as const)('derives its state, duration and update state from %j', (reply, state, seconds, update) => {
    const status = new DeviceStatusInfo(reply);
    expect([status.operationalState, status.duration.getDurationInSecond(), status.updateStateEnum]).toEqual([
      state,
      seconds,
      DeviceEntityUpdateStateEnum[update],
    ]);
  });

  it.each([
    [{ id: '', macAddress: 'AA', serialNumber: 'S', bleMacAddress: 'BB' }, 'AA'],
    [{ serialNumber: 'S', bleMacAddress: 'BB' }, 'S'],
    [{ bleMacAddress: 'BB' }, 'BB'],
  ])('uses the first available identifier of %j as its ID', (reply, id) =>
    expect(new InventoryDevice(reply).id).toBe(id),
  );

  it('derives its type, icon and capabilities from its model and role', () => {
    const kinds = [
      { model: 'VA64' },
      { model: 'TM8' },
      { model: 'VA64', deviceRole: 'gateway' },
      { model: 'VG4', deviceType: 'gateway', deviceRole: 'gateway' },
    ].map(reply => new InventoryDevice(reply));
    expect(kinds.map(device => device.getDeviceTypeRole())).toEqual([
      DeviceTypeEnum.ACCESS_POINT,
      DeviceTypeEnum.SWITCH,
      DeviceRoleEnum.GATEWAY,
      DeviceTypeEnum.GATEWAY,
    ]);
    expect(kinds.map(device => device.getIcon())).toEqual([
      'qv-device-ap',
      'qv-device-switch',
      'qv-device-gateway',
      'qv-device-new-gateway',
    ]);
    const unknown = new InventoryDevice({ ...FULL, model: 'XY1' });
    expect([
      unknown.capabilities.has,
      unknown.isKnown,
      unknown.canShowPowerOverEthernet,
      unknown.getImageBig(),
    ]).toEqual([{}, false, false, './assets/img/unknown.png']);
    for (const typed of ['cn12345678', 'aabbcc000001', 'AA-BB-CC-00-00-02'])
      expect(new InventoryDevice(FULL).isIdentifierEqualTo(typed)).toBe(true);
    expect(new InventoryDevice({}).isIdentifierEqualTo('')).toBe(false);
  });

  it('returns its clients, its power and the port that powers it', () => {
    const device = new InventoryDevice(FULL);
    expect([device.getClientsCount(), device.powerConsumed?.value, device.linkType.getApiId()]).toEqual([
      5,
      2.5,
      'wireless',
    ]);
    expect(
      new InventoryDevice({ poePseNominalPowerInWatts: 0, poePseConsumedPowerInWatts: 0 }).hasPowerOverEthernet,
    ).toBe(true);
    expect(device.config.ethernetPorts.map(port => device.isPoePoweredPort(port))).toEqual([false, true]);
    expect(new UplinkSummary({ ipAddress: '10.0.0.1' }).name).toBe('10.0.0.1');
  });

  it('lists its problems in a fixed order', () => {
    const ports = [{ isLoopDetected: true, isLinkFlappingDetected: true, isBpduGuardDetected: true }];
    const alerts = [
      { type: 'poePseFault', severity: 'minor' },
      { type: 'newer than this', severity: 'critical' },
      { type: 'deviceDown', severity: 'major' },
      { type: 'deviceNotUpdated', severity: 'major' },
    ];
    const device = new InventoryDevice({ ethernetPorts: ports, activeAlerts: alerts });
    expect(device.getProblems().map(({ text }) => text.split('.')[1])).toEqual([
      'LOOP_DETECTED',
      'POE_PSE_FAULT',
      'DEVICE_DOWN',
      'DEVICE_NOT_UPDATED',
      'LINK_FLAPPING',
      'BPDU_GUARD',
    ]);
    expect([device.getMostSevereAlert()?.severity.getApiId(), device.hasMultipleMostSevereAlert]).toEqual([
      'major',
      true,
    ]);
    const expected = new InventoryDevice({ hasExpectedLoop: true, ethernetPorts: [{ isLoopDetected: true }] });
    expect([expected.hasProblems, expected.hasMultipleMostSevereAlert]).toEqual([false, false]);
  });

  it('has fewer capabilities in some states', () => {
    const can = (reply: DeviceReply) => {
      const { capabilities } = new InventoryDevice({ ...FULL, deviceStackId: undefined, ...reply });
      return [
        capabilities.canShowNetworkDiagnostics(),
        capabilities.canShowNetworkDiagnostics(true),
        capabilities.canShowPortMirroring,
        capabilities.canShowCableTest,
        capabilities.canConfigureStaticRouting,
      ];
    };
    expect(can({})).toEqual([true, true, true, true, false]);
    expect(can({ deviceStackId: 's1', routerDeviceId: 'd1' })).toEqual([false, true, true, true, true]);
    expect(can({ operationalState: 'rebooting', routerDeviceId: undefined })).toEqual([
      false,
      false,
      false,
      false,
      true,
    ]);
    expect(can({ capabilities: { advancedGateway: true, staticRouting: true }, routerDeviceId: undefined })).toEqual([
      false,
      false,
      false,
      false,
      false,
    ]);
  });
});

describe('the settings of a device', () => {
  const bodyOf = (reply: DeviceReply) =>
    JSON.parse(JSON.stringify(new InventoryDevice({ ...FULL, ...reply }).prepareData()));

  it('are saved as they were received', () => {
    const { managementIpAddress, portMirroringConfig, radioBandMapping, ledMode, isWanLoadBalancingEnabled } = FULL;
    const body = bodyOf({});
    expect(body).toMatchObject({
      name: 'Lobby',
      isRouter: false,
      managementIpAddress,
      portMirroringConfig,
      radioBandMapping,
      ledMode,
      isWanLoadBalancingEnabled,
    });
    expect(Object.keys(body.radioManagementBands)).toEqual(['2.4ghz', '5ghz']);
    expect([body.ethernetPorts.length, body.trunkPorts.length, 'location' in body]).toEqual([2, 1, false]);
  });

  it('keep unknown enum values until the user changes them', () => {
    const word = 'newer';
    const settings: DeviceReply = {
      ledMode: word,
      managementIpAddress: { ipAssignmentScheme: word },
      trunkPorts: [{ trunkNumber: 1, trunkType: word }],
      portMirroringConfig: { sourceType: word, directionType: word },
      ethernetPorts: [
        {
          portNumber: 1,
          poePowerManagementMode: word,
          poePriority: word,
          accessControlEnabled: true,
          portControlType: word,
        },
      ],
      radioManagementBands: {
        '5ghz': {
          radioManagementBand: {
            configuration: { channelWidth: word, channels: [36], minTxPower: word, maxTxPower: word },
          },
        },
      },
    };
    expect(
      bodyOf({
        ...settings,
        ethernetPorts: [{ ...settings.ethernetPorts![0], capabilities: { editablePoePowerManagement: true } }],
      }),
    ).toMatchObject(settings);
    const stack = new DeviceStack({ deviceStackMembers: [{ deviceId: 'd1', deviceStackRole: word, device: FULL }] });
    expect(stack.prepareData()).toMatchObject({ deviceStackMembers: [{ deviceId: 'd1', deviceStackRole: word }] });

    const { config } = new InventoryDevice({ ...FULL, ...settings });
    config.ledMode = AccessPointLightsEnum.LED_QUIET;
    config.trunkPorts.trunkPorts[0].trunkType = TrunkTypeEnum.LACP;
    expect(config.prepareData()).toMatchObject({ ledMode: 'led_quiet', trunkPorts: [{ trunkType: 'lacp' }] });
  });

  it('omit what the device does not support', () => {
    const body = bodyOf({ name: 'CN12345678', deviceRole: 'gateway', capabilities: {}, radioBandMapping: undefined });
    expect(body.name).toBe('');
    for (const key of ['managementIpAddress', 'portMirroringConfig', 'radioBandMapping'])
      expect(body).not.toHaveProperty(key);
    expect(bodyOf({ managementIpAddress: undefined }).managementIpAddress).toMatchObject({
      ipAssignmentScheme: 'dhcp',
      staticIpAddressPrefixLength: 24,
    });
  });

  it('include the location only if it has changed', () => {
    const { config } = new InventoryDevice(FULL);
    config.location = '';
    expect(config.prepareData()).toHaveProperty('location', '');
  });

  it('replace a port by its edited copy', () => {
    const { config } = new InventoryDevice(FULL);
    expect(config.lanPorts).toBe(config.lanPorts);
    const edited = config.findEthernetPort(0)!.clone();
    edited.trunkNumber = 1;
    config.setEthernetPort(edited);
    expect([config.findFirstPort(), config.lanPorts[1], config.findFirstEthPortFromTrunk(1)]).toEqual([
      edited,
      edited,
      edited,
    ]);
    expect([
      config.trunkPorts.isTrunkPortUsed(1),
      config.getTrunkPortMembers(1),
      config.findEthernetPort(null),
    ]).toEqual([true, [0], undefined]);
  });

  it('allow only the radios that the device has, on the bands that it uses', () => {
    const config = (capabilities: DeviceReply['capabilities']) =>
      new RadioOnlyDeviceConfig({
        ...FULL,
        capabilities,
        radioManagementBands: { '2.4ghz': {}, '5ghz': {}, '6ghz': {} },
      });
    const allowed = (one: DeviceConfig, mapping?: RadioBandMappingEnum) =>
      BandEnum.members.map(band => one.canConfigureRadio(band, mapping));
    expect(allowed(config({ wireless: true }))).toEqual([true, true, false]);
    expect(allowed(config({ wireless: true, wifi6E: true, radioBandMapping: true }))).toEqual([false, false, false]);
    expect(
      allowed(
        config({ wireless: true, wifi6E: true, radioBandMapping: true }),
        RadioBandMappingEnum.BAND_5GHZ_AND_6GHZ,
      ),
    ).toEqual([false, true, true]);
    expect([
      config({}).hasRadios,
      config({}).radio5GHz,
      new InventoryDevice(FULL).config.showNo6GhzSupportWarning,
    ]).toEqual([true, undefined, true]);
  });

  it('omit the router in a site template', () => {
    const config = new RadioOnlyDeviceConfig({
      kind: 'deviceTemplateSummary',
      isRouter: true,
      routerDeviceId: 'd',
      defaultName: 'x',
      name: 'x',
    });
    expect([
      config.isRouter,
      config.routerDeviceId,
      config.getNameToSave(),
      'isRouter' in config.prepareData(),
    ]).toEqual([false, undefined, 'x', false]);
  });
});

describe('the inventory', () => {
  it('sorts devices by health, state and name', () => {
    const elements: DeviceReply[] = [
      { id: 'active', health: 'poor', name: 'a' },
      { id: '10', health: 'poor', status: 'down', name: 'Switch 10' },
      { id: '2', health: 'poor', status: 'down', name: 'switch 2' },
      { id: 'fair', health: 'fair', status: 'down' },
      { id: 'none', status: 'down' },
    ];
    const inventory = new Inventory({ elements });
    expect(inventory.getSortedEntities().map(({ id }) => id)).toEqual(['2', '10', 'active', 'fair', 'none']);
    expect([inventory.deviceUpCount, inventory.getDevicesByDeviceIdMap().size]).toEqual([1, 5]);
  });

  it('accepts a single device or an empty response', () => {
    expect([{ id: 'd' }, { name: 'no id' }, null].map(body => new Inventory(body).getSortedEntities().length)).toEqual([
      1, 0, 0,
    ]);
  });
});

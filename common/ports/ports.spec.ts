import { ReplacePipe } from '@common/core/replace.pipe';
import { TranslateSingleton } from '@common/core/translate-singleton';
import { DeviceModelEnum } from '@common/devices/device-model-enum';
import { WanConfig } from '@common/wan/wan-config';
import { WanStatus } from '@common/wan/wan-status';
import { TranslateService } from '@ngx-translate/core';

import { EthernetPortConfig, PortNetwork } from './ethernet-port-config';
import { EthernetPortReply, EthernetPortStatus } from './ethernet-port-status';
import { EthernetPortTaggingEnum } from './ethernet-port-tagging-enum';
import { PortAuthenticationTypeEnum } from './port-authentication-type-enum';
import { PortFactory } from './port-factory';
import { PortNetworkWarningEnum } from './port-network-warning-enum';
import { TrunkPort } from './trunk-port';
import { TrunkPortCollection } from './trunk-port-collection';

const port = (reply: EthernetPortReply, model = DeviceModelEnum.UNKNOWN) => PortFactory.createPort(0, reply, model);
const shortOf = (key: string) => key.split('.').at(-1);
const UP: EthernetPortReply = { portNumber: 1, isLinkUp: true, speed: 'mbps1000', duplex: 'full', health: 'good' };

beforeAll(() => {
  const texts: Record<string, string> = {
    'default-name': 'Port {{portNb}}',
    'default-name-trunk': 'Link aggregation {{portNb}}',
    e0pt: 'E0/PT',
  };
  const instant = (key: string) => texts[shortOf(key)!] ?? key;
  TranslateSingleton['instance'] = undefined; // other test files may have set it
  TranslateSingleton.getInstance({ instant } as TranslateService, new ReplacePipe());
});

describe('a port shows', () => {
  it.each<[string, EthernetPortReply, string, string, string[]]>([
    [
      'its speed',
      UP,
      '',
      'speed-optimal',
      ['ethernet-speed-enum.MBPS1000.str', 'ethernet-speed-enum.MBPS1000.unit', ' / ', 'full'],
    ],
    [
      'that its clients are not in good health',
      { ...UP, health: undefined, speed: undefined, duplex: undefined },
      '',
      'speed-non-optimal',
      ['ethernet-speed-enum.UNKNOWN.str', 'ethernet-speed-enum.UNKNOWN.unit'],
    ],
    ['that nothing is connected', { portNumber: 1 }, '', 'disconnected', ['disconnected']],
    [
      'the uplink',
      { ...UP, isUplink: true, isProvidingPower: true },
      'qv-cloud',
      'speed-optimal',
      ['str', 'unit', ' / ', 'full'],
    ],
    [
      'a fault before everything else',
      { ...UP, poePseStatus: 'otherFault', isLoopDetected: true },
      'qv-poe-fault',
      'suspended',
      ['error'],
    ],
    ['an unsupported SFP module', { ...UP, sfpSupportLevel: 'notSupported' }, 'qv-alert', 'suspended', ['error']],
    [
      'an unrecognised SFP module',
      { ...UP, sfpSupportLevel: 'supportedButUnrecognized' },
      'qv-alert',
      'speed-optimal',
      ['str', 'unit', ' / ', 'full'],
    ],
    [
      'too little power',
      { ...UP, poePseHardwareStatus: 'offDenied' },
      'qv-poe-denied',
      'disconnected',
      ['disconnected'],
    ],
    ['a loop', { ...UP, isLoopDetected: true }, 'qv-loop', 'suspended', ['suspended']],
    [
      'a loop on a port that is switched off',
      { isLoopDetected: true, userDeactivated: true },
      'qv-loop',
      'suspended',
      ['inactive'],
    ],
    ['that it is switched off', { ...UP, isLinkUp: false, userDeactivated: true }, '', 'inactive', ['inactive']],
    ['that the schedule has switched it off', { scheduleDeactivated: true }, '', 'inactive', ['inactive']],
    [
      'the state of its trunk, not its own',
      { ...UP, userDeactivated: true, trunkNumber: 0 },
      '',
      'speed-optimal',
      ['str', 'unit', ' / ', 'full'],
    ],
  ])('%s', (_, reply, icon, statusClass, labels) => {
    const { getPortIconDescriptionInfo, getPortStatusClass, getPortStatusLabels } = EthernetPortStatus.prototype;
    const shown = port(reply);
    expect(getPortIconDescriptionInfo.call(shown).icon).toBe(icon);
    expect(getPortStatusClass.call(shown)).toBe(`ethernet-port-${statusClass}`);
    expect(
      getPortStatusLabels.call(shown).map((label, index) => (labels[index]?.includes('.') ? label : shortOf(label))),
    ).toEqual(labels);
  });

  it('that it is unused while its device has a wireless uplink', () => {
    const first = port({ ...UP, portNumber: 0 });
    expect([first.getPortStatusClass(true), first.getPortStatusLabels(true).map(shortOf)]).toEqual([
      'ethernet-port-disconnected',
      ['no-link-over-the-air'],
    ]);
    expect(port(UP).getPortStatusClass(true)).toBe('ethernet-port-speed-optimal');
  });

  it.each([
    [
      { powerProvidedInMilliwatts: 15400, powerRequestedInMilliwatts: 30000, negotiatedPoeClass: '802.3at Class 4' },
      '15.4 W / 30 W (poe-class-enum.CLASS_4.str)',
    ],
    [{ powerProvidedInMilliwatts: 0, negotiatedPoeClass: 'unknown' }, '0 W'],
    [{ negotiatedPoeClass: '802.3af Class 3' }, 'poe-class-enum.CLASS_3.str'],
    [{}, 'device-details.ethernet-ports.icon-labels.poe'],
  ])('the power of %j', (power, text) => {
    const { icon, description } = port({
      ...UP,
      isProvidingPower: true,
      directlyConnectedDeviceModel: 'VA64',
      ...power,
    }).getPortIconDescriptionInfo(true);
    expect([icon, description]).toEqual(['qv-device-poe', text]);
  });

  it('the connected device, and further icons by priority', () => {
    const stacked = port({
      ...UP,
      directlyConnectedStackId: 's',
      directlyConnectedStackMemberRole: 'backup',
      directlyConnectedDeviceName: 'Switch B',
    });
    expect([stacked.getAutoConfiguredIconInfo().icon, stacked.getDirectlyConnectedDeviceName()]).toEqual([
      'qv-switch-stacking',
      'device-stack-role-enum.BACKUP.str',
    ]);
    expect(
      port({ ...UP, isLinkUp: false, directlyConnectedDeviceModel: 'VA64' }).getAutoConfiguredIconInfo().icon,
    ).toBe('');
    const busy = port({ ...UP, sfpSupportLevel: 'supported', isVoiceClientConnected: true });
    expect(
      [busy.getOtherIconInfo(), busy.getOtherIconInfo(true, false), busy.getOtherIconInfo(true, false, false)].map(
        ({ icon }) => icon,
      ),
    ).toEqual(['qv-transceiver', 'qv-phone', 'qv-poe-powered']);
  });

  it('the label and the colour that are printed on the device', () => {
    const wallPlate = ['VA52W', 'VA62W'].map(model => DeviceModelEnum.fromApiId(model));
    const colors = wallPlate.map(model =>
      [0, 1, 2, 3, 4].map(portNumber => port({ portNumber }, model).getPortLabelColor()),
    );
    const [blue, red, black] = ['#2E7CBE', '#FF3649', '#000000'];
    expect(colors).toEqual([
      [black, blue, blue, red, black],
      [black, red, red, blue, blue],
    ]);

    const labelled = [
      ['VA52W', 0, { portNumber: 0 }],
      ['VG4', 0, { portNumber: 0 }],
      ['TM24', 6, { portNumber: 7 }],
      ['VG4', 9, { portNumber: 2, faceplatePortNumber: 5 }],
    ] as const;
    expect(
      labelled
        .map(([model, index, reply]) => PortFactory.createPort(index, reply, DeviceModelEnum.fromApiId(model)))
        .map(({ portLabel, defaultName }) => [shortOf(portLabel), defaultName]),
    ).toEqual([
      ['e0pt', 'Port E0/PT'],
      ['4', 'Port 4'],
      ['7', 'Port 7'],
      ['5', 'Port 5'],
    ]);
  });
});

describe('the settings of a port', () => {
  const reply: EthernetPortReply = {
    kind: 'port',
    portNumber: 3,
    trunkNumber: 2,
    name: 'Printer',
    accessControlEnabled: true,
    portControlType: 'clientBased',
    macAuthenticationEnabled: true,
    customMappingUntaggedWiredNetworkId: 'u',
    customMappingTaggedWiredNetworkIds: ['b', 'a', 'c'],
    capabilities: { editablePoePowerManagement: true },
  };

  it('are saved as they were received', () => {
    expect(port(reply).prepareData()).toEqual({
      kind: 'port',
      portNumber: 3,
      trunkNumber: 2,
      name: 'Printer',
      accessControlEnabled: true,
      portControlType: 'clientBased',
      macAuthenticationEnabled: true,
      customMappingUntaggedWiredNetworkId: 'u',
      customMappingTaggedWiredNetworkIds: ['a', 'b', 'c'],
      networkMapping: 'custom',
      userDeactivated: false,
      shouldTrustTraffic: false,
      protectedPortEnabled: false,
      bpduGuardEnabled: false,
      stormControlEnabled: false,
      usePoeSchedule: false,
      poePowerManagementMode: 'usage-based',
      poePriority: 'low',
    });
  });

  it.each([
    [{}, { accessControlEnabled: false }],
    [{ portControlType: 'clientBased' }, { accessControlEnabled: false }],
    [{ accessControlEnabled: true }, { accessControlEnabled: true, portControlType: 'portBased' }],
    [
      { accessControlEnabled: true, portControlType: 'faceBased', macAuthenticationEnabled: true },
      { accessControlEnabled: true, portControlType: 'faceBased', macAuthenticationEnabled: true },
    ],
  ])('never weaken the access control: %j', (received, sent) => {
    const { accessControlEnabled, portControlType, macAuthenticationEnabled } = port(received).prepareData();
    expect({ accessControlEnabled, portControlType, macAuthenticationEnabled }).toEqual(sent);
  });

  it.each<[string, EthernetPortReply, boolean, boolean]>([
    ['a free port', {}, true, true],
    ['a member of a link aggregation', { trunkNumber: 1 }, true, false],
    ['the destination of port mirroring', { isDestinationMirroringPort: true }, true, false],
    ['the uplink', { isUplink: true }, false, false],
    ['a port that is connected to a device', { directlyConnectedDeviceId: 'd' }, false, false],
  ])('allow or forbid changing the security and the authentication of %s', (_, received, security, authentication) => {
    const { canEditAuthentication, canEditSecurity } = port(received);
    expect([canEditSecurity, canEditAuthentication]).toEqual([security, authentication]);
  });

  it('are edited on a copy, which keeps cleared values', () => {
    const edited = port({ ...reply, isUplink: true }).clone();
    expect(edited.shallowEqual(port(reply))).toBe(true);
    edited.trunkNumber = undefined;
    edited.customMappingUntaggedWiredNetworkId = '';
    edited.customMappingTaggedWiredNetworkIds = ['c'];
    edited.portAuthenticationType = PortAuthenticationTypeEnum.NO_AUTHENTICATION;
    const copy = edited.clone();
    expect(edited.prepareData().customMappingUntaggedWiredNetworkId).toBeNull();
    expect(copy).toMatchObject({
      customMappingUntaggedWiredNetworkId: '',
      customMappingTaggedWiredNetworkIds: ['c'],
      isUplink: true,
      defaultName: edited.defaultName,
    });
    expect([
      copy.hasTrunkAssigned,
      copy.isAccessControlEnabled,
      copy.shallowEqual(edited),
      copy.shallowEqual(port(reply)),
    ]).toEqual([false, false, true, false]);
  });

  it('determine whether a network is tagged, untagged or excluded', () => {
    const tagging = (id: string, active = true) => port(reply).getTaggingForNetwork({ id, active });
    const { UNTAGGED, TAGGED, EXCLUDED } = EthernetPortTaggingEnum;
    expect([tagging('u'), tagging('a'), tagging('x'), tagging('u', false)]).toEqual([
      UNTAGGED,
      TAGGED,
      EXCLUDED,
      EXCLUDED,
    ]);
    expect([
      port(reply).getTaggingForNetwork(),
      port({ personality: 'wan' }).getTaggingForNetwork({ id: 'u', active: true }),
    ]).toEqual([undefined, undefined]);
    expect(port(reply).getAdjustedPortNetworkMapping([{ id: 'c' }, { id: 'b' }])).toEqual({
      untaggedNetworkId: null,
      taggedNetworkIdList: ['b', 'c'].sort(),
    });
  });

  const networks: PortNetwork[] = [
    { id: 'locked', active: true, isRestrictedAccess: true },
    { id: 'open', active: true },
    { id: 'off', isRestrictedAccess: true },
  ];
  it.each([
    ['locked', [], false, null],
    ['locked', [], true, PortNetworkWarningEnum.LOCKED],
    ['locked', ['open'], false, PortNetworkWarningEnum.MULTIPLE_NETWORKS],
    ['open', ['locked'], true, PortNetworkWarningEnum.MULTIPLE_NETWORKS_AND_LOCKED],
    ['open', ['off'], true, null],
    [null, ['locked', 'off'], false, null],
  ])(
    'with %s and %j, allow list: %s, warn of %s',
    (untaggedNetworkId, taggedNetworkIdList, isAllowListEnabled, warning) => {
      expect(
        EthernetPortConfig.getNetworkRestrictionWarning(
          { untaggedNetworkId, taggedNetworkIdList },
          isAllowListEnabled,
          networks,
        ),
      ).toBe(warning);
    },
  );

  it.each([
    [{}, undefined, new WanConfig(), false],
    [{ wan: true }, undefined, new WanConfig(), true],
    [{ wan: true }, { id: 'w1' }, new WanConfig(), false],
    [{ wan: true }, { id: 'w1' }, new WanStatus({ id: 'w1', portNumber: 3 }), true],
    [{ wan: true }, undefined, new WanStatus({ id: 'w1', portNumber: 4 }), false],
    [
      { wan: true },
      undefined,
      new WanStatus({ id: 'w1', portNumber: 4, capabilities: { portChangeable: true } }),
      true,
    ],
  ])('with %j and the WAN %j accept or refuse another WAN', (capabilities, wan, other, expected) => {
    expect(port({ portNumber: 3, capabilities, wan }).canAssignWan(other)).toBe(expected);
  });
});

describe('link aggregations', () => {
  it('are in use if a port has their number', () => {
    const ports = [2, 2, 4, undefined].map(trunkNumber => port({ trunkNumber }));
    const trunks = new TrunkPortCollection(
      [1, 2, 3, 4].map(trunkNumber => ({ trunkNumber })),
      ports,
    );
    expect([
      trunks.getAssignedLagsCount(),
      trunks.getFirstUsedTrunkPort()?.trunkNumber,
      trunks.getFirstUnusedTrunkPort()?.defaultName,
    ]).toEqual([2, 2, 'Link aggregation 1']);
    trunks.setTrunkPort(new TrunkPort({ trunkNumber: 3, name: 'Server' }));
    trunks.setTrunkPort(new TrunkPort({ trunkNumber: 9 }));
    expect(trunks.prepareData().map(({ name }) => name)).toEqual(['', '', 'Server', '']);
    expect(new TrunkPortCollection([{ trunkNumber: 2 }], ports).getFirstUnusedTrunkPort()).toBeUndefined();
  });

  it('keep their connections when copied, and their security settings when reset', () => {
    const trunk = new TrunkPort({
      trunkNumber: 1,
      trunkType: 'lacp',
      name: 'Server',
      isUplink: true,
      directlyConnectedDeviceId: 'd',
      bpduGuardEnabled: true,
      userDeactivated: true,
    });
    expect([
      trunk.getTrunkStatusClass(),
      trunk.clone().isUplink,
      trunk.clone().isDirectlyConnectedToDevice,
      trunk.clone().shallowEqual(trunk),
    ]).toEqual(['ethernet-port-inactive', true, true, true]);
    trunk.resetToDefault();
    expect(trunk.prepareData()).toMatchObject({
      name: '',
      userDeactivated: false,
      trunkType: 'static',
      bpduGuardEnabled: true,
    });
    expect(trunk.getTrunkStatusLabel()).toBe('');
  });
});

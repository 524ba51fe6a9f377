import { DayEnum } from '@common/core/day-enum';
import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';

import { AccessControlPolicyConfig } from './access-control-policy-config';
import { EntitiesSelectionEnum } from './entities-selection-enum';
import { ForwardingPolicyConfig } from './forwarding-policy-config';
import { Policy } from './policy';
import { PolicyActionEnum } from './policy-action-enum';
import { PoliciesReply, PolicyContainer } from './policy-container';
import { PolicyDestinationRuleTypeEnum as To } from './policy-destination-rule-type-enum';
import { PolicyPositionEnum } from './policy-position-enum';
import type { PolicyReply } from './policy-reply';
import { PolicySourceRuleTypeEnum as From } from './policy-source-rule-type-enum';
import { PortForwardingProtocolEnum } from './port-forwarding-protocol-enum';
import { ProtocolPortRange } from './protocol-port-range';

// Saving or moving one policy sends all policies of the site. If the application lost a part of a rule, the policy
// could open a network.

const subnet = (network: string, netmask: string) => ({ network, netmask });
const ports = (protocol: string, portRangeStart: number, portRangeEnd = portRangeStart) => ({
  protocol,
  portRangeStart,
  portRangeEnd,
});
const networks = (...specificEntityIds: string[]) => ({ selection: 'specific', specificEntityIds });

const COMMON: PoliciesReply = {
  clients: [{ id: 'AA:01', name: 'Till', macAddress: 'AA:01' }, { id: 'AA:02' }],
  networks: [{ id: 'guests', name: 'Guests' }],
  wiredNetworks: [
    { id: 'office', name: 'Office' },
    { id: 'cameras', name: 'Cameras' },
  ],
  schedules: [
    {
      id: 'night',
      name: 'Night',
      activeSchedule: 'simple',
      schedule: { activeDays: DayEnum.members.map(({ id }) => String(id)) },
    },
  ],
};

const FIREWALL = {
  name: 'Guests stay out',
  isEnabled: true,
  action: 'block',
  sourceRuleType: 'network',
  networksSelection: networks('guests', 'office'),
  destinationRuleTypes: ['domains', 'ipSubnet'],
  destinationDomains: ['bank.example'],
  destinationIpSubnets: [subnet('10.0.0.0', '255.255.0.0'), subnet('10.1.0.9', '255.255.255.255')],
  useDestinationProtocolPortRanges: true,
  destinationProtocolPortRanges: [ports('udp', 1000, 2000), ports('tcp', 443)],
  destinationServiceIds: ['voice'],
  clientMacAddresses: ['AA:01'],
  scheduleId: 'night',
};
const FORWARDING = {
  name: 'Camera',
  isEnabled: true,
  action: 'forward',
  sourceRuleType: 'ipSubnet',
  sourceIpSubnets: [subnet('203.0.113.7', '255.255.255.255')],
  sourceProtocolPortRange: ports('tcp', 8000),
  destinationRuleTypes: ['ipAddress'],
  destinationIpAddress: '192.168.1.10',
  useDestinationProtocolPortRanges: true,
  destinationProtocolPortRanges: [ports('tcp', 80)],
};
const OLD_FORWARDING = {
  name: 'Old camera',
  isEnabled: true,
  action: 'forward',
  policyType: 'portForwarding',
  sourceIpAddresses: ['203.0.113.40', '203.0.113.41'],
  protocol: 'tcp',
  sourcePortRangeStart: 554,
  sourcePortRangeEnd: 554,
  destinationPortRangeStart: 8554,
  destinationPortRangeEnd: 8554,
  destinationIpAddress: '192.168.1.11',
};

const open = (...policies: object[]) =>
  new PolicyContainer({
    ...COMMON,
    policies: policies.map((policy, index) => ({
      id: `${index}`,
      displayedPriority: index + 1,
      status: 'active',
      ...policy,
    })),
  });
const sentBy = (container: PolicyContainer) =>
  (JSON.parse(JSON.stringify(container.prepareData())) as { policies: PolicyReply[] }).policies;

/** Returns the request body of a policy after a change. */
function save(read: object, change: (policy: Policy) => unknown = () => undefined) {
  const container = open(read);
  change(container.policies[0]);
  return sentBy(container)[0];
}

describe('an unchanged policy', () => {
  it.each<[string, object]>([
    ['that this version knows', FIREWALL],
    ['that forwards a port', FORWARDING],
    [
      'that forwards a range of ports',
      {
        ...FORWARDING,
        sourceProtocolPortRange: ports('tcp', 8000, 8080),
        destinationProtocolPortRanges: [ports('udp', 80, 90)],
      },
    ],
    [
      'with an unknown schedule, networks and destinations',
      {
        ...FIREWALL,
        scheduleId: 'new',
        networksSelection: networks('guests', 'lost'),
        destinationRuleTypes: ['country'],
        destinationCountries: ['AT'],
      },
    ],
    ['with an unknown action', { ...FIREWALL, action: 'quarantine', policyType: 'quarantine' }],
    ['with an unknown source', { ...FIREWALL, sourceRuleType: 'country', sourceCountries: ['AT'] }],
    [
      'for the applications of an unknown source',
      {
        ...FIREWALL,
        destinationRuleTypes: ['internet', 'service'],
        sourceRuleType: 'country',
        useApplicationCategories: true,
        applicationCategories: ['gaming', 'quantum'],
      },
    ],
    [
      'with an unknown type of selection',
      { ...FIREWALL, networksSelection: { selection: 'tagged', specificEntityIds: ['tag'] } },
    ],
    ['with IPv6 addresses', { ...FIREWALL, destinationIpSubnets: [{ network: '2001:db8::', netmask: 'ffff:ffff::' }] }],
    [
      'that forwards an unknown protocol to an unknown address',
      {
        ...FORWARDING,
        sourceRuleType: 'country',
        destinationIpAddress: '2001:db8::1',
        sourceProtocolPortRange: ports('sctp', 80),
        destinationProtocolPortRanges: [ports('sctp', 80)],
      },
    ],
    [
      'for a client that the site no longer lists',
      {
        ...FIREWALL,
        sourceRuleType: 'clients',
        networksSelection: undefined,
        clientsSelection: { selection: 'specific', specificMacAddresses: ['AA:01', 'bb:02'] },
      },
    ],
  ])('%s is sent as it was read', (_, policy) => {
    expect(save(policy)).toEqual({ id: '0', ...JSON.parse(JSON.stringify(policy)) });
    expect(JSON.parse(JSON.stringify(new Policy({ id: '0', ...policy }).prepareData()))).toEqual(save(policy));
  });

  it.each<[string, object, object]>([
    [
      'open to some addresses',
      OLD_FORWARDING,
      { policyType: 'portForwarding', sourceIpAddresses: ['203.0.113.40', '203.0.113.41'] },
    ],
    [
      'open to some subnets',
      { ...OLD_FORWARDING, sourceIpAddresses: [], sourceIpSubnets: [subnet('203.0.113.0', '255.255.255.0')] },
      { sourceRuleType: 'ipSubnet', sourceIpAddresses: [], sourceIpSubnets: [subnet('203.0.113.0', '255.255.255.0')] },
    ],
    [
      'open to the Internet',
      { ...OLD_FORWARDING, sourceIpAddresses: [] },
      { sourceRuleType: 'internet', sourceIpAddresses: [] },
    ],
  ])('of an older version forwards a port %s', (_, policy, sources) => {
    const { name, isEnabled, action, destinationIpAddress } = OLD_FORWARDING;
    expect(save(policy)).toEqual({
      id: '0',
      name,
      isEnabled,
      action,
      destinationIpAddress,
      ...sources,
      sourceProtocolPortRange: ports('tcp', 554),
      destinationRuleTypes: ['ipAddress'],
      useDestinationProtocolPortRanges: true,
      destinationProtocolPortRanges: [ports('tcp', 8554)],
    });
  });

  it.each<[string, object, object]>([
    [
      'applications',
      {
        ...FIREWALL,
        policyType: 'traffic',
        sourceRuleType: 'clients',
        destinationRuleTypes: ['domains'],
        useApplicationCategories: false,
      },
      { ...FIREWALL, sourceRuleType: 'network', destinationRuleTypes: ['internet'], useApplicationCategories: true },
    ],
    [
      'clients by their addresses',
      { action: 'allow', sourceRuleType: 'clientMacAddresses', clientMacAddresses: ['AA:01'] },
      {
        action: 'allow',
        sourceRuleType: 'clients',
        clientsSelection: { selection: 'specific', specificMacAddresses: ['AA:01'] },
        clientMacAddresses: ['AA:01'],
        name: '',
        isEnabled: false,
      },
    ],
    [
      'all clients',
      { action: 'allow', sourceRuleType: 'allClients' },
      {
        action: 'allow',
        sourceRuleType: 'clients',
        clientsSelection: { selection: 'all' },
        name: '',
        isEnabled: false,
      },
    ],
    [
      'networks',
      { action: 'allow', policyType: 'networkRouting' },
      {
        action: 'allow',
        sourceRuleType: 'network',
        destinationRuleTypes: ['wiredNetwork'],
        name: '',
        isEnabled: false,
      },
    ],
  ])('of an older version is sent in the current format: %s', (_, policy, sent) => {
    expect(save(policy)).toEqual({ id: '0', ...sent });
  });
});

describe('a changed policy', () => {
  const PARTLY_KNOWN = {
    ...FIREWALL,
    scheduleId: 'new',
    networksSelection: networks('guests', 'lost'),
    destinationRuleTypes: ['ipSubnet', 'country'],
    destinationCountries: ['AT'],
  };
  const access = (policy: Policy) => policy.policyConfig as AccessControlPolicyConfig;
  const forwarding = (policy: Policy) => policy.policyConfig as ForwardingPolicyConfig;

  it.each<[string, object, (policy: Policy) => unknown, object]>([
    ['its name', PARTLY_KNOWN, policy => (policy.name = 'Other'), { name: 'Other' }],
    ['its action', PARTLY_KNOWN, policy => (policy.action = PolicyActionEnum.RESTRICT), { action: 'restrict' }],
    [
      'its schedule',
      PARTLY_KNOWN,
      policy => (policy.schedule = open().policiesCommon.schedules[0]),
      { scheduleId: 'night' },
    ],
    ['its schedule, removed', FIREWALL, policy => (policy.schedule = undefined), { scheduleId: undefined }],
    [
      'its networks',
      PARTLY_KNOWN,
      policy => (access(policy).sourceNetworksSelection!.selection = EntitiesSelectionEnum.ALL),
      { networksSelection: { selection: 'all', specificEntityIds: ['guests'] } },
    ],
    [
      'a client',
      {
        ...FIREWALL,
        sourceRuleType: 'clients',
        clientsSelection: { selection: 'specific', specificMacAddresses: ['AA:02', 'bb:02'] },
      },
      policy => access(policy).sourceClientsSelection!.specificEntities.push(open().policiesCommon.clients[0]),
      { clientsSelection: { selection: 'specific', specificMacAddresses: ['AA:02', 'bb:02', 'AA:01'] } },
    ],
    [
      'its domains, modified in place',
      PARTLY_KNOWN,
      policy => access(policy).destinationDomains.push('b.example'),
      { destinationDomains: ['bank.example', 'b.example'] },
    ],
    [
      'its destinations to single addresses',
      PARTLY_KNOWN,
      policy => (access(policy).destinationRuleTypes = [To.IP_ADDRESSES]),
      { destinationIpSubnets: [subnet('10.1.0.9', '255.255.255.255')] },
    ],
    [
      'its ports',
      { ...PARTLY_KNOWN, destinationProtocolPortRanges: [ports('sctp', 5)] },
      policy =>
        (access(policy).destinationProtocolPortRanges = [
          ...access(policy).destinationProtocolPortRanges,
          ProtocolPortRange.fromValues(PortForwardingProtocolEnum.TCP, 4),
        ]),
      { destinationProtocolPortRanges: [ports('sctp', 5), ports('tcp', 4)] },
    ],
    [
      'its ports, which an older version has stored without an end',
      { ...FIREWALL, useDestinationProtocolPortRanges: false, protocol: 'tcp', destinationPortRangeStart: 25 },
      policy => (access(policy).useDestinationProtocolPortRanges = true),
      { useDestinationProtocolPortRanges: true, protocol: undefined, destinationPortRangeStart: undefined },
    ],
    [
      'no ports any more, which an older version has stored',
      {
        ...FIREWALL,
        sourceProtocolPortRange: undefined,
        useDestinationProtocolPortRanges: false,
        destinationPortRangeStart: 25,
        destinationPortRangeEnd: 25,
      },
      policy => (access(policy).useDestinationProtocolPortRanges = false),
      { useDestinationProtocolPortRanges: false },
    ],
    [
      'the WAN port',
      FORWARDING,
      policy =>
        (forwarding(policy).sourceProtocolPortRange = ProtocolPortRange.fromValues(PortForwardingProtocolEnum.TCP, 81)),
      { sourceProtocolPortRange: ports('tcp', 81) },
    ],
    [
      'the WAN port, replaced with a port range',
      FORWARDING,
      policy =>
        (forwarding(policy).sourceProtocolPortRange = ProtocolPortRange.fromValues(
          PortForwardingProtocolEnum.TCP,
          9000,
          9010,
        )),
      { sourceProtocolPortRange: ports('tcp', 9000, 9010), destinationProtocolPortRanges: [ports('tcp', 80, 90)] },
    ],
  ])('sends only this change: %s', (_, read, change, changes) => {
    expect(save(read, change)).toEqual(JSON.parse(JSON.stringify({ ...save(read), ...changes })));
  });

  it('opens a port to other sources only if the user selects them', () => {
    const { policyType, sourceIpAddresses, ...kept } = save(OLD_FORWARDING);
    expect(sourceIpAddresses).toHaveLength(2);
    const [policy] = open(OLD_FORWARDING).policies;
    expect([
      policy.canSavePolicy(),
      forwarding(policy).remoteSources.singleSourceRuleType,
      forwarding(policy).remoteSources.ipAddresses.join(),
    ]).toEqual([false, From.IP_ADDRESSES, OLD_FORWARDING.sourceIpAddresses.join()]);

    // writing the same values again must not change the request
    const saveSources = (type: From, ...addresses: string[]) =>
      save(OLD_FORWARDING, edited =>
        Object.assign(forwarding(edited).remoteSources, {
          singleSourceRuleType: type,
          multiSourceRuleTypes: [type],
          ipAddresses: addresses.map(address => new IpSubnet(address)),
        }),
      );
    expect(saveSources(From.IP_ADDRESSES, ...OLD_FORWARDING.sourceIpAddresses)).toEqual({
      ...kept,
      policyType,
      sourceIpAddresses,
    });
    expect(saveSources(From.IP_ADDRESSES, '203.0.113.40')).toEqual({
      ...kept,
      sourceRuleType: 'ipSubnet',
      sourceIpSubnets: [subnet('203.0.113.40', '255.255.255.255')],
    });
    expect(saveSources(From.INTERNET)).toEqual({ ...kept, sourceRuleType: 'internet', sourceIpSubnets: [] });
  });

  it('with an unknown action accepts a new rule from the user', () => {
    const sent = save({ ...FIREWALL, action: 'quarantine' }, policy => {
      policy.action = PolicyActionEnum.BLOCK;
      policy.policyConfig = Object.assign(new AccessControlPolicyConfig(), {
        destinationRuleTypes: [To.IP_SUBNET],
        destinationIpSubnets: [new IpSubnet('10.2.0.0', NetmaskEnum.fromValue(16))],
      });
    });
    expect(sent).toMatchObject({
      action: 'block',
      destinationRuleTypes: ['ipSubnet'],
      destinationIpSubnets: [subnet('10.2.0.0', '255.255.0.0')],
    });
    expect(sent.policyType).toBeUndefined();
  });
});

describe('the list of policies', () => {
  const list = (...ids: string[]) => ids.map((id): PolicyReply => ({ id, action: 'block' }));
  const idsSentBy = (container: PolicyContainer) => sentBy(container).map(({ id, name }) => id ?? name);

  it.each([
    [PolicyPositionEnum.HIGHER, undefined, ['New', 'a', 'b']],
    [PolicyPositionEnum.HIGHER, 'a', ['New', 'a', 'b']],
    [PolicyPositionEnum.HIGHER, 'b', ['a', 'New', 'b']],
    [PolicyPositionEnum.LOWER, 'a', ['a', 'New', 'b']],
    [PolicyPositionEnum.LOWER, undefined, ['a', 'b', 'New']],
  ])('inserts a new policy %s than %s', (position, reference, sent) => {
    const container = open(...list('a', 'b'));
    container.addPolicy(
      Policy.create({ name: 'New', action: PolicyActionEnum.ALLOW }, container.policiesCommon),
      container.getEntity(reference ?? ''),
      position,
    );
    expect(idsSentBy(container)).toEqual(sent);
    expect(container.policies.map(policy => policy.displayedPriority)).toEqual([1, 2, 3]);
  });

  it.each([
    [undefined, ['a', 'b']],
    [[], []],
    [['b'], ['b']],
  ])('filtered by %j shows %j', (filteredPolicyIds, shown) => {
    const container = new PolicyContainer({ policies: list('a', 'b'), filteredPolicyIds });
    expect([container.getFilteredEntities().map(({ id }) => id), container.policies.length]).toEqual([shown, 2]);
  });
});

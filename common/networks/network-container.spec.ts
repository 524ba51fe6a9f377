import { NetworkTopologyEnum } from '@common/access/network-topology-enum';

import { ComposedNetwork } from './composed-network';
import { NetworkSetupEnum } from './network-setup-enum';
import { NetworkTypeEnum } from './network-type-enum';
import { ReservedIpSubnets } from './reserved-ip-subnets';
import { SharedServiceGroup } from './shared-service';
import { SharedServiceTypeEnum } from './shared-service-type-enum';
import { WiredNetworkEntity } from './wired-network-entity';
import { WiredNetworkMetaData } from './wired-network-meta-data';
import { WiredNetworkContainer } from './wired-network.datasource';
import { WirelessNetwork } from './wireless-network';

const wireless = (id: string, more: object = {}) => ({ id, networkName: id, wiredNetworkId: 'office', ...more });
const OFFICE = {
  id: 'office',
  wiredNetworkName: 'Office',
  vlanId: 1,
  health: 'good',
  isManagement: true,
  isEnabled: true,
  wiredClientsCount: 4,
  isSharedServicesEnabled: true,
  dhcpScope: { network: '10.1.0.0', netmask: '255.255.255.0' },
  wirelessNetworks: [
    wireless('Net 10'),
    wireless('net 2', {
      type: 'guest',
      isSharedServicesEnabled: true,
      authentication: 'none',
      security: 'owe',
      wirelessClientsCount: 2,
      applicationsDataPending: true,
    }),
  ],
};
const TILLS = {
  id: 'tills',
  wiredNetworkName: 'Tills',
  vlanId: 20,
  health: 'poor',
  shouldApplyNetworkSecurityProtections: true,
  isEnabled: true,
};
const OLD = { id: 'old', wiredNetworkName: 'Old', isEnabled: false };

describe('the networks of a site', () => {
  const container = new WiredNetworkContainer({ elements: [OLD, OFFICE, TILLS] });
  const row = (id: string) => container.getEntity(id)!;

  it('sorts by health, with each wireless network below the wired one that carries it', () => {
    expect(container.getSortedEntities().map(String)).toEqual(['Tills', 'Office', 'Net 10', 'net 2', 'Old']);
    expect(container.getWireless().map(network => network.getName())).toEqual(['net 2', 'Net 10']);
    expect(container.getComposedNetworkList(NetworkTopologyEnum.WIRELESS).map(String)).toEqual(['Net 10', 'net 2']);
    expect([
      container.getManagementNetwork()?.id,
      container.getWirelessBssCount(),
      container.findWirelessNetwork('office'),
    ]).toEqual(['office', 3, undefined]);
  });

  it('gives wired and wireless networks the same properties', () => {
    const read = (id: string) => {
      const {
        type,
        clientCount,
        wiredNetworkId,
        vlanId,
        useVlan,
        ipSubnet,
        bssCount,
        isSharedServicesSupported,
        applicationDataPending,
      } = row(id);
      return [
        type,
        clientCount,
        wiredNetworkId,
        vlanId,
        useVlan,
        ipSubnet,
        bssCount,
        isSharedServicesSupported,
        applicationDataPending,
      ];
    };
    expect(read('office')).toEqual([NetworkTypeEnum.DEFAULT, 4, 'office', 1, true, '10.1.0.0/24', 0, true, false]);
    expect(read('net 2')).toEqual([NetworkTypeEnum.GUEST, 2, 'office', null, false, '10.1.0.0/24', 2, false, true]);
    expect(read('old')).toEqual([NetworkTypeEnum.WIRED, 0, 'old', null, true, undefined, 0, false, false]);
  });

  it('writes to both kinds in the same way, and updates the wireless network in the wired one', () => {
    const wiredNetwork = new WiredNetworkEntity(OFFICE);
    const network = new ComposedNetwork({
      setup: NetworkSetupEnum.WIRELESS,
      wiredNetwork,
      wirelessNetwork: new WirelessNetwork(wireless('net 2', { type: 'guest' })),
    });
    expect(wiredNetwork.wirelessNetworks[1]).toBe(network.wirelessNetwork);
    network.isInternetAllowed = false;
    WiredNetworkMetaData.applyDefaultAccessControl(network);
    expect([
      network.isRestrictedAccess,
      network.wirelessNetwork?.isInternetAllowed,
      wiredNetwork.isRestrictedAccess,
    ]).toEqual([true, true, false]);
    const none = new ComposedNetwork({ setup: NetworkSetupEnum.WIRELESS, wiredNetwork });
    none.isRestrictedAccess = true;
    expect([none.id, none.networkName, none.isRestrictedAccess, none.wiredNetworkId, none.health?.severity]).toEqual([
      '',
      null,
      false,
      'office',
      wiredNetwork.health.severity,
    ]);
  });

  it.each([
    [{ taggedNetworkIdList: ['tills', 'old', 'gone'], untaggedNetworkId: 'office' }, ['tills', 'office'], true],
    [{ untaggedNetworkId: 'office' }, ['office'], false],
    [undefined, [], false],
  ])('on port %j, finds the active networks %j, at least one of them protected: %s', (port, ids, isProtected) => {
    const { assignedActiveNetworks, hasAnyNetworkWithUntrustedProtection } =
      container.findAssignedNetworksWithoutSecurityProtections(port);
    expect([assignedActiveNetworks.map(({ id }) => id), hasAnyNetworkWithUntrustedProtection]).toEqual([
      ids,
      isProtected,
    ]);
  });

  it('accepts a response without data', () => {
    const empty = new WiredNetworkContainer({
      elements: [{ wirelessNetworks: [{ allowList: { allowedClients: null } }] }],
    });
    expect([
      new WiredNetworkContainer(null).getSortedEntities(),
      empty.getSortedEntities().length,
      empty.metaData.defaultWirelessNetwork.active,
    ]).toEqual([[], 2, false]);
  });
});

describe('shared services', () => {
  it('are grouped by device, and shared all together or not at all', () => {
    const reply = ['AA', 'aa', 'BB'].map(macAddress => ({ macAddress, serviceType: 'sonos', name: ' ' }));
    const [speaker, other] = SharedServiceGroup.getGroupedSharedServiceList([
      ...reply,
      { ...reply[0], isShared: true },
      {},
    ]);
    expect([
      speaker.serviceType,
      speaker.sharedServiceList.map(({ isShared }) => isShared),
      speaker.formattedName,
    ]).toEqual([SharedServiceTypeEnum.MULTIPLE_SERVICES, [true, true, true], '']);
    expect([other.serviceType, other.isShared]).toEqual([SharedServiceTypeEnum.SONOS, false]);
    const copy = speaker.clone();
    copy.isShared = false;
    expect([speaker.isEqual(copy), speaker.isShared]).toEqual([false, true]);
  });
});

describe('the proposed DHCP scope', () => {
  const taken = (network: string, netmask: string) => ({ configuredLocalDhcpSubnets: [{ network, netmask }] });

  it.each([
    [{ wanIpSubnets: null, domainIpSubnetSources: [{ ipSubnet: null }] }, '172.16.0.0/24', '172.30.1.0/24'],
    [taken('172.16.0.0', '255.255.0.0'), '172.17.0.0/24', '172.30.1.0/24'],
    [taken('172.30.1.0', '255.255.255.0'), '172.16.0.0/24', '172.30.2.0/24'],
    [taken('172.30.0.0', '255.255.0.0'), '172.16.0.0/24', '172.16.0.0/24'],
    [taken('172.16.0.0', '255.240.0.0'), '10.1.0.0/24', '10.1.0.0/24'],
  ])('avoids %j: %s for wireless, %s for wired networks', (reserved, wireless, wired) => {
    const subnets = new ReservedIpSubnets(reserved);
    const proposed = [subnets.generateAvailableDhcpScope(), subnets.generateAvailableWiredDhcpScope()];
    expect(proposed.map(({ ipSubnet }) => ipSubnet.getStr())).toEqual([wireless, wired]);
  });
});

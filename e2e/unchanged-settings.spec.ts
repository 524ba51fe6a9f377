import type { Fault } from '../cloud/demo/faults';
import { startTestCloud } from '../cloud/testing';
import { HttpInterceptorFn, provideHttpClient, withFetch, withInterceptors } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ThemingModeEnum } from '@common/account/theming-mode-enum';
import { UserProfile } from '@common/account/user-profile';
import { UsersDatasource } from '@common/account/users.datasource';
import { ConfigService } from '@common/backend/config.service';
import { bodyOf, copyToEdit, originalBodyOf } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { CountryEnum } from '@common/core/country-enum';
import { DayEnum } from '@common/core/day-enum';
import { PreferredLanguageEnum } from '@common/core/preferred-language-enum';
import { BridgePriorityEnum } from '@common/devices/bridge-priority-enum';
import { DeviceDetailsDatasource, DeviceDetailsRecord } from '@common/devices/device-details.datasource';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceStackList } from '@common/devices/device-stack-list';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { Inventory } from '@common/devices/inventory';
import { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { RadioConfiguration } from '@common/devices/radio-configuration';
import { RadioManagementDatasource } from '@common/devices/radio-management.datasource';
import { SpanningTree } from '@common/devices/spanning-tree';
import { SpanningTreeDatasource } from '@common/devices/spanning-tree.datasource';
import { DomainContainer } from '@common/domains/domain-container';
import { DomainDatasource } from '@common/domains/domain.datasource';
import { GuestPortalSettings } from '@common/guest-portal/guest-portal-settings';
import { GuestPortalSettingsDatasource } from '@common/guest-portal/guest-portal-settings.datasource';
import { WiredNetworkContainer, WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { WirelessNetwork } from '@common/networks/wireless-network';
import { WirelessNetworkDatasource, WirelessNetworkList } from '@common/networks/wireless-network.datasource';
import { ForwardingPolicyConfig } from '@common/policies/forwarding-policy-config';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import { PolicyContainer } from '@common/policies/policy-container';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { PoeScheduleDeviceMapping } from '@common/ports/poe-schedule-device-mapping';
import { PoeScheduleDatasource } from '@common/ports/poe-schedule.datasource';
import { PortAccessControlSettings } from '@common/ports/port-access-control-settings';
import { PortAccessControlSettingsDatasource } from '@common/ports/port-access-control-settings.datasource';
import { ScheduleContainer } from '@common/schedules/schedule-container';
import { ScheduleTypeEnum } from '@common/schedules/schedule-type-enum';
import { SchedulesDatasource } from '@common/schedules/schedules.datasource';
import { AdministrationDatasource } from '@common/sites/administration.datasource';
import { InstallationDelayEnum } from '@common/sites/installation-delay-enum';
import { MaintenanceInfo } from '@common/sites/maintenance-info';
import { MaintenanceDatasource } from '@common/sites/maintenance.datasource';
import { SiteAdministration } from '@common/sites/site-administration';
import { WanContainer } from '@common/wan/wan-container';
import { WanStatus } from '@common/wan/wan-status';
import { WanDatasource } from '@common/wan/wan.datasource';
import { firstValueFrom, Observable, of } from 'rxjs';

const OWNER = 'owner@demo.example';

interface Settings {
  id?: string;
  prepareData(): object;
}

interface Repository {
  update(settings: never): Observable<unknown>;
}

interface Resource<S extends Settings = Settings> {
  path: string;
  datasource: new () => Repository;
  /** Returns the records that a response contains. */
  read(body: unknown): readonly S[];
  /** `mine` and `theirs` are changes that two users make at the same time. */
  mine(settings: S): unknown;
  theirs(settings: S): unknown;
}

const resource = <S extends Settings>(
  path: string,
  datasource: new () => Repository,
  read: (body: never) => readonly S[],
  mine: (settings: S) => unknown,
  theirs: (settings: S) => unknown,
) => ({ path, datasource, read, mine, theirs }) as unknown as Resource;

function switchPower({ poeScheduleDeviceMappings }: PoeSchedule) {
  const port = poeScheduleDeviceMappings
    .flatMap(device => device.getPoeSchedulePortMappings())
    .find(({ isPoeScheduleAllowed }) => isPoeScheduleAllowed)!;
  port.usePoeSchedule = !port.usePoeSchedule;
}

const RESOURCES = [
  resource(
    'policies',
    PoliciesDatasource,
    body => [new PolicyContainer(body)],
    ({ policies }) => (policies[0].name = 'Mine'),
    ({ policies }) => policies.push(policies.splice(1, 1)[0]),
  ),
  resource(
    'poeSchedule',
    PoeScheduleDatasource,
    body => [new PoeSchedule(body)],
    one => (one.schedule.activeSchedule = ScheduleTypeEnum.WEEK),
    switchPower,
  ),
  resource(
    'portAccessControlSettings',
    PortAccessControlSettingsDatasource,
    body => [new PortAccessControlSettings(body)],
    one => (one.isRadiusAccountingEnabled = !one.isRadiusAccountingEnabled),
    one => (one.radiusServerPrimary!.timeout = 17),
  ),
  resource(
    'deviceDetails/harbour-hotel-kitchen-switch',
    DeviceDetailsDatasource,
    body => [new DeviceDetailsRecord(body).getDeviceDetails()],
    one => (one.getAllowList({ type: 'ethernet', portNumber: 4 })!.isAllowListEnabled = true),
    one => (one.getAllowList({ type: 'ethernet', portNumber: 5 })!.isAllowListEnabled = true),
  ),
  resource(
    'schedules',
    SchedulesDatasource,
    body => new ScheduleContainer(body).getSortedEntities(),
    one => (one.name = 'Mine'),
    one => (one.activeSchedule = ScheduleTypeEnum.WEEK),
  ),
  resource(
    'wiredNetworks',
    WiredNetworkDatasource,
    body => new WiredNetworkContainer(body).getWiredNetworks(),
    one => (one.wiredNetworkName = 'Mine'),
    one => (one.isIgmpSnoopingEnabled = !one.isIgmpSnoopingEnabled),
  ),
  resource(
    'networksSummary',
    WirelessNetworkDatasource,
    body => new WirelessNetworkList(body).getSortedEntities(),
    one => (one.ssid = 'Mine'),
    one => (one.preSharedKey = 'changed by them'),
  ),
  resource(
    'inventory',
    InventoryDatasource,
    body => new Inventory(body as never).getSortedEntities(),
    one => (one.config.name = 'Mine'),
    one => (one.config.ethernetPorts[0].name = 'Theirs'),
  ),
  resource(
    'deviceStacks',
    DeviceStackDatasource,
    body => new DeviceStackList(body).deviceStackList,
    one => (one.config.name = 'Mine'),
    one => (one.config.isJumboFrameEnabled = !one.config.isJumboFrameEnabled),
  ),
  resource(
    'radioManagement',
    RadioManagementDatasource,
    body => [new RadioConfiguration(body)],
    one => one.radio24GhzConfig!.channels!.pop(),
    one => one.radio5GhzConfig!.channels!.pop(),
  ),
  resource(
    'guestPortalSettings',
    GuestPortalSettingsDatasource,
    body => [new GuestPortalSettings(body)],
    one => (one.internalAckPageSettings.termsTitle = 'Mine'),
    one => (one.internalAckPageSettings.welcomeMsgText = 'Theirs'),
  ),
  resource(
    'spanningTree',
    SpanningTreeDatasource,
    body => [new SpanningTree(body)],
    one => (one.stpBaseBridgePriority = BridgePriorityEnum.members[3]),
    one => (one.useRstp = !one.useRstp),
  ),
  resource(
    'maintenance',
    MaintenanceDatasource,
    body => [new MaintenanceInfo(body)],
    one => (one.day = DayEnum.FRIDAY),
    one => (one.delay = InstallationDelayEnum.members[1]),
  ),
  resource(
    'administration',
    AdministrationDatasource,
    body => [new SiteAdministration(body)],
    one => (one.siteName = 'Mine'),
    one => (one.regulatoryDomain = CountryEnum.fromApiId('FR')),
  ),
  resource(
    '/api/users',
    UsersDatasource,
    body => [new UserProfile(body)],
    one => (one.preferredLanguage = PreferredLanguageEnum.FR),
    one => (one.themingMode = ThemingModeEnum.DARK),
  ),
  resource(
    '/api/domains',
    DomainDatasource,
    body => new DomainContainer(body).domains,
    one => (one.name = 'Mine'),
    ({ policies }) => (policies[0].name = 'Theirs'),
  ),
  resource(
    'wans',
    WanDatasource,
    body => new WanContainer(body).getSortedEntities(),
    one => (one.name = 'Mine'),
    one => (one.ipAddressAssignment.pppoeConfig.pppoeUsername = 'theirs'),
  ),
];

describe('Saving the settings of a site', () => {
  let test: Awaited<ReturnType<typeof startTestCloud>>;
  const site = () => test.cloud.model.sites.find('harbour-hotel')!;
  const addressOf = ({ path }: Resource) => (path.startsWith('/') ? path : `/api/sites/${site().id}/${path}`);
  const getBody = async (one: Resource) => (await test.api(OWNER, 'GET', addressOf(one))).body;
  const readAll = async (one: Resource) => one.read(await getBody(one));
  const put = async (one: Resource, { id }: Settings, body: object) => {
    const isOneOfList = 'elements' in (await getBody(one));
    expect(
      await test.api(OWNER, 'PUT', isOneOfList ? `${addressOf(one)}/${id}` : addressOf(one), body),
      one.path,
    ).toMatchObject({ status: 200 });
  };

  beforeEach(async () => (test = await startTestCloud()));
  afterEach(async () => {
    expect(test.cloud.problems).toEqual([]);
    await test.stop();
  });

  it('changes nothing if the user has changed nothing, whatever format the record has', async () => {
    const policyCount = site().network.policies.length;
    for (const one of RESOURCES) {
      const bodies = async () => (await readAll(one)).map(settings => settings.prepareData());
      const before = await bodies();
      for (const settings of await readAll(one)) await put(one, settings, settings.prepareData());
      expect(await bodies()).toEqual(before);
    }
    expect(site().network.policies.length).toBe(policyCount);
  });

  it.each([
    ['', []],
    [', even if a response is lost', [{ path: '', method: 'PUT', kind: 'lostResponse' }] satisfies Fault[]],
  ])('keeps the simultaneous changes of two users%s', async (_, faults) => {
    const signIn: HttpInterceptorFn = (request, next) =>
      next(
        request.clone({
          setHeaders: {
            Authorization: `Bearer ${test.cloud.accessTokens.issue(test.cloud.model.accounts.find(OWNER)!, 60)}`,
            'X-CVN-API-VERSION': '18',
          },
        }),
      );
    TestBed.configureTestingModule({
      providers: [provideHttpClient(withFetch(), withInterceptors([signIn])), PoliciesDatasource, SchedulesDatasource],
    });
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of(test.url));
    TestBed.inject(SelectedSiteService).setSelected({ id: site().id });
    for (const one of RESOURCES) {
      const [[shown], [theirs], [both]] = [await readAll(one), await readAll(one), await readAll(one)];
      const copy = copyToEdit(shown);
      one.mine(copy);
      one.theirs(theirs);
      await put(one, theirs, theirs.prepareData());
      test.cloud.faults.list = faults;
      await firstValueFrom(TestBed.inject(one.datasource).update(copy as never));
      test.cloud.faults.list = [];
      one.mine(both);
      one.theirs(both);
      const saved = (await readAll(one)).find(({ id }) => id === both.id)!;
      expect(saved.prepareData(), one.path).toEqual(both.prepareData());
      expect(shown.prepareData(), one.path).not.toEqual(both.prepareData());
    }
  });
});

/** Returns the body of the request with which the repository saves the changes from `before` to `after`. */
function mergeBy(datasource: new () => object, stored: object, before: unknown, after: unknown): unknown {
  const { mergeChanges } = datasource.prototype as {
    mergeChanges(stored: object, before: unknown, after: unknown): object;
  };
  return JSON.parse(JSON.stringify(mergeChanges.call(TestBed.inject(datasource), stored, before, after)));
}

describe('Two users who change the same record', () => {
  const day = (startTime: string) => ({ timeRangePeriod: 'between', startTime, endTime: '18:00' });
  const [early, late, later] = [day('08:00'), day('10:00'), day('12:00')];
  const week = (friday: object, saturday: object) => ({
    activeSchedule: 'week',
    weekSchedule: { schedulePerWeekdayMap: { friday, saturday } },
  });
  // the schedules of networks and ports have both parts, and another format for hours
  const weekWithHours = (friday: string, saturday: string) => {
    const hours = (startTime: string) => ({ enabled: true, activeAllDay: false, startTime, endTime: '18:00' });
    const schedule = { activeDays: ['monday'], activeTimeRange: { enabled: false } };
    return { ...week(hours(friday), hours(saturday)), schedule };
  };
  const fixed = (activeDays: string[], activeTimeRange: object) => ({
    activeSchedule: 'simple',
    schedule: { activeDays, activeTimeRange },
  });
  const roles = (...names: string[]) => ({
    deviceStackMembers: names.map((deviceStackRole, place) => ({ deviceId: `d${place}`, deviceStackRole })),
  });
  const portal = (serverHost: string, serverUrlPath: string, serverPort: number, useHttps: boolean) => ({
    externalPageSettings: {
      serverHost,
      serverUrlPath,
      serverPort,
      useHttps,
      radiusServerPrimary: { serverHost: 'radius' },
    },
  });
  const allowing = (isExtendAllowListEnabled: boolean, state = {}) => ({
    allowList: { id: 'l', isAllowListEnabled: true, isExtendAllowListEnabled, ...state },
  });
  const rule = (networks: string[], applicationCategories: string[], action = 'block') => ({
    policies: [
      {
        id: 'p',
        name: 'Rule',
        isEnabled: true,
        action,
        sourceRuleType: 'network',
        destinationRuleTypes: ['internet'],
        networksSelection: { selection: 'specific', specificEntityIds: networks },
        applicationCategories,
      },
    ],
  });
  const forwarding = (port: number, destinationIpAddress: string, to: number) => ({
    policies: [
      {
        id: 'p',
        name: 'Rule',
        isEnabled: true,
        action: 'forward',
        sourceRuleType: 'internet',
        sourceProtocolPortRange: { portRangeStart: port },
        destinationIpAddress,
        destinationProtocolPortRanges: [{ portRangeStart: to }],
      },
    ],
  });

  const network = (networkName: string, security: string, is24: boolean, is6: boolean, more = {}) => ({
    networkName,
    authentication: 'psk',
    security,
    ...more,
    isAvailableOn24GHzRadioBand: is24,
    isAvailableOn5GHzRadioBand: is24,
    isAvailableOn6GHzRadioBand: is6,
  });
  const radius = { authentication: '802.1x', radiusProfileId: 'r' };
  const leftOver = {
    radiusProfileId: 'r',
    bandwidthLimitMode: 'perClient',
    perClientBandwidthLimitInMbps: 5,
    allowList: { id: 'l', allowedClients: [], allowListState: 'allowed' },
  };
  const wired = (vlanId: number, useDhcpScope: boolean, dhcpScope: object | null) => ({
    id: 'n',
    vlanId,
    useDhcpScope,
    dhcpScope,
  });
  const subnet = { network: '10.1.0.0', netmask: '255.255.255.0' };
  const reservation = { macAddress: 'AA', ipAddress: '10.1.0.7' };

  const policy = (name: string, scheduleId?: string) => ({
    policies: [{ id: 'p', isEnabled: true, name, scheduleId }],
  });
  const forDomains = (name: string, destinationDomains: string[] | null) => ({
    policies: [{ id: 'p', isEnabled: true, name, destinationDomains }],
  });
  const withPort = (name: string, port: object) => ({
    policies: [{ id: 'p', isEnabled: true, name, action: 'block', sourceRuleType: 'network', ...port }],
  });
  const oldPort = { protocol: 'tcp', destinationPortRangeStart: 25 };
  const newPort = { destinationProtocolPortRanges: [{ protocol: 'tcp', portRangeStart: 443, portRangeEnd: 443 }] };
  const anyPort = { useDestinationProtocolPortRanges: false, destinationProtocolPortRanges: [] };
  const wan = (name: string, vlanId?: number) => ({ id: 'w', name, vlanId });
  const port = (name: string, trunkNumber?: number) => ({ ethernetPorts: [{ portNumber: 3, name, trunkNumber }] });
  const portIn = (customMappingUntaggedWiredNetworkId: string | null, networkMapping = 'custom') => ({
    ethernetPorts: [{ portNumber: 3, networkMapping, customMappingUntaggedWiredNetworkId }],
  });

  it.each<[string, new () => object, object, object, object, object]>([
    [
      'each day of a week',
      SchedulesDatasource,
      week(early, early),
      week(late, early),
      week(early, later),
      week(late, later),
    ],
    [
      'each day on which ports deliver power',
      PoeScheduleDatasource,
      weekWithHours('08:00', '08:00'),
      weekWithHours('10:00', '08:00'),
      weekWithHours('08:00', '12:00'),
      weekWithHours('10:00', '12:00'),
    ],
    [
      'each day of a wireless network',
      WirelessNetworkDatasource,
      weekWithHours('08:00', '08:00'),
      weekWithHours('10:00', '08:00'),
      weekWithHours('08:00', '12:00'),
      weekWithHours('10:00', '12:00'),
    ],
    [
      'days and hours',
      SchedulesDatasource,
      fixed(['monday'], early),
      fixed(['monday', 'friday'], early),
      fixed(['monday'], late),
      fixed(['monday', 'friday'], late),
    ],
    [
      'days of which none would be left',
      SchedulesDatasource,
      fixed(['monday', 'friday'], early),
      fixed(['friday'], early),
      fixed(['monday'], early),
      fixed(['monday'], early),
    ],
    [
      'the kind of a schedule',
      SchedulesDatasource,
      fixed(['monday'], early),
      week(early, early),
      fixed(['friday'], early),
      fixed(['friday'], early),
    ],
    [
      'the roles in a stack',
      DeviceStackDatasource,
      roles('conductor', 'backup', 'member1'),
      roles('backup', 'conductor', 'member1'),
      roles('conductor', 'member1', 'backup'),
      roles('conductor', 'member1', 'backup'),
    ],
    [
      'the roles in a stack that has grown',
      DeviceStackDatasource,
      roles('conductor', 'backup'),
      roles('conductor', 'backup', 'member1'),
      roles('backup', 'conductor'),
      roles('backup', 'conductor', 'member1'),
    ],
    [
      'the address of a portal',
      GuestPortalSettingsDatasource,
      portal('old', '/', 80, false),
      portal('theirs', '/login', 8443, true),
      portal('mine', '/', 80, false),
      portal('mine', '/', 80, false),
    ],
    [
      'a network that lets everybody in for a search',
      WirelessNetworkDatasource,
      allowing(false),
      allowing(true, { allowListState: 'allowed' }),
      allowing(false),
      allowing(false),
    ],
    [
      'bands that the other security lacks',
      WirelessNetworkDatasource,
      network('Old', 'wpa3', true, true),
      network('Old', 'wpa2', true, false),
      network('Old', 'wpa3', false, true),
      network('Old', 'wpa2', true, false),
    ],
    [
      'a band that the other one has switched off',
      WirelessNetworkDatasource,
      network('Old', 'wpa3', true, true),
      { ...network('Old', 'wpa3', true, true), isAvailableOn24GHzRadioBand: false },
      network('Old', 'wpa2', true, false),
      { ...network('Old', 'wpa2', true, false), isAvailableOn24GHzRadioBand: false },
    ],
    [
      'what a network has no use for',
      WirelessNetworkDatasource,
      network('Old', 'wpa2', true, false),
      network('Old', 'wpa2', true, false, leftOver),
      network('Mine', 'wpa2', true, false),
      network('Mine', 'wpa2', true, false, {
        allowList: { id: 'l', isAllowListEnabled: false, isExtendAllowListEnabled: false },
      }),
    ],
    [
      'a security of tomorrow',
      WirelessNetworkDatasource,
      network('Old', 'wpa4', true, true),
      network('Old', 'wpa4', true, true, radius),
      network('Mine', 'wpa4', true, true),
      network('Mine', 'wpa4', true, true, radius),
    ],
    [
      'a network whose DHCP another user has switched off',
      WiredNetworkDatasource,
      wired(2, true, subnet),
      wired(2, false, subnet),
      wired(3, true, subnet),
      wired(3, false, subnet),
    ],
    [
      'a network whose scope another user has deleted',
      WiredNetworkDatasource,
      wired(2, true, subnet),
      { id: 'n', vlanId: 2, useDhcpScope: false },
      wired(3, true, subnet),
      wired(3, false, null),
    ],
    [
      'a network with DHCP off that another user gives a subnet',
      WiredNetworkDatasource,
      wired(2, false, { domainName: null, network: undefined, netmask: undefined }),
      wired(2, true, { domainName: null, ...subnet }),
      wired(2, false, { domainName: 'mine.example', network: undefined, netmask: undefined }),
      wired(2, true, { domainName: 'mine.example', ...subnet }),
    ],
    [
      'a network without a scope that another user gives reservations',
      WiredNetworkDatasource,
      wired(2, false, null),
      wired(2, false, { domainName: 'theirs.example', ipReservations: [reservation] }),
      wired(2, true, { domainName: null, ...subnet, ipReservations: [] }),
      wired(2, true, { domainName: 'theirs.example', ...subnet, ipReservations: [reservation] }),
    ],
    [
      'the lists of a rule',
      PoliciesDatasource,
      rule(['a'], ['x']),
      rule(['a', 'b'], ['x']),
      rule(['a'], ['x', 'y']),
      rule(['a', 'b'], ['x', 'y']),
    ],
    [
      'a forwarded port',
      PoliciesDatasource,
      forwarding(8080, '10.0.0.1', 80),
      forwarding(443, '10.0.0.2', 443),
      forwarding(8080, '10.0.0.1', 8000),
      forwarding(8080, '10.0.0.1', 8000),
    ],
    [
      'a policy that has lost its schedule',
      PoliciesDatasource,
      policy('Old', 's'),
      policy('Old'),
      policy('Mine', 's'),
      policy('Mine'),
    ],
    [
      'a policy for domains that another user has removed',
      PoliciesDatasource,
      forDomains('Old', ['a.example']),
      forDomains('Old', null),
      forDomains('Mine', ['a.example']),
      forDomains('Mine', null),
    ],
    [
      'a policy of an older version for which another user has entered a new port',
      PoliciesDatasource,
      withPort('Old', oldPort),
      withPort('Old', newPort),
      withPort('Mine', oldPort),
      withPort('Mine', newPort),
    ],
    [
      'a policy of an older version whose port another user has removed',
      PoliciesDatasource,
      withPort('Old', oldPort),
      withPort('Old', anyPort),
      withPort('Mine', oldPort),
      withPort('Mine', anyPort),
    ],
    [
      'a port that has left a link aggregation',
      InventoryDatasource,
      port('Old', 1),
      port('Old'),
      port('Mine', 1),
      port('Mine'),
    ],
    [
      'a port whose network another user has deleted',
      InventoryDatasource,
      portIn('old'),
      portIn(null, 'access'),
      portIn('mine'),
      portIn('mine'),
    ],
    [
      'a link to the internet that has lost its VLAN',
      WanDatasource,
      wan('Old', 7),
      wan('Old'),
      wan('Mine', 7),
      wan('Mine'),
    ],
    [
      'a rule that does something else by now',
      PoliciesDatasource,
      rule(['a'], ['x']),
      rule(['a', 'b'], ['x'], 'allow'),
      rule(['a'], ['x', 'y']),
      rule(['a'], ['x', 'y']),
    ],
  ])('get, of %s, what goes together', (_, datasource, before, theirs, mine, result) => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), PoliciesDatasource, SchedulesDatasource] });
    expect(mergeBy(datasource, theirs, before, mine)).toEqual(result);
  });
});

describe('After a change, a save sends the other settings', () => {
  const policy = { id: 'p', isEnabled: true, action: 'forward', sourceRuleType: 'internet', setting: 'new' };
  const hours = (endTime: string) => ({ enabled: true, startTime: '08:00', endTime });
  const evening = new Date(1970, 0, 1, 20);
  const dates = { activeDays: ['monday'], activeTimeRange: hours('18:00'), dates: ['05-01'] };
  const services = ['printer', 'scanner'].map(serviceType => ({
    serviceType,
    macAddress: '02:00:00:00:00:01',
    isShared: serviceType === 'printer',
  }));
  const radius = { serverHost: 'radius', timeout: 5, retryCount: 3, authPort: 1812, accountingPort: 1813 };

  it.each<[string, new () => object, new (body: never) => object, object, (copy: never) => unknown, object]>([
    [
      'in the current format, with unknown settings, and without the keys of older versions',
      PoliciesDatasource,
      PolicyContainer,
      { policies: [{ ...policy, name: 'Camera', protocol: 'tcp', sourcePortRangeStart: 80, sourcePortRangeEnd: 81 }] },
      ({ policies: [camera] }: PolicyContainer) => (camera.name = 'Door'),
      {
        policies: [
          {
            ...policy,
            name: 'Door',
            sourceProtocolPortRange: { protocol: 'tcp', portRangeStart: 80, portRangeEnd: 81 },
          },
        ],
      },
    ],
    [
      'with ports of older versions that cannot be converted',
      PoliciesDatasource,
      PolicyContainer,
      {
        policies: [
          { ...policy, name: 'Camera' },
          { ...policy, id: 'q', protocol: 'tcp', destinationPortRangeStart: 25 },
          {
            ...policy,
            id: 'r',
            protocol: 'tcp',
            sourcePortRangeStart: 80,
            sourcePortRangeEnd: 81,
            destinationPortRangeStart: 25,
          },
        ],
      },
      ({ policies: [camera] }: PolicyContainer) => (camera.name = 'Door'),
      {
        policies: [
          { ...policy, name: 'Door' },
          { ...policy, id: 'q', name: '', protocol: 'tcp', destinationPortRangeStart: 25 },
          {
            ...policy,
            id: 'r',
            name: '',
            protocol: 'tcp',
            sourceProtocolPortRange: { protocol: 'tcp', portRangeStart: 80, portRangeEnd: 81 },
            destinationPortRangeStart: 25,
          },
        ],
      },
    ],
    [
      'without such ports if the user has entered others',
      PoliciesDatasource,
      PolicyContainer,
      { policies: [{ ...policy, name: 'Camera', protocol: 'tcp', destinationPortRangeStart: 25 }] },
      ({ policies: [{ policyConfig }] }: PolicyContainer) =>
        ((policyConfig as ForwardingPolicyConfig).destinationPort = 80),
      {
        policies: [
          { ...policy, name: 'Camera', destinationProtocolPortRanges: [{ portRangeStart: 80, portRangeEnd: 80 }] },
        ],
      },
    ],
    [
      'with the sign-in that the guest portal requires',
      GuestPortalSettingsDatasource,
      GuestPortalSettings,
      { guestPortalType: 'external', externalPageSettings: { serverHost: 'portal', isAuthenticationRequired: false } },
      ({ externalPageSettings }: GuestPortalSettings) => (externalPageSettings.serverUrl = 'http://guests'),
      { externalPageSettings: expect.objectContaining({ isAuthenticationRequired: true }) as object },
    ],
    [
      'without sharing more services of a device',
      WirelessNetworkDatasource,
      WirelessNetwork,
      { id: 'w', networkName: 'Staff', localTarvixServices: services },
      (network: WirelessNetwork) => (network.ssid = 'Team'),
      { localTarvixServices: services },
    ],
    [
      'with the captive portal of an unknown type of network',
      WirelessNetworkDatasource,
      WirelessNetwork,
      { id: 'w', networkName: 'Fair', type: 'event', isCaptivePortalEnabled: true },
      (network: WirelessNetwork) => (network.ssid = 'Expo'),
      { type: 'event', isCaptivePortalEnabled: true },
    ],
    [
      'with the schedule of a network, even if its type is unknown',
      WirelessNetworkDatasource,
      WirelessNetwork,
      { id: 'w', networkName: 'Fair', activeSchedule: 'dates', schedule: { ...dates, state: { active: true } } },
      (network: WirelessNetwork) => (network.ssid = 'Expo'),
      { activeSchedule: 'dates', schedule: dates },
    ],
    [
      'with the defaults that the page displays',
      PoeScheduleDatasource,
      PoeSchedule,
      { activeSchedule: 'simple', schedule: { activeDays: [], activeTimeRange: hours('18:00') } },
      ({ schedule }: PoeSchedule) => (schedule.simpleSchedule.activeTimeRange.endTime = evening),
      {
        schedule: {
          activeDays: ['monday', 'tuesday', 'wednesday', 'thursday', 'friday'],
          activeTimeRange: hours('20:00'),
        },
      },
    ],
    [
      'with unknown radio bands and the IPv6 address of a server',
      InventoryDatasource,
      InventoryDevice,
      {
        id: 'd',
        name: 'Lobby',
        radioBandMapping: '7ghz',
        managementIpAddress: { secondaryDnsIpAddress: '2001:db8::1' },
      },
      ({ config }: InventoryDevice) => (config.name = 'Hall'),
      {
        radioBandMapping: '7ghz',
        managementIpAddress: expect.objectContaining({ secondaryDnsIpAddress: '2001:db8::1' }) as object,
      },
    ],
    [
      'with the prefix length of an IPv6 address',
      InventoryDatasource,
      InventoryDevice,
      { id: 'd', managementIpAddress: { staticIpAddress: '2001:db8::2', staticIpAddressPrefixLength: 64 } },
      ({ config }: InventoryDevice) => (config.name = 'Hall'),
      { managementIpAddress: { staticIpAddress: '2001:db8::2', staticIpAddressPrefixLength: 64 } },
    ],
    [
      'with the old mapping of ports whose networks the response does not list',
      InventoryDatasource,
      InventoryDevice,
      {
        id: 'd',
        ethernetPorts: [
          { portNumber: 1, networkMapping: 'access' },
          { portNumber: 2, networkMapping: 'access' },
        ],
        trunkPorts: [{ trunkNumber: 1, networkMapping: 'dedicated' }],
      },
      ({ config }: InventoryDevice) => (config.ethernetPorts[0].customMappingUntaggedWiredNetworkId = 'office'),
      {
        ethernetPorts: [
          expect.objectContaining({ networkMapping: 'custom', customMappingUntaggedWiredNetworkId: 'office' }),
          expect.objectContaining({ networkMapping: 'access' }),
        ],
        trunkPorts: [expect.objectContaining({ networkMapping: 'dedicated' })],
      },
    ],
    [
      'with an unknown redundancy topology',
      DeviceStackDatasource,
      DeviceStack,
      { id: 's', name: 'Core', desiredRedundancyTopology: 'mesh' },
      ({ config }: DeviceStack) => (config.name = 'Rack'),
      { desiredRedundancyTopology: 'mesh' },
    ],
    [
      'with the IPv6 address of a server',
      WanDatasource,
      WanStatus,
      { id: 'w', name: 'Fibre', staticIpConfig: { secondaryDns: '2001:db8::1' } },
      (wan: WanStatus) => (wan.name = 'Main'),
      { staticIpConfig: expect.objectContaining({ secondaryDns: '2001:db8::1' }) as object },
    ],
    [
      'with the netmask of an IPv6 address',
      WanDatasource,
      WanStatus,
      { id: 'w', name: 'Fibre', staticIpConfig: { ipAddress: '2001:db8::2', netmask: 'ffff:ffff::' } },
      (wan: WanStatus) => (wan.name = 'Main'),
      { staticIpConfig: { ipAddress: '2001:db8::2', netmask: 'ffff:ffff::' } },
    ],
    [
      'with unknown list entries',
      PoeScheduleDatasource,
      PoeSchedule,
      { activeSchedule: 'simple', schedule: { activeDays: ['monday', 'holiday'], activeTimeRange: hours('18:00') } },
      ({ schedule }: PoeSchedule) => (schedule.simpleSchedule.activeTimeRange.endTime = evening),
      { schedule: { activeDays: ['monday', 'holiday'], activeTimeRange: hours('20:00') } },
    ],
    [
      'with a schedule of an unknown type',
      PoeScheduleDatasource,
      PoeSchedule,
      { activeSchedule: 'holidays', schedule: { activeDays: ['monday'] }, poeScheduleDeviceMappings: [] },
      ({ poeScheduleDeviceMappings }: PoeSchedule) =>
        poeScheduleDeviceMappings.push(new PoeScheduleDeviceMapping({ deviceId: 'd' })),
      { activeSchedule: 'holidays', schedule: { activeDays: ['monday'] } },
    ],
    [
      'without an invalid server',
      PortAccessControlSettingsDatasource,
      PortAccessControlSettings,
      { radiusServerPrimary: radius, radiusServerSecondary: { ...radius, serverHost: '' } },
      ({ radiusServerPrimary }: PortAccessControlSettings) => (radiusServerPrimary!.timeout = 9),
      { radiusServerPrimary: { ...radius, timeout: 9 }, radiusServerSecondary: null },
    ],
    [
      'unchanged if the page can only display the nearest value',
      MaintenanceDatasource,
      MaintenanceInfo,
      { day: 'monday', startTime: '03:00', updateDelayInDays: 5 },
      (maintenance: MaintenanceInfo) => (maintenance.day = DayEnum.FRIDAY),
      { day: 'friday', startTime: '03:00', updateDelayInDays: 5 },
    ],
  ])('%s', (_, datasource, Model, stored, change, sent) => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), PoliciesDatasource] });
    const copy = copyToEdit(new Model(stored as never));
    change(copy as never);
    expect(mergeBy(datasource, stored, originalBodyOf(copy), bodyOf(copy))).toEqual(expect.objectContaining(sent));
  });
});

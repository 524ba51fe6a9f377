import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import {
  ActivatedRouteSnapshot,
  convertToParamMap,
  Event,
  GuardResult,
  NavigationCancel,
  NavigationEnd,
  Router,
  UrlSegment,
} from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { IpAddressingModeEnum } from '@common/networks/ip-addressing-mode-enum';
import { IpReservation } from '@common/networks/ip-reservation';
import type { ReservedIpSubnetsReply } from '@common/networks/reserved-ip-subnets';
import { SharedServiceGroup } from '@common/networks/shared-service';
import { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import { PopoverContent } from '@mobile/blocks/popups.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SubmitService, SubmitOptions } from '@mobile/shell/submit.service';
import { TranslateService } from '@ngx-translate/core';
import { defer, firstValueFrom, Observable, of, Subject } from 'rxjs';

import { WiredNetworksPollingGuard } from './guards/area-polling.guards';
import { WirelessNetworkSelectedGuard } from './guards/network-selected.guards';
import { WIRELESS_NETWORK_EDITOR } from './network-editors';
import { NetworkService } from './network.service';
import { SiteInjectorHolder } from './site-injector-holder';
import { WiredNetworkService } from './wired-network.service';
import { WirelessNetworkService } from './wireless-network.service';

const scope = (network: string) => ({ network, netmask: '255.255.255.0', domainName: 'shop.example' });
const STAFF = {
  id: 'staff',
  networkName: 'Staff',
  wiredNetworkId: 'office',
  dhcpScope: scope('10.9.0.0'),
  ipAddressingMode: 'internal',
  isDeletable: true,
};
const CREW = { id: 'crew', networkName: 'Crew', wiredNetworkId: 'office', authentication: 'none', security: 'owe' };
const OFFICE = {
  id: 'office',
  wiredNetworkName: 'Office',
  vlanId: 1,
  isManagement: true,
  isDeletable: true,
  useDhcpScope: true,
  dhcpScope: scope('10.1.0.0'),
  wirelessNetworks: [STAFF, CREW],
};
const TILLS = { id: 'tills', wiredNetworkName: 'Tills', vlanId: 20, isDeletable: true, dhcpScope: scope('10.2.0.0') };
const REPLY = {
  elements: [OFFICE, TILLS],
  metaData: { defaultWiredNetwork: { dhcpScope: { domainName: 'shop.example' } }, defaultWirelessNetwork: {} },
};

describe('The services of the networks', () => {
  const capabilities = {
    maxWiredNetworkCount: 3,
    maxWirelessNetworkCount: 8,
    maxWirelessBssCount: 4,
    isGatewayConfigurationSupported: true,
    forceRefresh: vi.fn(),
  };
  const popups: PopoverContent[] = [];
  const submitAndGoBack = vi.fn(({ request }: SubmitOptions) =>
    firstValueFrom(request, { defaultValue: undefined }).then(
      () => true,
      () => false,
    ),
  );
  const loadWithSpinner = (reading: Observable<unknown>) => firstValueFrom(reading, { defaultValue: undefined });
  /** Taps the last button of the open popup. */
  let agree: () => void;
  let http: HttpTestingController;
  let networks: NetworkService;
  let wired: WiredNetworkService;
  let wireless: WirelessNetworkService;

  beforeEach(() => {
    vi.useFakeTimers();
    popups.length = 0;
    const create = ({ componentProps }: { componentProps: { popoverContent: PopoverContent } }) => {
      popups.push(componentProps.popoverContent);
      const answer = new Promise(
        resolve => (agree = () => resolve({ data: componentProps.popoverContent.buttonItems.at(-1) })),
      );
      return Promise.resolve({ present: () => Promise.resolve(), onWillDismiss: () => answer });
    };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        NetworkService,
        WiredNetworkService,
        WirelessNetworkService,
        {
          provide: SiteInjectorHolder,
          useFactory: () => ({ injector: TestBed.inject(EnvironmentInjector), denyNavigation: () => 'home' }),
        },
        { provide: CapabilitiesService, useValue: capabilities },
        { provide: PermissionsService, useValue: { has: (permission: string) => permission === 'network_delete_all' } },
        { provide: PopoverController, useValue: { create } },
        { provide: SubmitService, useValue: { submitAndGoBack, loadWithSpinner } },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: '1', domainName: 'Coast' });
    networks = TestBed.inject(NetworkService);
    wired = TestBed.inject(WiredNetworkService);
    wireless = TestBed.inject(WirelessNetworkService);
  });
  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  const answerNetworks = (reply: object = REPLY) => http.expectOne('/api/sites/1/wiredNetworks').flush(reply);
  const answerReserved = (reply: ReservedIpSubnetsReply = {}) =>
    http.expectOne('/api/sites/1/reservedIpSubnets').flush(reply);
  const readNetworks = () => {
    networks.getWiredNetworkListOnce().subscribe();
    answerNetworks();
  };
  const settle = () => vi.advanceTimersByTimeAsync(0);

  it('poll between start and stop, even if started twice', () => {
    networks.startPolling();
    networks.startPolling();
    vi.advanceTimersByTime(0);
    http.match('/api/sites/1/wiredNetworks').at(-1)!.flush(REPLY);
    const later = vi.fn();
    networks.getWiredNetworkContainerPeriodically().subscribe(later);
    expect(later).not.toHaveBeenCalled();
    vi.advanceTimersByTime(10_000);
    answerNetworks();
    expect(later).toHaveBeenCalledOnce();
    networks.stopPulling();
    vi.advanceTimersByTime(30_000);
  });

  it('report when the site has reached its limits', () => {
    const reached = () => [networks.maxNumberOfWiredNetworksReached, networks.maxNumberOfWirelessNetworksReached];
    expect(reached()).toEqual([false, false]);
    readNetworks();
    expect(reached()).toEqual([false, false]);
    networks.updateWiredNetwork(new WiredNetworkEntity({ ...TILLS, wiredNetworkName: 'Registers' }));
    networks.updateWiredNetwork(new WiredNetworkEntity({ id: 'new' }));
    expect(networks.getWiredNetworkList()?.map(({ name }) => name)).toEqual(['Office', 'Registers', '']);
    capabilities.maxWirelessBssCount = 3;
    expect(reached()).toEqual([true, true]);
    capabilities.maxWirelessBssCount = 4;
  });

  it('edit a copy of the listed network, and load the list first if a link opens the editor', () => {
    const opened = vi.fn();
    wired.initNetwork('tills').subscribe(opened);
    answerNetworks();
    expect([opened.mock.lastCall?.[0], wired.isMoreActions, wired.hasChanges()]).toEqual([wired.network, true, false]);
    wired.network.wiredNetworkName = 'Registers';
    wired.network.dhcpScope!.ipReservations.push(new IpReservation());
    expect([wired.hasChanges(), wired.originalNetwork.name, networks.getWiredNetworkList()?.[1].name]).toEqual([
      true,
      'Tills',
      'Tills',
    ]);
    wired.initNetwork('gone').subscribe(opened);
    answerNetworks();
    expect(opened).toHaveBeenLastCalledWith(undefined);
  });

  it.each([
    [true, {}, '172.30.1.0/24'],
    [true, { configuredLocalDhcpSubnets: [{ network: '172.30.0.0', netmask: '255.255.0.0' }] }, '172.16.0.0/24'],
    [false, undefined, ''],
  ])('propose a free subnet for a new wired network if the site has a gateway: %s', (isGateway, reserved, subnet) => {
    capabilities.isGatewayConfigurationSupported = isGateway;
    wired.initNetwork().subscribe();
    answerNetworks();
    if (reserved) answerReserved(reserved);
    const { active, isInternetAllowed, useDhcpScope, dhcpScope } = wired.network;
    expect([
      active,
      isInternetAllowed,
      useDhcpScope,
      dhcpScope?.ipSubnet.getStr(),
      dhcpScope?.domainNameSuffix,
    ]).toEqual([true, true, isGateway, subnet, 'shop.example']);
    expect([wired.hasChanges(), wired.isMoreActions]).toEqual([false, false]);
    capabilities.isGatewayConfigurationSupported = true;
  });

  it('keep the subnet of a wireless network, and propose one if it has none', () => {
    readNetworks();
    wireless.initNetwork('staff').subscribe();
    expect([wireless.network.dhcpScope?.ipSubnet.getStr(), wireless.isNewNetwork, wireless.hasChanges()]).toEqual([
      '10.9.0.0/24',
      false,
      false,
    ]);
    wireless.initNetwork('crew').subscribe();
    answerReserved();
    expect([
      wireless.network.dhcpScope?.ipSubnet.getStr(),
      !!wireless.network.dhcpScope?.dns,
      wireless.isMoreActions,
    ]).toEqual(['172.30.1.0/24', true, false]);
    wireless.initNetwork().subscribe();
    answerReserved();
    expect(wireless.isNewNetwork).toBe(true);
  });

  it.each([
    ['tills', '10.9.0.0', '10.2.0.0'],
    ['tills', '10.2.0.0', undefined],
    ['office', '10.1.0.0', '10.1.0.0'],
  ])('let the user select the subnet of %s again if another network has %s: %s', (id, taken, subnet) => {
    networks.getWiredNetworkListOnce().subscribe();
    const staff = { ...STAFF, dhcpScope: scope(taken) };
    answerNetworks({ elements: [{ ...OFFICE, wirelessNetworks: [staff] }, TILLS] });
    wired.initNetwork(id).subscribe();
    // if both networks use the subnet, the list of reserved subnets contains it twice, and the form finds the conflict
    expect(wired.ownSubnet?.getIpAddress()).toBe(subnet);
  });

  it.each([
    ['tills', {}, undefined],
    ['office', {}, 'network-overview.deleting-wired-network-warning'],
    [
      'tills',
      { domainIpSubnetSources: [{ siteId: '1', ipSubnet: scope('10.2.0.0') }] },
      'networks.delete-network-dialog.banner-domain-description',
    ],
  ])('delete %s, reserved %j, after showing %s', async (id, reserved, text) => {
    readNetworks();
    wired.initNetwork(id).subscribe();
    wired.moreMenuItems[0].onClick!();
    answerReserved(reserved);
    await settle();
    const message = popups[0]?.message;
    expect(typeof message === 'object' ? message.textTemplate : message).toBe(text);
    if (text) agree();
    await settle();
    if (text?.startsWith('networks.')) return;
    http.expectOne({ method: 'DELETE', url: `/api/sites/1/wiredNetworks/${id}` }).flush(null);
  });

  it('leave the page even if the deletion fails', async () => {
    readNetworks();
    wireless.initNetwork('staff').subscribe();
    wireless.moreMenuItems[0].onClick!();
    await settle();
    agree();
    await settle();
    http.expectOne('/api/sites/1/networksSummary/staff').flush(null, { status: 409, statusText: '' });
    expect(submitAndGoBack.mock.lastCall?.[0]).toMatchObject({
      goesBackOnFailure: true,
      backTo: '/site/1/tabs/network/network-list',
    });
  });

  it.each([
    ['staff', IpAddressingModeEnum.INTERNAL, false],
    ['crew', IpAddressingModeEnum.NETWORK, false],
    ['crew', IpAddressingModeEnum.INTERNAL, true],
  ])('save %s, %j, and wait for a free subnet only if it needs one: %s', async (id, mode, isAwaited) => {
    readNetworks();
    wireless.initNetwork(id).subscribe();
    wireless.network.ipAddressingMode = mode;
    const sent = vi.fn();
    void wireless.save(defer(() => of(sent())));
    await settle();
    expect(sent).toHaveBeenCalledTimes(isAwaited ? 0 : 1);
    http.match('/api/sites/1/reservedIpSubnets').forEach(request => request.flush({}));
    expect(sent).toHaveBeenCalledOnce();
  });

  it('send shared services only if the user has changed them, keep the changes of other users, and store them only after a success', () => {
    readNetworks();
    wireless.initNetwork('staff').subscribe();
    const television = (isShared: boolean) => ({ macAddress: 'BB', serviceType: 'sonos', isShared });
    const shared = (isShared: boolean, isOtherShared = true) =>
      SharedServiceGroup.getGroupedSharedServiceList([
        { macAddress: 'AA', serviceType: 'sonos', isShared },
        television(isOtherShared),
      ]);
    const byNow = {
      elements: [{ ...OFFICE, wirelessNetworks: [{ ...STAFF, sharedTarvixServices: [television(true)] }] }],
    };
    const answer = (status = 200) => {
      answerNetworks(byNow);
      const sent = http.expectOne('/api/sites/1/wiredNetworks/office?action=updateSharedService');
      sent.flush(null, { status, statusText: '' });
      return (sent.request.body as { updateList: object[] }).updateList;
    };
    wireless.updateSharedServices(shared(false, false)).subscribe();
    for (const status of [400, 200]) {
      wireless.updateSharedServices(shared(true, false)).subscribe();
      expect(answer(status)).toMatchObject([
        { macAddress: 'aa', isShared: true },
        { macAddress: 'bb', isShared: true },
      ]);
    }
    const services = shared(true);
    wireless.updateSharedServices(services).subscribe();
    for (const isShared of [false, true]) {
      services[0].isShared = isShared;
      wireless.updateSharedServices(services).subscribe();
      answer();
    }
    expect([wireless.hasChanges(), wireless.network.otherNetworkSharedServices[0].isShared]).toEqual([false, true]);
  });

  it('reload the networks after a change of the shared services, so that a later save does not undo it', () => {
    networks.startPolling();
    vi.advanceTimersByTime(0);
    http.match('/api/sites/1/wiredNetworks').at(-1)!.flush(REPLY);
    wireless.initNetwork('staff').subscribe();
    wireless
      .updateSharedServices(SharedServiceGroup.getGroupedSharedServiceList([{ macAddress: 'AA', isShared: true }]))
      .subscribe();
    http.expectOne('/api/sites/1/wiredNetworks/office?action=updateSharedService').flush(null);
    answerNetworks();
    networks.stopPulling();
  });

  it('open their area after they have loaded, and poll only while it is open', () => {
    const guard = TestBed.inject(WiredNetworksPollingGuard);
    const navigation = TestBed.inject(Router).events as Subject<Event>;
    const answers: GuardResult[] = [];
    const enter = () => {
      const answer = guard.canActivate({} as ActivatedRouteSnapshot);
      if (answer instanceof Observable) answer.subscribe(one => answers.push(one));
      else answers.push(answer);
      vi.advanceTimersByTime(0);
    };
    const read = () => http.match('/api/sites/1/wiredNetworks').at(-1)!;
    enter();
    read().flush(null, { status: 403, statusText: '' });
    navigation.next(new NavigationCancel(1, '', ''));
    vi.advanceTimersByTime(30_000);
    enter();
    read().flush(REPLY);
    navigation.next(new NavigationEnd(2, '', ''));
    vi.advanceTimersByTime(10_000);
    read().flush(REPLY);
    guard.canDeactivate();
    navigation.next(new NavigationEnd(3, '', ''));
    vi.advanceTimersByTime(30_000);
    enter();
    read().flush(REPLY);
    navigation.next(new NavigationCancel(4, '', ''));
    expect(answers).toEqual(['home', true, true]);
  });

  it('open no page for a missing network, and keep unsaved changes of an editor that is still open', () => {
    readNetworks();
    const answers: unknown[] = [];
    const open = (networkId: string) => {
      const route = {
        paramMap: convertToParamMap({ networkId }),
        url: [new UrlSegment('site', {}), new UrlSegment(networkId, {})],
      };
      const snapshot = Object.assign(route, { pathFromRoot: [route] }) as unknown as ActivatedRouteSnapshot;
      TestBed.runInInjectionContext(() => {
        TestBed.inject(WirelessNetworkSelectedGuard)
          .canActivate(snapshot)
          .subscribe(answer => answers.push(answer));
      });
      return TestBed.runInInjectionContext(() =>
        WIRELESS_NETWORK_EDITOR.getInjector(snapshot).get(WirelessNetworkService),
      );
    };
    open('staff').network.ssid = 'Team';
    open('gone');
    answerNetworks();
    expect([answers, open('staff').network.ssid]).toEqual([[true, 'home', true], 'Team']);
  });
});

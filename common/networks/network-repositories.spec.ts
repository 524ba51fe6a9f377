import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { ConnectivityService, ConnectivityStatusEnum } from '@common/backend/connectivity.service';
import { HealthCheckDatasource } from '@common/backend/health-check.datasource';
import { IS_BACKGROUND } from '@common/backend/http-constants';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { JoinNetworkRequest, PotentialSiteRequest } from '@common/onboarding/onboarding-requests';
import { PotentialDevice } from '@common/onboarding/potential-device';
import { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import { TrunkPort } from '@common/ports/trunk-port';
import { Observable, of } from 'rxjs';

import { AllowList } from './allow-list';
import { AllowListDatasource, AllowListResponse, ExtendWiredPortAllowListDatasource } from './allow-list.datasource';
import { ExtendNetworkDatasource, ExtendNetworkResponse } from './extend-network.datasource';
import { PotentialDomainNetworksDatasource } from './potential-domain-networks.datasource';
import { SharedServiceGroup } from './shared-service';
import { WiredNetworkEntity } from './wired-network-entity';
import { WiredNetworkDatasource } from './wired-network.datasource';
import { WirelessNetwork } from './wireless-network';
import { WirelessNetworkDatasource } from './wireless-network.datasource';

const SITE = '/api/sites/1';
const SERVICES = SharedServiceGroup.getGroupedSharedServiceList(
  ['AA', 'aa', 'BB', 'BB'].map((macAddress, port) => ({ macAddress, name: `${port}` })),
);
const { getParams } = ExtendWiredPortAllowListDatasource;
const use = TestBed.inject.bind(TestBed);

describe('network repositories', () => {
  let http: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: '1' });
  });
  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  it.each<[string, () => Observable<unknown>, string, object, unknown]>([
    [
      'PUT',
      () => use(WirelessNetworkDatasource).typedUpdate(new WirelessNetwork({ id: 'a/b', networkName: 'Staff' })),
      `${SITE}/networksSummary/a%2Fb`,
      { networkName: 'Staff' },
      WirelessNetwork,
    ],
    [
      'POST',
      () => use(WiredNetworkDatasource).typedCreate(new WiredNetworkEntity({ wiredNetworkName: 'Tills' })),
      `${SITE}/wiredNetworks`,
      { wiredNetworkName: 'Tills' },
      WiredNetworkEntity,
    ],
    [
      'POST',
      () => use(WiredNetworkDatasource).updateSharedServiceList('w', SERVICES),
      `${SITE}/wiredNetworks/w?action=updateSharedService`,
      { updateList: ['0', '1', '2', '3'].map(name => ({ name })) },
      Array,
    ],
    [
      'PUT',
      () => use(AllowListDatasource).update(new AllowList({ id: 'l', isAllowListEnabled: true })),
      `${SITE}/extendWirelessNetworkAllowList/l`,
      { id: 'l', isExtendAllowListEnabled: false, isAllowListEnabled: true },
      AllowList,
    ],
    [
      'POST',
      () => use(AllowListDatasource).addToAllowList('l', ['AA']),
      `${SITE}/extendWirelessNetworkAllowList/l?action=addToAllowList`,
      { macAddresses: ['AA'] },
      AllowListResponse,
    ],
    [
      'POST',
      () =>
        use(ExtendWiredPortAllowListDatasource).removeFromAllowList('l', ['AA'], {
          params: getParams(new EthernetPortStatus({ portNumber: 0 })),
        }),
      `${SITE}/extendWiredPortAllowList/l?action=removeFromAllowList&portNumber=0`,
      { macAddresses: ['AA'] },
      AllowListResponse,
    ],
    [
      'POST',
      () =>
        use(ExtendWiredPortAllowListDatasource).addToAllowList('l', [], {
          params: getParams(new TrunkPort({ trunkNumber: 3 })),
        }),
      `${SITE}/extendWiredPortAllowList/l?action=addToAllowList&trunkNumber=3`,
      { macAddresses: [] },
      AllowListResponse,
    ],
    [
      'POST',
      () => use(ExtendNetworkDatasource).joinNetwork(new JoinNetworkRequest({ macAddresses: ['AA'] })),
      `${SITE}/extendNetwork?action=joinNetwork`,
      { macAddresses: ['AA'], availableDeviceStackIds: [] },
      Object,
    ],
    [
      'POST',
      () =>
        use(PotentialDomainNetworksDatasource).getPotentialWiredNetworks({ mainSiteId: '1', connectedSiteIds: ['2'] }),
      '/api/potentialDomain/wiredNetworks',
      { mainSiteId: '1', connectedSiteIds: ['2'] },
      Object,
    ],
  ])('%s %s', (method, call, url, body, type) => {
    const received = vi.fn();
    call().subscribe(received);
    const request = http.expectOne(one => one.method === method && one.urlWithParams === url);
    expect(JSON.parse(JSON.stringify(request.request.body))).toMatchObject(body);
    request.flush({});
    expect(received.mock.lastCall?.[0]).toBeInstanceOf(type);
  });

  it.each([true, false])('checks after a lost response whether the changed service is shared: %s', isShared => {
    const outcome = vi.fn();
    const services = SharedServiceGroup.getGroupedSharedServiceList(
      ['AA', 'BB'].map(macAddress => ({ macAddress, isShared: true })),
    );
    use(WiredNetworkDatasource)
      .updateSharedServiceList('w', services, [services[0]])
      .subscribe({ next: () => outcome(true), error: () => outcome(false) });
    http.expectOne({ method: 'POST' }).flush(null, { status: 500, statusText: 'Server Error' });
    http.expectOne({ method: 'GET', url: `${SITE}/wiredNetworks` }).flush({
      elements: [{ id: 'w', sharedTarvixServices: [{ macAddress: 'AA', isShared }, { macAddress: 'BB' }] }],
    });
    expect(outcome.mock.calls).toEqual([[isShared]]);
  });

  it.each(['addToAllowList', 'removeFromAllowList'] as const)(
    'checks after a lost response whether the client is on the allow list: %s',
    action => {
      const outcome = vi.fn();
      for (const isOnList of [true, false]) {
        use(AllowListDatasource)
          [action]('l', ['AA'])
          .subscribe({ next: () => outcome(isOnList), error: () => undefined });
        http.expectOne({ method: 'POST' }).error(new ProgressEvent('error'));
        const check = http.expectOne({ method: 'GET', url: `${SITE}/extendWirelessNetworkAllowList/l` });
        expect(check.request.context.get(IS_BACKGROUND), 'a 403 must not redirect the user').toBe(true);
        check.flush({ id: 'l', allowedClients: isOnList ? [{ macAddress: 'AA' }] : [] });
      }
      expect(outcome.mock.calls).toEqual([[action === 'addToAllowList']]);
    },
  );

  it('keeps the search for devices running while there are subscribers, outdoors on request', () => {
    const found: number[] = [];
    const collect = (response: ExtendNetworkResponse) =>
      found.push(response.getExtendNetwork().availableDevices.length);
    const searching = use(ExtendNetworkDatasource)
      .getPeriodicallyNonNull({ isExtendNetworkOutdoor: true })
      .subscribe(collect);
    const answer = (reply: object) => http.expectOne({ method: 'GET', url: `${SITE}/extendNetwork` }).flush(reply);
    const expectWish = () => {
      const wish = http.expectOne({ method: 'PUT', url: `${SITE}/extendNetwork` });
      expect(wish.request.body).toEqual({
        kind: 'extendNetwork',
        extendNetworkEnabled: true,
        isExtendNetworkOutdoorMesh: true,
      });
      return wish;
    };
    vi.advanceTimersByTime(0);
    answer({ extendNetworkEnabled: false, isExtendNetworkOutdoorMesh: true });
    expectWish().flush({ availableDevices: [{}] });
    vi.advanceTimersByTime(10_000);
    answer({ extendNetworkEnabled: true });
    expectWish().flush(null, { status: 403, statusText: '' });
    vi.advanceTimersByTime(10_000);
    answer({ extendNetworkEnabled: true, isExtendNetworkOutdoorMesh: true, availableDevices: [{}, {}] });
    searching.unsubscribe();
    expect(found).toEqual([1, 0, 2]);
  });

  it('continues the search for devices after the connection was lost, without a message', () => {
    vi.spyOn(use(HealthCheckDatasource), 'getOnce').mockReturnValue(of(undefined));
    const messages = vi.spyOn(use(ConnectivityIssueService), 'connectivityIssueDetected');
    const connection = use(ConnectivityService).getConnectivityStatus();
    const searching = use(ExtendNetworkDatasource).getPeriodicallyNonNull().subscribe();
    vi.advanceTimersByTime(0);
    const response = http.expectOne({ method: 'GET' });
    connection.next(ConnectivityStatusEnum.OFFLINE);
    response.flush({ extendNetworkEnabled: false });
    connection.next(ConnectivityStatusEnum.ONLINE);
    http.expectOne({ method: 'PUT' }).flush({ extendNetworkEnabled: true });
    searching.unsubscribe();
    expect(messages).not.toHaveBeenCalled();
  });

  it('asks periodically what the detected devices would add, and continues after an error', () => {
    const received = vi.fn();
    const request = new PotentialSiteRequest({ detectedDevices: [new PotentialDevice({ serialNumber: 'S' })] });
    const searching = use(ExtendNetworkDatasource).detectPotentialDevicesPeriodically(request).subscribe(received);
    const expectSearch = () => http.expectOne(`${SITE}/extendNetwork?action=map`);
    vi.advanceTimersByTime(0);
    expectSearch().flush(null, { status: 403, statusText: '' });
    vi.advanceTimersByTime(10_000);
    const second = expectSearch();
    expect(second.request.body).toEqual({ detectedDeviceList: [expect.objectContaining({ serialNumber: 'S' })] });
    const stack = {
      availableDeviceStackId: 's',
      devices: [{ serialNumber: 'B' }, { serialNumber: 'A', deviceStackRole: 'conductor' }],
    };
    const ignoredDevices = [
      'deviceUnsupportedModel',
      'deviceNotFound',
      'deviceMustBeGateway',
      'deviceMultipleAdvancedGateways',
    ].map(ignoredReason => ({ serialNumber: 'X', ignoredReason }));
    second.flush({ potentialSites: [{ devices: [{}], deviceStacks: [stack] }], ignoredDevices });
    searching.unsubscribe();
    const [{ potentialSite, ignoredDevices: ignored }] = received.mock.lastCall!;
    expect([
      potentialSite.deviceNumberLimit,
      potentialSite.deviceStackList[0].serialNumber,
      potentialSite.deviceStackList[0].id,
    ]).toEqual([55, 'A', 's']);
    expect(
      ignored.map((device: { ignoredReason: { getStr(): string } }) => device.ignoredReason.getStr().split('.')[1]),
    ).toEqual(['DEVICE_UNSUPPORTED_MODEL', 'MULTIPLE_WIFI_ROUTER_DETECTED']);
  });

  it('loads the networks of two sites that could form a domain', () => {
    const received = vi.fn();
    use(PotentialDomainNetworksDatasource).getPotentialWiredNetworks({ domainId: 'd' }).subscribe(received);
    const request = http.expectOne('/api/potentialDomain/wiredNetworks');
    request.flush({
      mainSiteNetworks: [{ id: 'a', name: 'Office 10' }],
      connectedSiteNetworks: [{ id: 'b', name: 'office 2', overlapsDomainIpSubnets: true }],
    });
    const [{ connectedSiteNetworks, policiesCommonWithWiredNetworks }] = received.mock.lastCall!;
    expect(connectedSiteNetworks[0]).toMatchObject({ id: 'b', enabled: false, overlapsDomainIpSubnets: true });
    expect(policiesCommonWithWiredNetworks.wiredNetworks.map(String)).toEqual(['office 2', 'Office 10']);
  });
});

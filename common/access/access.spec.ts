import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ConfigService } from '@common/backend/config.service';
import { RETRY_COUNT } from '@common/backend/http-constants';
import { RestDatasource } from '@common/backend/rest.datasource';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { UserSiteRoleEnum } from '@common/core/user-site-role-enum';
import { DeviceFamilyEnum } from '@common/devices/device-family-enum';
import { DeviceReply } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { WiredNetworkTypeEnum } from '@common/networks/wired-network-type-enum';
import { ApiGlobalCapability, ApiSiteCapability, ApiSitePermission } from '@common/wire/access';
import { EMPTY, of } from 'rxjs';

import { CapabilitiesDatasource, SiteCapabilitiesResponse } from './capabilities.datasource';
import { CapabilitiesService } from './capabilities.service';
import { GlobalCapabilitiesService } from './global-capabilities.service';
import { NetworkTopologyEnum } from './network-topology-enum';
import { PermissionsService } from './permissions.service';

const site = (id: string, role = UserSiteRoleEnum.ADMINISTRATOR) => ({ id, getUserRoleOnSite: () => role });

describe('permissions and capabilities', () => {
  let http: HttpTestingController;
  let sites: SelectedSiteService;

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: SecurityService, useValue: { isLoggedInObservable: () => of(true) } },
      ],
    });
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of('https://cloud'));
    http = TestBed.inject(HttpTestingController);
    sites = TestBed.inject(SelectedSiteService);
  });

  afterEach(() => {
    http.verify();
    RestDatasource.appIsPaused.next(false);
    vi.useRealTimers();
  });

  describe('PermissionsService', () => {
    const expectRead = (id: string) => http.expectOne(`https://cloud/api/sites/${id}/permissions`);
    const start = () => {
      const service = TestBed.inject(PermissionsService);
      service.init();
      service.init();
      const seen: string[][] = [];
      service.getPermissionsObservable().subscribe(permissions => seen.push(Object.keys(permissions)));
      return { service, seen };
    };

    it('follows the selected site, and never shows the permissions of another one', () => {
      const { service, seen } = start();
      const canUpdate = computed(() => service.has(ApiSitePermission.NetworkUpdateAll));
      sites.setSelected(site('a'));
      expect(canUpdate()).toBe(false);
      expectRead('a').flush({ permissions: [{ permission: 'network_update_all' }, {}] });
      expect([service.mapper, canUpdate()]).toEqual([{ network_update_all: true }, true]);
      sites.setSelected(site('b'));
      expect(service.mapper).toEqual({});
      expectRead('b').flush({});
      sites.clearSelected();
      expect(seen).toEqual([['network_update_all'], []]);
    });

    it('loads the permissions again when the role on the same site changes', () => {
      start();
      sites.setSelected(site('a'));
      expectRead('a').flush({});
      sites.setSelected(site('a'));
      http.expectNone(() => true);
      sites.setSelected(site('a', UserSiteRoleEnum.VIEWER));
      expectRead('a').flush({});
    });

    it('retries after an error, but not while the application is paused', () => {
      const { seen } = start();
      sites.setSelected(site('a'));
      expectRead('a').flush(null, { status: 500, statusText: 'Broken' });
      RestDatasource.appIsPaused.next(true);
      vi.advanceTimersByTime(60_000);
      http.expectNone(() => true);
      RestDatasource.appIsPaused.next(false);
      expectRead('a').flush({ permissions: [{ permission: 'stats_read_all' }] });
      expect(seen).toEqual([['stats_read_all']]);
    });
  });

  it('loads the capabilities again after a refused request, which completes without a value', () => {
    const getOnce = vi.spyOn(TestBed.inject(CapabilitiesDatasource), 'getOnce').mockReturnValue(EMPTY);
    vi.spyOn(TestBed.inject(InventoryDatasource), 'getOncePolled').mockReturnValue(EMPTY);
    const service = TestBed.inject(CapabilitiesService);
    service.init();
    sites.setSelected(site('a'));
    getOnce.mockReturnValue(of(new SiteCapabilitiesResponse({ capabilities: [ApiSiteCapability.Policies] })));
    vi.advanceTimersByTime(10_000);
    expect(service.isPoliciesSupported).toBe(true);
  });

  it('loads the global capabilities again after an invalid response', () => {
    const service = TestBed.inject(GlobalCapabilitiesService);
    service.init();
    const answer = (capabilities: unknown) => http.expectOne('https://cloud/api/capabilities').flush({ capabilities });
    answer(7);
    vi.advanceTimersByTime(10_000);
    answer([ApiGlobalCapability.OnlineHelp]);
    expect(service.isOnlineHelpSupported).toBe(true);
  });

  describe('CapabilitiesService', () => {
    const answer = (reply: object, ...elements: DeviceReply[]) => {
      http.expectOne('https://cloud/api/sites/a/capabilities').flush(reply);
      http.expectOne('https://cloud/api/sites/a/inventory').flush({ elements });
    };
    const start = (reply: object, ...devices: DeviceReply[]) => {
      const service = TestBed.inject(CapabilitiesService);
      service.init();
      sites.setSelected(site('a'));
      answer(reply, ...devices);
      return service;
    };

    it.each([
      ['maxWirelessNetworkCount', { maxWirelessNetworkCount: 0 }, 8],
      ['maxWirelessNetworkCount', { maxWirelessNetworkCount: 16 }, 16],
      ['maxDhcpIpReservationsCount', { maxDhcpIpReservationCount: 64 }, 64],
      ['maxDevicesNumber', { maxDevicesNumber: 0 }, 55],
      ['maxDevicesNumber', {}, 1],
      ['maxNetworkCount', {}, 30],
      ['isManagementVlanTaggingSupported', { capabilities: ['razaz-management-vlan-tagging'] }, true],
      ['isManagementVlanTaggingSupported', { capabilities: ['velko-management-vlan-tagging'] }, true],
      ['isRstpSupported', {}, false],
      ['networkTopology', { shouldShowWiredNetworks: true }, NetworkTopologyEnum.WIRED],
      ['networkTopology', {}, NetworkTopologyEnum.WIRELESS_AND_WIRED],
      [
        'isNasIpAddressAssignmentSupported',
        { shouldShowWirelessNetworks: true, capabilities: ['gateway-configuration'] },
        false,
      ],
      ['isSitePartiallyCompatible', { siteCompatibilitySeverity: 'PartiallyCompatible' }, true],
    ] as const)('reads %s from %j', (name, reply, expected) => {
      expect(start(reply)[name]).toBe(expected);
    });

    it('keeps the capabilities while it refreshes them every ten seconds', () => {
      const service = start({ capabilities: [ApiSiteCapability.Policies] });
      let reads = 0;
      service.isCapabilitiesInitializedObservable().subscribe(() => reads++);
      vi.advanceTimersByTime(10_000);
      expect(service.isPoliciesSupported).toBe(true);
      answer({});
      expect([service.isPoliciesSupported, reads]).toEqual([false, 2]);
    });

    it('retries a refresh less often than the first requests, which a page may wait for', () => {
      const service = TestBed.inject(CapabilitiesService);
      service.init();
      sites.setSelected(site('a'));
      const getRetries = () =>
        ['capabilities', 'inventory'].map(resource => {
          const request = http.expectOne(`https://cloud/api/sites/a/${resource}`);
          request.flush({});
          return request.request.context.get(RETRY_COUNT);
        });
      expect(getRetries()).toEqual([10, 10]);
      service.forceRefresh();
      expect(getRetries()).toEqual([0, 0]);
    });

    it.each([
      ['keeps the capabilities of a site if a later read gets no response', 'a', 0, true],
      ['keeps them if the server refuses a later read', 'a', 400, true],
      ['never takes them for those of another site', 'b', 0, false],
    ])('%s', (_, id, status, isSupported) => {
      const service = start({ capabilities: [ApiSiteCapability.Policies] });
      if (id === 'a') service.forceRefresh();
      else sites.setSelected(site(id));
      const failure = status ? { status, statusText: 'Refused' } : undefined;
      for (let i = 0; i < 6; i++)
        http.expectOne(`https://cloud/api/sites/${id}/capabilities`).error(new ProgressEvent('lost'), failure);
      expect([service.isPoliciesSupported, service.isKnown(), service.hasFailed()]).toEqual([
        isSupported,
        isSupported,
        true,
      ]);
      service.forceRefresh();
      expect(service.hasFailed()).toBe(false);
      http.match(() => true);
    });

    it('updates computed values when the capabilities arrive, and again with the devices', () => {
      const service = TestBed.inject(CapabilitiesService);
      const seen = computed(() => [
        service.isKnown(),
        service.isVoiceNetworkSupported,
        service.maxDevicesNumber,
        service.hasPartialDeviceSupport('voice-network'),
      ]);
      service.init();
      sites.setSelected(site('a'));
      expect(seen()).toEqual([false, false, 55, false]);
      http
        .expectOne('https://cloud/api/sites/a/capabilities')
        .flush({ capabilities: ['voice-network'], maxDevicesNumber: 9 });
      expect(seen()).toEqual([true, true, 9, false]);
      http
        .expectOne('https://cloud/api/sites/a/inventory')
        .flush({ elements: [{ id: '1', model: 'TM8', capabilities: { switching: true } }] });
      expect(seen()).toEqual([true, true, 9, true]);
      service.forceRefresh();
      expect(seen()).toEqual([true, true, 9, true]);
      http.match(() => true);
      sites.clearSelected();
      expect([service.isKnown(), service.isVoiceNetworkSupported]).toEqual([false, false]);
    });

    it('does not cancel a slow request', () => {
      const service = TestBed.inject(CapabilitiesService);
      service.init();
      sites.setSelected(site('a'));
      vi.advanceTimersByTime(15_000);
      answer({ capabilities: [ApiSiteCapability.Policies] });
      expect(service.isPoliciesSupported).toBe(true);
    });

    it('does not cancel a slow request for the list of devices either', () => {
      const service = TestBed.inject(CapabilitiesService);
      service.init();
      sites.setSelected(site('a'));
      http.expectOne('https://cloud/api/sites/a/capabilities').flush({ maxDevicesNumber: 1 });
      vi.advanceTimersByTime(15_000);
      http.expectOne('https://cloud/api/sites/a/inventory').flush({ elements: [{ id: '1' }] });
      expect(service.isMaximumDeviceSupportedReached).toBe(true);
    });

    it('uses the devices that another subscriber polls', () => {
      const service = start({ maxDevicesNumber: 1 });
      const polling = TestBed.inject(InventoryDatasource).getPeriodically().subscribe();
      vi.advanceTimersByTime(0);
      const inventory = () => http.expectOne('https://cloud/api/sites/a/inventory');
      const capabilities = () =>
        http.expectOne('https://cloud/api/sites/a/capabilities').flush({ maxDevicesNumber: 1 });
      inventory().flush({ elements: [{ id: '1' }] });
      service.forceRefresh();
      capabilities();
      http.expectNone('https://cloud/api/sites/a/inventory');
      expect(service.isMaximumDeviceSupportedReached).toBe(true);
      TestBed.inject(InventoryDatasource).forceRefresh(false);
      inventory().flush({ elements: [] });
      expect(service.isMaximumDeviceSupportedReached).toBe(false);

      polling.unsubscribe();
      service.forceRefresh();
      capabilities();
      inventory().flush({ elements: [{ id: '1' }] });
      expect(service.isMaximumDeviceSupportedReached).toBe(true);
    });

    it('finds the device families without a feature, and ignores devices that are being removed', () => {
      const old = { model: 'TM8', capabilities: { switching: true } };
      const devices: DeviceReply[] = [
        { ...old, id: '1' },
        { id: '2', model: 'BR8', capabilities: { switching: true }, operationalState: 'deleting' },
        { id: '3', model: 'newer than this', capabilities: { switching: true } },
        { id: '4', model: 'VA64', deviceRole: 'gateway', capabilities: { radiusNasIdentifier: true } },
      ];
      const service = start({ capabilities: ['gateway-configuration'], maxDevicesNumber: 3 }, ...devices);
      expect([service.isMaximumDeviceSupportedReached, service.configuredGatewayDeviceId]).toEqual([true, '4']);
      expect([...service.getUnsupportedDeviceFamilies('voice-network')]).toEqual([DeviceFamilyEnum.SWITCHES_TAMSEL]);
      expect([...service.getUnsupportedDeviceFamilies('radius-nas-identifier')]).toEqual([
        DeviceFamilyEnum.SWITCHES_TAMSEL,
      ]);
      expect([
        service.hasPartialDeviceSupport('radius-nas-ip-address'),
        service.hasPartialDeviceSupport('policies'),
      ]).toEqual([true, false]);
      sites.clearSelected();
      expect([service.configuredGatewayDeviceId, service.hasPartialDeviceSupport('voice-network')]).toEqual([
        '',
        false,
      ]);
    });

    it('returns the available types of wired networks, and the limit for restricted ones', () => {
      const service = start({
        capabilities: ['voice-network', 'wired-network-acl'],
        maxRestrictedWiredNetworkCount: 1,
      });
      expect(service.getWiredNetworkAvailableTypes()).toEqual([
        WiredNetworkTypeEnum.EMPLOYEE,
        WiredNetworkTypeEnum.VOICE,
      ]);
      const restricted = { isRestrictedAccess: true };
      expect([
        service.canRestrictWiredNetwork({}, [restricted]),
        service.canRestrictWiredNetwork(restricted, [restricted]),
      ]).toEqual([false, true]);
    });

    it('excludes the edited network from the limits', () => {
      const service = start({ maxWirelessBssCount: 3 });
      const [a, b] = ['a', 'b'].map(id => ({ id, isAvailableOn6GHzRadioBand: true, bssCount: 1 }));
      expect([service.canWirelessNetworkHave6GHz(a, [a, b]), service.canWirelessNetworkHave6GHz({}, [a, b])]).toEqual([
        true,
        false,
      ]);
      const container = { getWireless: () => [a, b], getWirelessBssCount: () => 2 };
      expect([service.canEnableOwe(container, a), service.canEnableOwe(container, {})]).toEqual([true, false]);
    });
  });
});

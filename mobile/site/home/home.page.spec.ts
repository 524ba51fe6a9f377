import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { GlobalCacheService } from '@common/backend/global-cache.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { DashboardBody } from '@common/sites/dashboard-overview';
import { Site } from '@common/sites/site';
import { SiteList } from '@common/sites/site-list';
import { ApiSiteCapability } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { PhoneApp } from '@mobile/native/phone-app';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { PlatformService } from '@mobile/shell/platform.service';
import { SimulatedScreen } from '@mobile/shell/screen-visibility.testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { Subscription } from 'rxjs';

import { HomePage } from './home.page';

const WAN = { wansOverview: { wansOverview: [{ id: '1' }, { id: '2', status: 'down' }] } };

describe('HomePage', () => {
  const navController = { navigateRoot: vi.fn(), navigateForward: vi.fn() };
  const phoneApp = { exit: vi.fn() };
  const spinner = { isPresent: false, present: vi.fn(), dismiss: vi.fn(() => Promise.resolve(true)) };
  const screen = new SimulatedScreen();
  const backButton = { handler: undefined as (() => void) | undefined };
  const capabilities = {
    isAdvancedGatewayConfigurationSupported: false,
    isKnown: signal(true),
    hasFailed: signal(false),
  };
  let http: HttpTestingController;
  let page: HomePage;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.clearAllMocks();
    const subscribeWithPriority = (_: number, handler: () => void) => {
      backButton.handler = handler;
      return new Subscription(() => (backButton.handler = undefined));
    };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideTranslateService(),
        screen.provider,
        { provide: NavController, useValue: navController },
        { provide: CapabilitiesService, useValue: capabilities },
        { provide: LoadingSpinnerService, useValue: spinner },
        { provide: PhoneApp, useValue: phoneApp },
        { provide: PlatformService, useValue: { getPlatform: () => ({ backButton: { subscribeWithPriority } }) } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected(new Site({ id: '1' }));
    page = TestBed.runInInjectionContext(() => new HomePage());
  });

  afterEach(() => {
    screen.hide();
    vi.useRealTimers();
  });

  const open = (hasGateway = false) => {
    capabilities.isAdvancedGatewayConfigurationSupported = hasGateway;
    page.ngOnInit();
    vi.advanceTimersByTime(0);
  };
  const reply = (dashboard: DashboardBody, securityThreatManagementMode = 'prevention') => {
    http.expectOne('/api/sites/1/dashboard').flush(dashboard);
    http
      .match('/api/sites/1/securityThreatConfiguration')
      .forEach(request => request.flush({ securityThreatManagementMode }));
  };
  const tiles = () => page.tilesPerSlide().flat();
  const figures = (id: string) =>
    tiles()
      .find(tile => tile.id === id)
      ?.contents.map(({ count, totalCount }) => [count, totalCount]);

  it.each([
    ['without a gateway', false, WAN, [['networks', 'clients', 'applications', 'inventory'], ['policies']]],
    [
      'with a gateway that reports no WAN',
      true,
      {},
      [['networks', 'clients', 'applications', 'inventory'], ['policies']],
    ],
    [
      'with a WAN',
      true,
      WAN,
      [
        ['networks', 'wan', 'clients', 'inventory'],
        ['threats', 'applications', 'policies'],
      ],
    ],
  ])('shows the tiles of a site %s', (_, hasGateway, dashboard, ids) => {
    open(hasGateway);
    reply(dashboard);
    expect(page.tilesPerSlide().map(slide => slide.map(({ id }) => id))).toEqual(ids);
  });

  it('takes the tiles from the record of the site until the capabilities have loaded', () => {
    const firstTiles = () => page.tilesPerSlide()[0].map(({ id }) => id);
    capabilities.isKnown.set(false);
    TestBed.inject(SelectedSiteService).setSelected(
      new Site({ id: '1', capabilities: { capabilities: [ApiSiteCapability.AdvancedGateway] } }),
    );
    open();
    reply(WAN);
    expect(firstTiles()).toEqual(['networks', 'wan', 'clients', 'inventory']);
    capabilities.isKnown.set(true);
    expect(firstTiles()).toEqual(['networks', 'clients', 'applications', 'inventory']);
  });

  it('counts the entities, and leaves out wired or wireless if the site has none', () => {
    open();
    reply({
      networksOverview: { wirelessNetworks: 3, inactiveWirelessNetworks: 1, poorCount: 1, noneCount: 2 },
      clientsOverview: { wiredClient: { total: 0 }, wirelessClient: { total: 0 } },
      devicesOverview: { accessPoints: { online: 2, offline: 1 }, stacks: { online: 1 }, switches: { offline: 1 } },
      applicationsOverview: { applicationsDataPending: true },
    });
    expect(['networks', 'clients', 'inventory', 'applications'].map(figures)).toEqual([
      [[2, 3]],
      [[0, undefined]],
      [[3, 5]],
      [],
    ]);
    expect(tiles()[0].statusBreakdown?.map(({ count, severityValue }) => [count, severityValue])).toEqual([
      [1, 0],
      [2, 3],
    ]);
  });

  it('reports that threat detection is disabled', () => {
    open(true);
    reply(WAN, 'disabled');
    expect(tiles().find(({ id }) => id === 'threats')).toMatchObject({
      label: '',
      contents: [{ count: '', label: 'security.threats.text-threat-management-disabled' }],
    });
  });

  it('changes the language at once', () => {
    open(true);
    reply(WAN);
    const translateService = TestBed.inject(TranslateService);
    translateService.setTranslation('fr', { home: { lan: { label: 'Réseau local' } } });
    translateService.use('fr');
    expect(tiles()[0].label).toBe('Réseau local');
  });

  it('stops polling while another screen is open, and never shows data of another site', () => {
    open();
    reply({});
    screen.hide();
    vi.advanceTimersByTime(20_000);
    http.expectNone('/api/sites/1/dashboard');
    expect(backButton.handler).toBeUndefined();

    screen.show();
    vi.advanceTimersByTime(0);
    reply({});
    TestBed.inject(SelectedSiteService).setSelected(new Site({ id: '2' }));
    vi.advanceTimersByTime(20_000);
    expect(http.match('/api/sites/2/dashboard').every(({ cancelled }) => cancelled)).toBe(true);
  });

  it.each([
    [1, phoneApp.exit],
    [2, navController.navigateRoot],
  ])('closes the application or returns to the list of sites with the back button: %i sites', (sites, expected) => {
    open();
    TestBed.inject(GlobalCacheService).set(SiteList.NUMBER_OF_SITES, sites);
    backButton.handler?.();
    expect([phoneApp.exit, navController.navigateRoot].map(way => way.mock.calls.length)).toEqual(
      [phoneApp.exit, navController.navigateRoot].map(way => Number(way === expected)),
    );
  });
});

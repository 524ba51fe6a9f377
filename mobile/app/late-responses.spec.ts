import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ApiSiteCapability, ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { PowerSchedulePortAssignmentPage } from '@mobile/devices/power-schedule/power-schedule-port-assignment.page';
import { WiredNetworkAccessControlPage } from '@mobile/networks/network-wired-overview/wired-network-access-control.page';
import { WiredNetworkSecurityPage } from '@mobile/networks/network-wired-overview/wired-network-security.page';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SimulatedScreen } from '@mobile/shell/screen-visibility.testing';
import { ClientListService } from '@mobile/site/client-list.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { NetworkService } from '@mobile/site/network.service';
import { PowerScheduleService } from '@mobile/site/power-schedule.service';
import { SelectedTabBarPage } from '@mobile/site/tabs/selected-tab-bar.page';
import { WiredNetworkService } from '@mobile/site/wired-network.service';
import { WanListPage } from '@mobile/wan/wan-list/wan-list.page';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';

const { AdvancedGateway, NetworkSecurityProtections, RadioManagement, WiredNetworkAcl } = ApiSiteCapability;
const REPLIES = {
  capabilities: {
    capabilities: [AdvancedGateway, NetworkSecurityProtections, RadioManagement, WiredNetworkAcl],
  },
  permissions: { permissions: [{ permission: ApiSitePermission.NetworkCreateAll }] },
  // an old switch without access control and security protections
  inventory: { elements: [{ id: 'old', model: 'TM8', capabilities: { switching: true }, isPoeSupported: true }] },
  deviceStacks: { elements: [] },
};

describe('a page that opens before the responses it depends on', () => {
  let http: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideTranslateService(),
        new SimulatedScreen().provider,
        ClientListService,
        InventoryService,
        NetworkService,
        { provide: ActivatedRoute, useValue: { snapshot: {} } },
        { provide: NavController, useValue: {} },
        { provide: PopoverController, useValue: {} },
        { provide: PowerScheduleService, useValue: {} },
        { provide: SecurityService, useValue: { isLoggedInObservable: () => of(true) } },
        { provide: WiredNetworkService, useValue: { network: {}, getSubPageHeader: () => ({}) } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: 'a' });
    TestBed.inject(CapabilitiesService).init();
    TestBed.inject(PermissionsService).init();
  });
  afterEach(() => vi.useRealTimers());

  /** Responds to the pending requests for these resources, in this order. */
  const answer = (...names: string[]) => {
    for (const name of names) {
      vi.advanceTimersByTime(0);
      for (const request of http.match(({ url }) => url.endsWith(`/sites/a/${name}`)))
        request.flush(REPLIES[name as keyof typeof REPLIES]);
    }
  };

  it.each<[string, () => () => unknown, unknown, unknown]>([
    [
      'the devices without security protections',
      () => {
        const page = new WiredNetworkSecurityPage();
        return () => page['featurePartiallySupportedText']() !== '';
      },
      false,
      true,
    ],
    [
      'the devices without access control',
      () => {
        const page = new WiredNetworkAccessControlPage();
        return () => page.featurePartiallySupportedText !== '';
      },
      false,
      true,
    ],
    [
      'the tab of the links to the internet, and the button that adds one',
      () => {
        const page = new WanListPage();
        return () => [page['topNavigationTabs']().length, page['canAddNetwork']];
      },
      [0, false],
      [2, true],
    ],
    [
      'the areas of the site',
      () => {
        const page = new SelectedTabBarPage();
        return () => page['tabs']().length;
      },
      5,
      6,
    ],
    [
      'the menu of the devices',
      () => {
        const service = TestBed.inject(InventoryService);
        return () => service.getDeviceListMoreOptionItems().length;
      },
      0,
      1,
    ],
    [
      'the switches that can follow the power schedule',
      () => {
        const page = new PowerSchedulePortAssignmentPage();
        return () => page['switches'].length;
      },
      0,
      1,
    ],
  ])('shows %s as soon as the responses have arrived', (_, open, early, late) => {
    for (const order of [Object.keys(REPLIES), Object.keys(REPLIES).reverse()]) {
      const read = TestBed.runInInjectionContext(open);
      expect(read()).toEqual(early);
      answer(...order);
      expect(read()).toEqual(late);
      TestBed.inject(SelectedSiteService).clearSelected();
      TestBed.inject(SelectedSiteService).setSelected({ id: 'a' });
    }
  });
});

import { TestBed } from '@angular/core/testing';
import { NavigationStart, Router } from '@angular/router';
import { SelectedDomainService, SelectedSiteService } from '@common/backend/selected-entities';
import { EventAttributeKeyEnum } from '@common/health/event-attribute-key-enum';
import { EventCategoryEnum } from '@common/health/event-category-enum';
import { HealthEntityKindEnum } from '@common/health/health-entity-kind-enum';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';

import { InventoryService } from './inventory.service';
import { NavigationEntityKind, NavigationService } from './navigation.service';
import { NetworkService } from './network.service';
import { SiteNavigationService } from './site-navigation.service';

describe('NavigationService', () => {
  const navigateRoot = vi.fn();
  let service: NavigationService;
  let opened: string;

  beforeEach(() => {
    navigateRoot.mockReset();
    opened = '';
    TestBed.configureTestingModule({ providers: [{ provide: NavController, useValue: { navigateRoot } }] });
    TestBed.inject(SelectedSiteService).setSelected({ id: 's 1' });
    service = TestBed.inject(NavigationService);
    vi.spyOn(service, 'fromSiteNavigateTo').mockImplementation((...segments) => void (opened = segments.join('/')));
    vi.spyOn(service, 'navigateToInventoryDetails').mockImplementation(id => void (opened = `inventory of ${id}`));
    vi.spyOn(service, 'navigateToNetworkOverview').mockImplementation(id => void (opened = `network ${id}`));
  });

  const attribute = (key: EventAttributeKeyEnum) => ({ getKey: () => key, getId: () => '7' });

  it.each([
    [() => service.navigateToEntity(NavigationEntityKind.CLIENT, '7'), 'clients/client-overview/7'],
    [() => service.navigateToEntity(NavigationEntityKind.STACK, '7'), 'inventory of 7'],
    [() => service.navigateToEntity(NavigationEntityKind.ALERTS, ''), 'alerts-list'],
    [() => service.navigateToEventEntity(EventCategoryEnum.WAN, '7'), 'network/wan/7'],
    [() => service.navigateToEventEntity(EventCategoryEnum.SITE, '7'), 'home'],
    [() => service.navigateToEventEntity(EventCategoryEnum.UNKNOWN, '7'), ''],
    [
      () => service.navigateToEventEntity(EventCategoryEnum.SCHEDULE, '7'),
      'policies/schedules/schedule-details/7/schedule-identification',
    ],
    [() => service.navigateToConditionEntity(HealthEntityKindEnum.LAN, '7'), 'network 7'],
    [() => service.navigateToConditionEntity(HealthEntityKindEnum.ALERT, '7'), ''],
    [() => service.navigateToEventAttributeEntity(attribute(EventAttributeKeyEnum.TRUNK)), 'inventory of 7'],
    [() => service.navigateToEventAttributeEntity(attribute(EventAttributeKeyEnum.REASON)), ''],
  ])('opens the screen of what is named (%#)', (navigate, expected) => {
    navigate();
    expect(opened).toBe(expected);
  });

  it('replaces the navigation stack when it opens another site or domain', () => {
    service.navigateToEntity(NavigationEntityKind.SITE, 's/2');
    service.navigateToEventAttributeEntity(attribute(EventAttributeKeyEnum.DOMAIN));
    expect(navigateRoot.mock.calls).toEqual([[['/', 'site', 's/2']], [['/', 'domain-list', '7']]]);
  });

  it('builds URLs below the site, or below the domain if no site is selected', () => {
    const routes = [service.getBaseRoute()];
    TestBed.inject(SelectedDomainService).setSelected({ id: 'd' });
    TestBed.inject(SelectedSiteService).clearSelected();
    routes.push(service.getBaseRoute());
    TestBed.inject(SelectedDomainService).clearSelected();
    expect([...routes, service.getBaseRoute()]).toEqual(['site/s%201/', 'domain-list/d/', '']);
  });
});

describe('SiteNavigationService', () => {
  it.each([
    ['a stack', 's', false, [['inventory', 'device-stack-details', 's']]],
    ['a device', 'd', false, [['inventory', 'device-details', 'd']]],
    ['nothing if the user has navigated elsewhere meanwhile', 'd', true, []],
  ])('opens %s after the devices have loaded', (_, id, hasLeft, expected) => {
    const reading = new Subject<{ findStack(id: string): unknown }>();
    const events = new Subject<unknown>();
    TestBed.configureTestingModule({
      providers: [
        SiteNavigationService,
        { provide: InventoryService, useValue: { combinedInventoryDatasource: { getOnceRecent: () => reading } } },
        { provide: NetworkService, useValue: {} },
        { provide: NavController, useValue: {} },
        { provide: Router, useValue: { events } },
      ],
    });
    const service = TestBed.inject(SiteNavigationService);
    const open = vi.spyOn(service, 'fromSiteNavigateTo').mockReturnValue();
    service.navigateToInventoryDetails(id);
    if (hasLeft) events.next(new NavigationStart(1, '/'));
    reading.next({ findStack: stackId => stackId === 's' || undefined });
    expect(open.mock.calls).toEqual(expected);
  });
});

import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { SiteRecord } from '@common/sites/site';
import { ApiSiteCapability, ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { MultiSiteMenuEnum } from '@mobile/blocks/multi-site/multi-site-header.component';
import { SiteListSortItemEnum } from '@mobile/blocks/multi-site/site-list-sort-item-enum';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SimulatedScreen } from '@mobile/shell/screen-visibility.testing';
import { provideTranslateService } from '@ngx-translate/core';

import { SiteListPage } from './site-list.page';

const SITES: SiteRecord[] = [
  { id: '1', name: 'Site 10', currentHealthScore: { score: 20, scoreSeverity: 'poor' } },
  { id: '2', name: 'site 2', currentHealthScore: { scoreSeverity: 'none' } },
  { id: '3', name: 'B', currentHealthScore: { score: 90, scoreSeverity: 'good' } },
  { id: '4', name: 'A', currentHealthScore: { score: 90, scoreSeverity: 'good' } },
];

describe('SiteListPage', () => {
  const navigateForward = vi.fn();
  const createPopover = vi.fn();
  const screen = new SimulatedScreen();
  let http: HttpTestingController;
  let page: SiteListPage;

  beforeEach(() => {
    vi.useFakeTimers();
    navigateForward.mockReset().mockResolvedValue(true);
    createPopover.mockReset().mockResolvedValue({ present: vi.fn() });
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideTranslateService(),
        screen.provider,
        { provide: NavController, useValue: { navigateForward } },
        { provide: PopoverController, useValue: { create: createPopover } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    page = TestBed.runInInjectionContext(() => new SiteListPage());
    page.ngOnInit();
    vi.advanceTimersByTime(0);
  });

  afterEach(() => {
    screen.hide();
    vi.useRealTimers();
  });

  const replySites = (...elements: SiteRecord[]) => http.expectOne('/api/sites').flush({ elements });

  it.each([
    [SiteListSortItemEnum.POOR_HEALTH_SCORE, ['1', '4', '3', '2']],
    [SiteListSortItemEnum.GOOD_HEALTH_SCORE, ['2', '4', '3', '1']],
    [SiteListSortItemEnum.ASCENDING_NAME, ['4', '3', '2', '1']],
    [SiteListSortItemEnum.DESCENDING_NAME, ['1', '2', '3', '4']],
  ])('sorts by %s, also after each poll', (order, ids) => {
    const shownIds = () => page.multiSiteItems.map(({ id }) => id);
    replySites(...SITES);
    page.onFilterChanged(String(order.getId()));
    expect(shownIds()).toEqual(ids);
    vi.advanceTimersByTime(10_000);
    replySites(...SITES);
    expect(shownIds()).toEqual(ids);
  });

  it('opens the only site, and tries again after the next poll if that failed', async () => {
    navigateForward.mockResolvedValue(false);
    replySites(SITES[0]);
    page.connectToSite('1');
    expect(navigateForward).toHaveBeenCalledExactlyOnceWith('/site/1', { replaceUrl: true });
    await vi.advanceTimersByTimeAsync(10_000);
    replySites(SITES[0]);
    expect(navigateForward).toHaveBeenCalledTimes(2);
  });

  it.each([
    ['opens the wizard', 2, 2, undefined],
    ['reports that the maximum number of domains is reached', 2, 1, 'global-common.maximum-reached'],
    ['reports that there are too few free sites', 1, 2, 'domains.create.popup-no-available-sites.title'],
  ])('creating a domain %s', async (_, freeSites, maxElements, popupTitle) => {
    const free = {
      capabilities: { capabilities: [ApiSiteCapability.Domain] },
      userPermissions: [ApiSitePermission.YorbCustomersDomainsExecuteAddSite],
    };
    replySites(...SITES.map((site, index) => (index < freeSites ? { ...site, ...free } : site)));
    page.onMenuSelected({ id: MultiSiteMenuEnum.CreateDomain, label: '' });
    http.expectOne('/api/domains').flush({ maxElements, elements: [{ id: 'd' }] });
    expect(createPopover.mock.calls[0]?.[0].componentProps.popoverContent.title).toBe(popupTitle);
    expect(navigateForward).toHaveBeenCalledTimes(popupTitle ? 0 : 1);
  });
});

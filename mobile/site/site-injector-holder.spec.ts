import { HttpResponse, provideHttpClient, withInterceptors } from '@angular/common/http';
import { Component, inject, OnDestroy } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import {
  ActivatedRouteSnapshot,
  mapToCanActivate,
  provideRouter,
  Router,
  RouteReuseStrategy,
  RouterOutlet,
} from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { RestDatasource } from '@common/backend/rest.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER, Observable, of, ReplaySubject } from 'rxjs';

import { ConditionDetailsService } from './condition-details.service';
import { SiteSelectedGuard } from './guards/site-selected.guard';
import { SiteInjectorHolder } from './site-injector-holder';

/** Simulates the screen of the site, which is destroyed a little after the navigation. */
@Component({ imports: [RouterOutlet], template: '<router-outlet />' })
class Screen implements OnDestroy {
  private readonly site = inject(SiteInjectorHolder).show();
  readonly service = this.site.injector.get(ConditionDetailsService);

  ngOnDestroy() {
    setTimeout(() => this.site.leave());
  }
}

@Component({ template: '' })
class Page {}

describe('Entering a site', () => {
  const navController = { navigateRoot: vi.fn(), navigateForward: vi.fn() };
  let capabilities: {
    init: () => void;
    isSiteIncompatible: boolean;
    isKnown: () => boolean;
    isCapabilitiesInitializedObservable: () => Observable<true>;
  };
  let selected: SelectedSiteService;
  let harness: RouterTestingHarness;
  let ids: string[];
  let inArea: { service: ConditionDetailsService; answer: boolean | Observable<boolean> };

  // end the delay of low-priority polling, so that it doesn't affect the following tests
  afterEach(() => RestDatasource.delayLowPriorityPolling(-Infinity));

  beforeEach(async () => {
    vi.resetAllMocks();
    capabilities = {
      init: vi.fn(),
      isSiteIncompatible: false,
      isKnown: () => false,
      isCapabilitiesInitializedObservable: () => of(true),
    };
    const area = (_: ActivatedRouteSnapshot) => {
      const holder = inject(SiteInjectorHolder);
      inArea.service = holder.injector.get(ConditionDetailsService);
      return inArea.answer === false ? holder.denyNavigation() : inArea.answer;
    };
    ids = ['a', 'b'];
    inArea = { service: undefined!, answer: true };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(
          withInterceptors([
            ({ url }) =>
              url === '/api/sites'
                ? of(new HttpResponse({ body: { elements: ids.map(id => ({ id, name: id })) } }))
                : NEVER,
          ]),
        ),
        provideTranslateService(),
        provideRouter([
          { path: 'site-list', component: Page },
          {
            path: 'site/:id',
            component: Screen,
            canActivate: mapToCanActivate([SiteSelectedGuard]),
            children: [
              { path: 'home', component: Page },
              { path: 'area', component: Page, canActivate: [area] },
            ],
          },
        ]),
        { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
        { provide: NavController, useValue: navController },
        { provide: CapabilitiesService, useValue: capabilities },
        { provide: LoadingSpinnerService, useValue: { present: vi.fn(), dismiss: () => Promise.resolve(true) } },
      ],
    });
    selected = TestBed.inject(SelectedSiteService);
    harness = await RouterTestingHarness.create('/site-list');
  });

  /** Navigates to the URL. Returns the URL that is open afterwards, for example after a redirect. */
  async function open(url: string) {
    await harness.navigateByUrl(url).catch(() => undefined);
    await settle();
    return TestBed.inject(Router).url;
  }
  const settle = () => new Promise(resolve => setTimeout(resolve, 10));
  const screen = () => harness.routeDebugElement?.componentInstance as Screen;

  it('gives guards and screen of a site the same services, and each site its own', async () => {
    expect(await open('/site/a/area')).toBe('/site/a/area');
    const first = inArea.service;
    expect([first === screen().service, selected.getSelectedId()]).toEqual([true, 'a']);
    await open('/site/b/area');
    expect([inArea.service === screen().service, inArea.service === first, selected.getSelectedId()]).toEqual([
      true,
      false,
      'b',
    ]);
    await open('/site-list');
    expect(selected.getSelectedId()).toBeUndefined();
  });

  it('opens the home page if a guard denies a link from outside, and stays on the current page if the user is in the site', async () => {
    inArea.answer = false;
    expect(await open('/site/a/area')).toBe('/site/a/home');
    expect([await open('/site/a/area'), selected.getSelectedId()]).toEqual(['/site/a/home', 'a']);
  });

  it.each([
    ['the capabilities', () => (capabilities.isCapabilitiesInitializedObservable = () => NEVER)],
    ['the data of an area', () => (inArea.answer = NEVER)],
  ])('selects the former site again if the navigation to another one is cancelled while %s load', async (_, delay) => {
    await open('/site/a/home');
    delay();
    void harness.navigateByUrl('/site/b/area').catch(() => undefined);
    await vi.waitFor(() => expect(selected.getSelectedId()).toBe('b'));
    await open('/site/a/home?again');
    expect([
      selected.getSelectedId(),
      screen().service === TestBed.inject(SiteInjectorHolder).injector.get(ConditionDetailsService),
    ]).toEqual(['a', true]);
  });

  it('keeps the open site selected after a link to an unknown site, until the site list opens', async () => {
    await open('/site/a/home');
    await open('/site/x/home');
    expect([navController.navigateRoot.mock.calls, selected.getSelectedId()]).toEqual([[['/site-list']], 'a']);
  });

  it.each([
    ["isn't one of the user's sites", 'x', 'home', ['a'], false, ['/site-list'], []],
    ['is incompatible', 'a', 'home', ['a', 'b'], true, ['/site-list'], ['/incompatible-software']],
    ['is incompatible and opened by a link to an area', 'a', 'area', ['a', 'b'], true, [], ['/incompatible-software']],
    ['is incompatible and the only one', 'a', 'home', ['a'], true, ['/incompatible-software'], []],
  ])('redirects the user if the site %s', async (_, id, screen, all, isSiteIncompatible, anew, further) => {
    ids = all;
    capabilities.isSiteIncompatible = isSiteIncompatible;
    await open(`/site/${id}/${screen}`);
    const calls = [navController.navigateRoot, navController.navigateForward].map(({ mock }) =>
      mock.calls.map(([address]: string[]) => address),
    );
    expect([...calls, selected.getSelectedId()]).toEqual([anew, further, undefined]);
  });

  it('opens the home page at once, and the areas after the capabilities have loaded', async () => {
    const known = new ReplaySubject<true>();
    capabilities.isCapabilitiesInitializedObservable = () => known;
    const opening = open('/site/a/area');
    await settle();
    expect(TestBed.inject(Router).url).toBe('/site-list');
    known.next(true);
    expect(await opening).toBe('/site/a/area');
    capabilities.isCapabilitiesInitializedObservable = () => NEVER;
    expect(await open('/site/b/home')).toBe('/site/b/home');
  });

  it("doesn't wait for a refresh of the capabilities when the user returns to the site", async () => {
    capabilities.isKnown = () => true;
    capabilities.isCapabilitiesInitializedObservable = () => NEVER;
    expect(await open('/site/a/area')).toBe('/site/a/area');
  });
});

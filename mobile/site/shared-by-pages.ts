import {
  ApplicationRef,
  createEnvironmentInjector,
  DestroyRef,
  EnvironmentInjector,
  ExistingProvider,
  FactoryProvider,
  inject,
  InjectionToken,
  Injector,
  Provider,
  ProviderToken,
  Type,
} from '@angular/core';
import { ActivatedRoute, ActivatedRouteSnapshot, NavigationEnd, Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { isNavigationOver } from '@mobile/shell/navigation-outcome';
import { filter, first } from 'rxjs';

import { SiteInjectorHolder } from './site-injector-holder';

interface SharedServices {
  /**
   * The URL of the pages' parent route. It contains the record's ID, so pages of different records don't share
   * services.
   */
  url: string;
  injector: EnvironmentInjector;
  /** The number of open pages. At 0, the next page gets new services. */
  openPages: number;
  /**
   * The number of open pages, plus the pages that the user has left but Ionic hasn't removed yet. At 0, the services
   * are destroyed.
   */
  existingPages: number;
}

/** Provides the shared services of a page that is displayed outside its editor, for example in the gallery. */
export const SHARED_SERVICES_OVERRIDE = new InjectionToken<Injector>('shared services override');

export type SharedByPages = Provider[] & {
  /** Returns the injector of the shared services, for a guard that runs before the first page is created. */
  getInjector(route: ActivatedRouteSnapshot): Injector;
};

/** A service class, or a provider such as `{ provide: BaseService, useExisting: SpecialService }`. */
type SharedService = Type<unknown> | ExistingProvider | FactoryProvider;

const tokenOf = (service: SharedService) =>
  ('provide' in service ? service.provide : service) as ProviderToken<unknown>;

/**
 * Services that the pages of one editor or wizard share. They are created with the first page and destroyed with the
 * last. They can inject each other and the services of the site. The pages must be children of one route:
 *
 *     // wired-network-editor.ts
 *     export const WIRED_NETWORK_EDITOR = sharedByPages(WiredNetworkService);
 *
 *     // the route table
 *     { path: 'network-wired-overview/:networkId', children: [{ path: '', component: FirstPage }, { path: 'options', component: SubPage }] }
 *
 *     // each of the pages, which can then inject the services
 *     @Component({ providers: [WIRED_NETWORK_EDITOR], … })
 */
export function sharedByPages(...services: SharedService[]): SharedByPages {
  const ALL_SHARED = new InjectionToken<SharedServices[]>('all shared services', {
    providedIn: 'root',
    factory: () => [],
  });
  const SHARED_INJECTOR = new InjectionToken<Injector>('shared injector');

  function findOrCreate(route: ActivatedRouteSnapshot): SharedServices {
    const open = inject(ALL_SHARED);
    // sub-pages use the services of their parent page
    const existing = route.pathFromRoot.map(above => open.find(({ url }) => url === getUrl(above))).findLast(Boolean);
    if (existing) return existing;
    const url = getUrl(isPage(route) && route.parent ? route.parent : route);
    const parent = url.startsWith('site/') ? inject(SiteInjectorHolder).injector : inject(ApplicationRef).injector;
    const shared = { url, injector: createEnvironmentInjector(services, parent), openPages: 0, existingPages: 0 };
    open.push(shared);
    return shared;
  }

  function countPage(shared: SharedServices) {
    const open = inject(ALL_SHARED);
    let isOpen = true;
    shared.openPages++;
    shared.existingPages++;
    const leave = () => {
      if (isOpen && !--shared.openPages) open.splice(open.indexOf(shared), 1);
      isOpen = false;
    };
    const release = () => {
      leave();
      if (!--shared.existingPages) shared.injector.destroy();
    };
    return { leave, release };
  }

  function injectSharedServices(): Injector {
    const shared = findOrCreate(inject(ActivatedRoute).snapshot);
    const { leave, release } = countPage(shared);
    onGoingBack(leave);
    inject(DestroyRef).onDestroy(release);
    return shared.injector;
  }

  const provideShared = (provide: ProviderToken<unknown>) => ({
    provide,
    useFactory: () =>
      inject(SHARED_SERVICES_OVERRIDE, { optional: true })?.get(provide, null) ?? inject(SHARED_INJECTOR).get(provide),
  });
  const providers: Provider[] = [
    { provide: SHARED_INJECTOR, useFactory: injectSharedServices },
    ...services.map(tokenOf).map(provideShared),
  ];
  return Object.assign(providers, {
    getInjector(route: ActivatedRouteSnapshot) {
      const shared = findOrCreate(route);
      const { release } = countPage(shared);
      const router = inject(Router);
      // the guard runs only when the user enters the editor, not between its pages: keep the services until the user
      // has left all pages of the editor
      const hasUserLeft = () => !isBelow(router.routerState.snapshot.root, shared.url);
      router.events.pipe(first(event => isNavigationOver(event) && hasUserLeft())).subscribe(release);
      return shared.injector;
    },
  });
}

/**
 * Calls `leave` as soon as the user has gone back from the page, which means that the navigation stack is lower than
 * when the page opened. Each tab has its own stack, which is kept while another tab is open.
 */
function onGoingBack(leave: () => void) {
  const outlet = inject(IonRouterOutlet, { optional: true });
  if (!outlet) return;
  let height = 0;
  let stackId: string | undefined;
  const subscription = inject(Router)
    .events.pipe(filter(event => event instanceof NavigationEnd))
    .subscribe(() => {
      if (height) return void (outlet.canGoBack(height - 1, stackId) || leave());
      stackId = outlet.getActiveStackId();
      while (outlet.canGoBack(height)) height++;
    });
  inject(DestroyRef).onDestroy(() => subscription.unsubscribe());
}

function isPage({ routeConfig }: ActivatedRouteSnapshot) {
  return !!(routeConfig?.component ?? routeConfig?.loadComponent);
}

function isBelow(route: ActivatedRouteSnapshot, url: string): boolean {
  return getUrl(route) === url || (!!route.firstChild && isBelow(route.firstChild, url));
}

function getUrl({ pathFromRoot }: ActivatedRouteSnapshot) {
  return pathFromRoot.flatMap(({ url }) => url.map(({ path }) => encodeURIComponent(path))).join('/');
}

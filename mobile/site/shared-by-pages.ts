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
import { filter, first } from 'rxjs';

import { isNavigationOver } from './navigation-outcome';
import { SiteInjectorHolder } from './site-injector-holder';

interface Share {
  /**
   * The URL of the pages' parent route. It contains the record's ID, so pages of different records don't share
   * services.
   */
  address: string;
  injector: EnvironmentInjector;
  /**
   * `pages` is the number of open pages: if it is 0, the next page gets new services. `drawn` also counts the pages
   * that the user has left but Ionic hasn't removed yet: if it is 0, the services are destroyed.
   */
  pages: number;
  drawn: number;
}

/** Provides the shared services of a page that is displayed outside its editor, for example in the gallery. */
export const SHARED_STAND_IN = new InjectionToken<Injector>('shared stand-in');

export type SharedByPages = Provider[] & {
  /** Returns the injector of the shared services, for a guard that runs before the first page is created. */
  getInjector(route: ActivatedRouteSnapshot): Injector;
};

/** A service, or a provider that replaces it. */
type SharedService = Type<unknown> | ExistingProvider | FactoryProvider;

const tokenOf = (service: SharedService) =>
  ('provide' in service ? service.provide : service) as ProviderToken<unknown>;

/**
 * Services that the pages of one editor or wizard share. They are created with the first page and destroyed with the last.
 * They can inject each other and the services of the site. The pages must be children of one route:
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
  const OPEN = new InjectionToken<Share[]>('open', { providedIn: 'root', factory: () => [] });
  const SHARE = new InjectionToken<Injector>('share');

  function find(route: ActivatedRouteSnapshot): Share {
    const open = inject(OPEN);
    // sub-pages use the services of their parent page
    const known = route.pathFromRoot
      .map(above => open.find(({ address }) => address === getAddress(above)))
      .findLast(Boolean);
    if (known) return known;
    const address = getAddress(isPage(route) && route.parent ? route.parent : route);
    const parent = address.startsWith('site/') ? inject(SiteInjectorHolder).injector : inject(ApplicationRef).injector;
    const share = { address, injector: createEnvironmentInjector(services, parent), pages: 0, drawn: 0 };
    open.push(share);
    return share;
  }

  function hold(share: Share) {
    const open = inject(OPEN);
    let isHeld = true;
    share.pages++;
    share.drawn++;
    const leave = () => {
      if (isHeld && !--share.pages) open.splice(open.indexOf(share), 1);
      isHeld = false;
    };
    const end = () => {
      leave();
      if (!--share.drawn) share.injector.destroy();
    };
    return { leave, end };
  }

  function join(): Injector {
    const share = find(inject(ActivatedRoute).snapshot);
    const { leave, end } = hold(share);
    onceLeft(leave);
    inject(DestroyRef).onDestroy(end);
    return share.injector;
  }

  const fromShare = (provide: ProviderToken<unknown>) => ({
    provide,
    useFactory: () => inject(SHARED_STAND_IN, { optional: true })?.get(provide, null) ?? inject(SHARE).get(provide),
  });
  const providers: Provider[] = [{ provide: SHARE, useFactory: join }, ...services.map(tokenOf).map(fromShare)];
  return Object.assign(providers, {
    getInjector(route: ActivatedRouteSnapshot) {
      const share = find(route);
      const { end } = hold(share);
      const router = inject(Router);
      // keep the services until the user has left all pages below the route: when the user goes from one of these pages
      // to another, the guard doesn't run again
      const isLeft = () => !isBelow(router.routerState.snapshot.root, share.address);
      router.events.pipe(first(event => isNavigationOver(event) && isLeft())).subscribe(end);
      return share.injector;
    },
  });
}

/**
 * Calls `leave` as soon as the user has gone back from the page, which means that the navigation stack is lower than
 * when the page opened. Each tab has its own stack, which is kept while another tab is open.
 */
function onceLeft(leave: () => void) {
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

function isBelow(route: ActivatedRouteSnapshot, address: string): boolean {
  return getAddress(route) === address || (!!route.firstChild && isBelow(route.firstChild, address));
}

function getAddress({ pathFromRoot }: ActivatedRouteSnapshot) {
  return pathFromRoot.flatMap(({ url }) => url.map(({ path }) => encodeURIComponent(path))).join('/');
}

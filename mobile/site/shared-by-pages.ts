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
  /** Of the route that the pages lie below: each record that is open has its own. */
  address: string;
  injector: EnvironmentInjector;
  /** A page that the person has left is drawn until the next one covers it. By then the record may be open again, afresh. */
  pages: number;
  drawn: number;
}

/** Holds what a page takes in place of what it would share, where it stands on its own, as in the gallery. */
export const SHARED_STAND_IN = new InjectionToken<Injector>('shared stand-in');

export type SharedByPages = Provider[] & {
  /** For a guard, which runs before the first page: what the pages below its route share, now or in a moment. */
  reach(route: ActivatedRouteSnapshot): Injector;
};

/** A service, or what stands in for one. */
type SharedService = Type<unknown> | ExistingProvider | FactoryProvider;

const tokenOf = (service: SharedService) =>
  ('provide' in service ? service.provide : service) as ProviderToken<unknown>;

/**
 * Services that the pages of one editor or wizard share: made with the first page that opens, ended with the last that is
 * left. They find each other and the services of the site. The pages lie below one route of their own:
 *
 *     // wired-network-editor.ts
 *     export const WIRED_NETWORK_EDITOR = sharedByPages(WiredNetworkService);
 *
 *     // the route table
 *     { path: 'network-wired-overview/:networkId', children: [{ path: '', component: FirstPage }, { path: 'options', component: SubPage }] }
 *
 *     // each of the pages, which then injects what it needs as a field
 *     @Component({ providers: [WIRED_NETWORK_EDITOR], … })
 */
export function sharedByPages(...services: SharedService[]): SharedByPages {
  const OPEN = new InjectionToken<Share[]>('open', { providedIn: 'root', factory: () => [] });
  const SHARE = new InjectionToken<Injector>('share');

  function find(route: ActivatedRouteSnapshot): Share {
    const open = inject(OPEN);
    // a page further below belongs to the same record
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
    reach(route: ActivatedRouteSnapshot) {
      const share = find(route);
      const { end } = hold(share);
      const router = inject(Router);
      // a page that takes nothing of it can lead to one that does, for which no guard is asked again
      const isLeft = () => !isBelow(router.routerState.snapshot.root, share.address);
      router.events.pipe(first(event => isNavigationOver(event) && isLeft())).subscribe(end);
      return share.injector;
    },
  });
}

/** A page is left once fewer pages lie upon each other than when it came. Each tab has a stack of its own, which stays while another one is shown. */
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

import { inject, ProviderToken } from '@angular/core';
import { ActivatedRouteSnapshot, CanMatchFn, Route, Router, Routes } from '@angular/router';
import type { AccessServiceBase } from '@common/access/access-service-base';
import { CapabilitiesService } from '@common/access/capabilities.service';

import { isOpeningPage, OpeningPage } from './opening.page';

type AccessService = Pick<AccessServiceBase<unknown>, 'isKnown' | 'hasFailed' | 'forceRefresh'>;

export interface OpeningOptions {
  /** Key of the header's title, or a function that finds it. */
  title: string | ((route: ActivatedRouteSnapshot) => string);
  /** Services that must have loaded before the page opens. */
  needs: readonly ProviderToken<AccessService>[];
}

/**
 * For pages whose form or guard depends on the site's capabilities or permissions. A tap opens them at once: while the response is
 * pending, `OpeningPage` shows the header and a skeleton, then it makes way for the real page. So the page and its guards can read
 * capabilities at any time, also in a field.
 *
 *     ...openAtOnce('device-details.advanced-lan.title', [{ path: 'lan-parameters', loadComponent: … }]),
 */
export function openAtOnce(opening: string | OpeningOptions, routes: Routes): Routes {
  const options = typeof opening === 'string' ? { title: opening, needs: [CapabilitiesService] } : opening;
  // the URL of a skeleton leads back to it even after the response: Ionic would drop the pages below if it didn't find the skeleton
  const isPending: CanMatchFn = ({ path = '' }, segments) =>
    isOpeningPage(segments[path.split('/').length - 1]) ||
    (isWithinSite() && options.needs.some(service => !inject(service).isKnown()));
  const standIns = routes.map(route => ({
    ...outline(route),
    canMatch: [isPending],
    component: OpeningPage,
    data: options,
  }));
  return [...standIns, ...routes];
}

/** Matches the same URLs, without the pages and guards. */
function outline({ path, pathMatch, data, children, loadChildren }: Route): Route {
  return {
    path,
    pathMatch,
    data,
    children: children?.map(outline) ?? (loadChildren ? [{ path: '**', children: [] }] : []),
  };
}

/** Whether the user is already in the site. On entering it, `SiteSelectedGuard` waits for the capabilities. */
function isWithinSite() {
  const router = inject(Router);
  const getSite = (url: string) => url.split('/', 3).join('/');
  return getSite(router.url) === getSite(router.currentNavigation()!.extractedUrl.toString());
}

import { inject, ProviderToken } from '@angular/core';
import { ActivatedRouteSnapshot, CanMatchFn, Route, Router, Routes } from '@angular/router';
import type { AccessServiceBase } from '@common/access/access-service-base';
import { CapabilitiesService } from '@common/access/capabilities.service';

import { isSkeletonPage, SkeletonPage } from './skeleton.page';

type AccessService = Pick<AccessServiceBase<unknown>, 'isKnown' | 'hasFailed' | 'forceRefresh'>;

export interface SkeletonOptions {
  /** Key of the header's title, or a function that finds it. */
  title: string | ((route: ActivatedRouteSnapshot) => string);
  /** Services that must have loaded before the page opens. */
  needs: readonly ProviderToken<AccessService>[];
}

/**
 * Opens a page immediately, even if its form or guard depends on capabilities or permissions that are still loading.
 * Until they have loaded, `SkeletonPage` shows the header and a skeleton; then the real page replaces it. So the page
 * and its guards can read the capabilities at any time, even in a property initialiser.
 *
 *     ...openAtOnce('device-details.advanced-lan.title', [{ path: 'lan-parameters', loadComponent: … }]),
 */
export function openAtOnce(titleOrOptions: string | SkeletonOptions, routes: Routes): Routes {
  const options =
    typeof titleOrOptions === 'string' ? { title: titleOrOptions, needs: [CapabilitiesService] } : titleOrOptions;
  // going back to a skeleton opens the skeleton again, even if the data has loaded in the meantime; the skeleton then
  // replaces itself with the real page (if the real page opened directly, Ionic would remove the pages below it)
  const needsSkeleton: CanMatchFn = ({ path = '' }, segments) =>
    isSkeletonPage(segments[path.split('/').length - 1]) ||
    (isWithinSite() && options.needs.some(service => !inject(service).isKnown()));
  const skeletonRoutes = routes.map(route => ({
    ...withoutPages(route),
    canMatch: [needsSkeleton],
    component: SkeletonPage,
    data: options,
  }));
  return [...skeletonRoutes, ...routes];
}

/** Returns a route that matches the same URLs, but has no pages and guards. */
function withoutPages({ path, pathMatch, data, children, loadChildren }: Route): Route {
  return {
    path,
    pathMatch,
    data,
    children: children?.map(withoutPages) ?? (loadChildren ? [{ path: '**', children: [] }] : []),
  };
}

/**
 * Whether the user stays within the open site. When the user enters a site, no skeleton is needed, because
 * `SiteSelectedGuard` waits for the capabilities.
 */
function isWithinSite() {
  const router = inject(Router);
  const getSite = (url: string) => url.split('/', 3).join('/');
  return getSite(router.url) === getSite(router.currentNavigation()!.extractedUrl.toString());
}

export enum NavigationOrigin {
  SITE = 'site',
  SITE_LIST = 'site-list',
  DOMAIN_LIST = 'domain-list',
  ALERTS_LIST = 'alerts-list',
}

/** The URL of a page of a site, for example `sitePath(siteId, 'inventory', 'device-details', deviceId)`. */
export const sitePath = (siteId: string | undefined, ...names: string[]) =>
  `/${[NavigationOrigin.SITE, siteId ?? '', ...names].map(encodeURIComponent).join('/')}`;

import { inject } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';

export enum NavigationOrigin {
  SITE = 'site',
  SITE_LIST = 'site-list',
  DOMAIN_LIST = 'domain-list',
  ALERTS_LIST = 'alerts-list',
}

/** The address of a screen inside a site: `sitePath(siteId, 'inventory', 'device-details', deviceId)`. */
export const sitePath = (siteId: string | undefined, ...names: string[]) => `/${[NavigationOrigin.SITE, siteId ?? '', ...names].map(encodeURIComponent).join('/')}`;

/** The same in the selected site, for a field or a constructor. */
export const injectSitePath = (...names: string[]) => sitePath(inject(SelectedSiteService).getSelectedId(), ...names);

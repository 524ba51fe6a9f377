import { inject } from '@angular/core';
import { CanActivateFn, createUrlTreeFromSnapshot } from '@angular/router';
import { SelectedSiteService } from '@common/backend/selected-entities';
import type { Site } from '@common/sites/site';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';

/** Redirects to the editor without RADIUS profiles if the site doesn't support them. */
export const CaptivePortalEditorGuard: CanActivateFn = route => {
  const site = inject<SelectedSiteService<Site>>(SelectedSiteService).getSelected();
  return (
    !!site?.capabilities.hasRadiusProfilesCapability ||
    createUrlTreeFromSnapshot(route, ['..', NetworksRoutePathEnum.CAPTIVE_PORTAL_LEGACY])
  );
};

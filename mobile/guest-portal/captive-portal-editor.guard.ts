import { inject } from '@angular/core';
import { CanActivateFn, createUrlTreeFromSnapshot } from '@angular/router';
import { SelectedSiteService } from '@common/backend/selected-entities';
import type { Site } from '@common/sites/site';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';

/** A site whose RADIUS servers have no names gets the editor that holds them itself. */
export const CaptivePortalEditorGuard: CanActivateFn = route => {
  const site = inject<SelectedSiteService<Site>>(SelectedSiteService).getSelected();
  return (
    !!site?.capabilities.hasRadiusProfilesCapability ||
    createUrlTreeFromSnapshot(route, ['..', NetworksRoutePathEnum.CAPTIVE_PORTAL_LEGACY])
  );
};

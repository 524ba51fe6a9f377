import { Routes } from '@angular/router';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';

import { CaptivePortalEditorGuard } from './captive-portal-editor.guard';

const { CAPTIVE_PORTAL, CAPTIVE_PORTAL_LEGACY, WIRELESS_OVERVIEW } = NetworksRoutePathEnum;

/** The pages of the editor share one copy of the portal. */
const partRoutes: Routes = [
  {
    path: 'captive-portal-edit-welcome-message',
    loadComponent: () =>
      import('./captive-portal-parts/captive-portal-edit-welcome-message.page').then(
        m => m.CaptivePortalEditWelcomeMessagePage,
      ),
  },
  {
    path: 'captive-portal-edit-terms',
    loadComponent: () =>
      import('./captive-portal-parts/captive-portal-edit-terms.page').then(m => m.CaptivePortalEditTermsPage),
  },
  {
    path: 'captive-portal-edit-accept-button',
    loadComponent: () =>
      import('./captive-portal-parts/captive-portal-edit-accept-button.page').then(
        m => m.CaptivePortalEditAcceptButtonPage,
      ),
  },
  {
    path: 'captive-portal-edit-background',
    loadComponent: () =>
      import('./captive-portal-parts/captive-portal-edit-background.page').then(m => m.CaptivePortalEditBackgroundPage),
  },
];
const nasIpRoute = {
  path: 'captive-portal-edit-nas-ip',
  loadComponent: () => import('./nas-ip/captive-portal-edit-nas-ip.page').then(m => m.CaptivePortalEditNasIpPage),
};

/** Used below the editor of a wireless network, new or existing. */
export const guestPortalEditorRoutes: Routes = [
  {
    path: CAPTIVE_PORTAL,
    data: { title: 'guest-portal.title' },
    canActivate: [CaptivePortalEditorGuard],
    children: [
      {
        path: '',
        pathMatch: 'full',
        loadComponent: () =>
          import('./captive-portal-editor/captive-portal-editor-radius-profile.page').then(
            m => m.CaptivePortalEditorRadiusProfilePage,
          ),
      },
      ...partRoutes,
    ],
  },
  {
    path: CAPTIVE_PORTAL_LEGACY,
    children: [
      {
        path: '',
        pathMatch: 'full',
        loadComponent: () =>
          import('./captive-portal-editor/captive-portal-editor.page').then(m => m.CaptivePortalEditorPage),
      },
      ...partRoutes,
      nasIpRoute,
    ],
  },
];

/** URLs of the sub-pages without their editor. They redirect to the editor, which loads the portal. */
export const guestPortalAreaRoutes: Routes = [...partRoutes, nasIpRoute].map(({ path }) => ({
  path,
  redirectTo: `${WIRELESS_OVERVIEW}/${CAPTIVE_PORTAL}`,
}));

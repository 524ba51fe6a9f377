import { Routes } from '@angular/router';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';

import { CaptivePortalEditorGuard } from './captive-portal-editor.guard';

const { CAPTIVE_PORTAL, CAPTIVE_PORTAL_LEGACY, WIRELESS_OVERVIEW } = NetworksRoutePathEnum;

/** The sub-pages of the editor. They change the copy of the portal that the editor has loaded. */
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

/** The guest portal editor, which the user opens from the editor of a new or existing wireless network. */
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

/** Redirects URLs such as `network/captive-portal-edit-terms` to the editor, which has to load the portal first. */
export const guestPortalAreaRoutes: Routes = [...partRoutes, nasIpRoute].map(({ path }) => ({
  path,
  redirectTo: `${WIRELESS_OVERVIEW}/${CAPTIVE_PORTAL}`,
}));

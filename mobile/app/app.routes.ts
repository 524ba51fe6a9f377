import { mapToCanActivate, mapToCanActivateChild, Routes } from '@angular/router';

import { galleryRoutes } from './gallery.routes';
import { SiteListGuard } from './guards/site-list.guard';
import { SoftwareCompatibilityGuard } from './guards/software-compatibility.guard';

/** Every area is loaded when it is first entered. Whoever adds a screen names its address in `paths.ts` too. */
export const appRoutes: Routes = [
  {
    path: '',
    canActivateChild: mapToCanActivateChild([SoftwareCompatibilityGuard]),
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'welcome' },
      { path: 'site-list', canActivate: mapToCanActivate([SiteListGuard]), loadComponent: () => import('@mobile/sites/site-list/site-list.page').then(m => m.SiteListPage) },
    ],
  },
  ...galleryRoutes,
  { path: '**', redirectTo: 'site-list' },
];

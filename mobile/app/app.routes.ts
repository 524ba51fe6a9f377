import { mapToCanActivateChild, Routes } from '@angular/router';

import { galleryRoutes } from './gallery.routes';
import { SoftwareCompatibilityGuard } from './guards/software-compatibility.guard';

/** Every area is loaded when it is first entered. Whoever adds a screen names its address in `paths.ts` too. */
export const appRoutes: Routes = [
  {
    path: '',
    canActivateChild: mapToCanActivateChild([SoftwareCompatibilityGuard]),
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'welcome' },
    ],
  },
  ...galleryRoutes,
  { path: '**', redirectTo: 'site-list' },
];

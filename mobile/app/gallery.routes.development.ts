import type { Routes } from '@angular/router';

export const galleryRoutes: Routes = [
  { path: 'gallery', loadComponent: () => import('./gallery/gallery.page') },
  { path: 'gallery/icons', loadComponent: () => import('./gallery/icons.page') },
];

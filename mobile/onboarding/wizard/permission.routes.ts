import { Routes } from '@angular/router';

export const permissionRoutes: Routes = [
  { path: 'enable-location', loadComponent: () => import('./enable-permission.pages').then(m => m.EnableLocationPage) },
  {
    path: 'enable-bluetooth',
    loadComponent: () => import('./enable-permission.pages').then(m => m.EnableBluetoothPage),
  },
];

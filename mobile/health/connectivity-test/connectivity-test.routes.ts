import { Routes } from '@angular/router';

/** The connectivity test checks whether a device of the site can reach an address. */
export const connectivityTestRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () => import('./connectivity-test-start.page').then(m => m.ConnectivityTestStartPage),
  },
  {
    path: 'state',
    loadComponent: () => import('./connectivity-test-state.page').then(m => m.ConnectivityTestStatePage),
  },
];

import { Routes } from '@angular/router';

/** Diagnostic tools of a switch or a stack. */
export const switchToolsRoutes: Routes = [
  {
    path: 'port-mirroring',
    loadComponent: () => import('./port-mirroring/port-mirroring.page').then(m => m.PortMirroringPage),
  },
  {
    path: 'cable-test',
    children: [
      {
        path: 'cable-test-setup',
        loadComponent: () => import('./cable-test/cable-test-setup.page').then(m => m.CableTestSetupPage),
      },
      {
        path: 'cable-test-scan',
        loadComponent: () => import('./cable-test/cable-test-scan.page').then(m => m.CableTestScanPage),
      },
      { path: '**', redirectTo: 'cable-test-setup' },
    ],
  },
];

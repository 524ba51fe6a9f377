import { Routes } from '@angular/router';

/** These pages share the allow list of the port, which the first page loads. */
export const portClientsAndDevicesRoutes: Routes = [
  { path: '', loadComponent: () => import('./port-forwarding-table.page').then(m => m.PortForwardingTablePage) },
  { path: 'port-allow-list', loadComponent: () => import('./port-allow-list.page').then(m => m.PortAllowListPage) },
  {
    path: 'port-allow-list/port-allowed-clients-and-devices',
    children: [
      {
        path: '',
        loadComponent: () =>
          import('./port-allowed-clients-and-devices.page').then(m => m.PortAllowedClientsAndDevicesPage),
      },
      {
        path: 'port-extend-allow-list-setup',
        loadComponent: () => import('./port-extend-allow-list-setup.page').then(m => m.PortExtendAllowListSetupPage),
      },
      {
        path: 'port-extend-allow-list-search',
        loadComponent: () => import('./port-extend-allow-list-search.page').then(m => m.PortExtendAllowListSearchPage),
      },
    ],
  },
];

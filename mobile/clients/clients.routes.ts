import { mapToCanActivate, mapToCanDeactivate, Routes } from '@angular/router';
import { ClientsPollingGuard } from '@mobile/site/guards/area-polling.guards';
import { ClientSelectedGuard } from '@mobile/site/guards/entity-selected.guards';

/** The clients are polled while any of these pages is open. */
export const clientsRoutes: Routes = [
  {
    path: '',
    canActivate: mapToCanActivate([ClientsPollingGuard]),
    canDeactivate: mapToCanDeactivate([ClientsPollingGuard]),
    children: [
      {
        path: 'client-list',
        loadComponent: () => import('./client-list/client-list.page').then(m => m.ClientListPage),
      },
      {
        path: 'block-client-list',
        loadComponent: () => import('./block-client-list/block-client-list.page').then(m => m.BlockClientListPage),
      },
      {
        path: 'client-watchlist',
        loadComponent: () => import('./client-watchlist/client-watchlist.page').then(m => m.ClientWatchlistPage),
      },
      { path: 'client-list/client-watchlist', redirectTo: 'client-watchlist' },
      {
        path: 'client-overview/:id',
        canActivate: mapToCanActivate([ClientSelectedGuard]),
        children: [
          {
            path: '',
            pathMatch: 'full',
            loadComponent: () => import('./client-overview/client-overview.page').then(m => m.ClientOverviewPage),
          },
          {
            path: 'client-stats/:id',
            loadComponent: () => import('./client-stats/client-stats.page').then(m => m.ClientStatsPage),
          },
        ],
      },
      { path: '**', redirectTo: 'client-list' },
    ],
  },
];

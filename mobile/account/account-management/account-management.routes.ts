import { mapToCanActivate, Routes } from '@angular/router';
import { AccountManagementGuard } from '@common/account/account-management.guard';

export const accountManagementRoutes: Routes = [
  { path: '', loadComponent: () => import('./account-management.page').then(m => m.AccountManagementPage) },
  {
    path: 'profile/:id',
    canActivate: mapToCanActivate([AccountManagementGuard]),
    loadComponent: () => import('./profile/profile.page').then(m => m.ProfilePage),
  },
  {
    path: 'create-password',
    loadComponent: () => import('./create-password/create-password.page').then(m => m.CreatePasswordPage),
  },
  { path: 'security', loadChildren: () => import('./security/security.routes').then(m => m.securityRoutes) },
  {
    path: 'notification-settings',
    loadComponent: () =>
      import('./notification-settings/notification-settings.page').then(m => m.NotificationSettingsPage),
  },
  {
    path: 'communication-preferences',
    loadComponent: () =>
      import('./communication-preferences/communication-preferences.page').then(m => m.CommunicationPreferencesPage),
  },
  {
    path: 'delete-account',
    loadComponent: () => import('./delete-account/delete-account.page').then(m => m.DeleteAccountPage),
  },
];

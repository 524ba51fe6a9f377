import { Routes } from '@angular/router';

export const securityRoutes: Routes = [
  { path: '', loadComponent: () => import('./security.page').then(m => m.SecurityPage) },
  {
    path: 'validate-password',
    loadComponent: () => import('./validate-password/validate-password.page').then(m => m.ValidatePasswordPage),
  },
  {
    path: 'recovery-email-address',
    loadComponent: () =>
      import('./recovery-email-address/recovery-email-address.page').then(m => m.RecoveryEmailAddressPage),
  },
  {
    path: 'authenticator-key',
    loadComponent: () => import('./authenticator-key/authenticator-key.page').then(m => m.AuthenticatorKeyPage),
  },
  {
    path: 'one-time-password',
    loadComponent: () => import('./one-time-password/one-time-password.page').then(m => m.SecurityOneTimePasswordPage),
  },
  {
    path: 'change-recovery-email-address',
    loadComponent: () =>
      import('./change-recovery-email-address/change-recovery-email-address.page').then(
        m => m.ChangeRecoveryEmailAddressPage,
      ),
  },
  { path: 'disable-mfa', loadComponent: () => import('./disable-mfa/disable-mfa.page').then(m => m.DisableMfaPage) },
];

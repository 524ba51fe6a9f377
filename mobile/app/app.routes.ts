import { inject, Injector } from '@angular/core';
import { CanActivateFn, mapToCanActivate, mapToCanActivateChild, Routes } from '@angular/router';
import { WelcomePage } from '@mobile/account/welcome/welcome.page';
import { from, switchMap } from 'rxjs';

import { galleryRoutes } from './gallery.routes';
import { SignedOutGuard } from './guards/signed-out.guard';
import { SoftwareCompatibilityGuard } from './guards/software-compatibility.guard';

/** Loads the guard and its models on demand, because the application doesn't need them before the user signs in. */
const siteListGuard: CanActivateFn = () => {
  const injector = inject(Injector);
  return from(import('./guards/site-list.guard')).pipe(
    switchMap(({ SiteListGuard }) => injector.get(SiteListGuard).canActivate()),
  );
};

/** The code of each area is loaded when the user first opens it. */
export const appRoutes: Routes = [
  {
    path: '',
    canActivateChild: mapToCanActivateChild([SoftwareCompatibilityGuard]),
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'welcome' },
      { path: 'welcome', canActivate: mapToCanActivate([SignedOutGuard]), component: WelcomePage },
      {
        path: 'login',
        canActivate: mapToCanActivate([SignedOutGuard]),
        loadComponent: () => import('@mobile/account/login/login.page').then(m => m.LoginPage),
      },
      {
        path: 'one-time-password',
        loadComponent: () =>
          import('@mobile/account/one-time-password/one-time-password.page').then(m => m.OneTimePasswordPage),
      },
      {
        path: 'recovery-email',
        loadComponent: () =>
          import('@mobile/account/recovery-email/recovery-email.page').then(m => m.RecoveryEmailPage),
      },
      {
        path: 'one-time-password-email',
        loadComponent: () =>
          import('@mobile/account/one-time-password-email/one-time-password-email.page').then(
            m => m.OneTimePasswordEmailPage,
          ),
      },
      {
        path: 'create-account',
        loadComponent: () =>
          import('@mobile/account/create-account/create-account.page').then(m => m.CreateAccountPage),
      },
      {
        path: 'check-confirmation-email',
        loadComponent: () =>
          import('@mobile/account/check-confirmation-email/check-confirmation-email.page').then(
            m => m.CheckConfirmationEmailPage,
          ),
      },
      {
        path: 'registration-failed',
        loadComponent: () =>
          import('@mobile/account/registration-failed/registration-failed.page').then(m => m.RegistrationFailedPage),
      },
      {
        path: 'forget-password',
        loadComponent: () =>
          import('@mobile/account/forget-password/forget-password.page').then(m => m.ForgetPasswordPage),
      },
      {
        path: 'sign-out',
        loadComponent: () => import('@mobile/account/sign-out/sign-out.page').then(m => m.SignOutPage),
      },
      { path: 'error', loadComponent: () => import('@mobile/account/error/error.page').then(m => m.ErrorPage) },
      {
        path: 'cvn-service-unavailable',
        loadComponent: () =>
          import('@mobile/account/cvn-service-unavailable/cvn-service-unavailable.page').then(
            m => m.CvnServiceUnavailablePage,
          ),
      },
      {
        path: 'debug-and-support',
        loadComponent: () =>
          import('@mobile/account/debug-and-support/debug-and-support.page').then(m => m.DebugAndSupportPage),
      },
      { path: 'about', loadComponent: () => import('@mobile/account/about/about.page').then(m => m.AboutPage) },
      {
        path: 'account-management',
        loadChildren: () =>
          import('@mobile/account/account-management/account-management.routes').then(m => m.accountManagementRoutes),
      },
      { path: 'help', loadChildren: () => import('@mobile/help/help.routes').then(m => m.helpRoutes) },
      {
        path: 'site-list',
        canActivate: [siteListGuard],
        loadComponent: () => import('@mobile/sites/site-list/site-list.page').then(m => m.SiteListPage),
      },
      {
        path: 'create-site',
        loadChildren: () => import('@mobile/onboarding/create-site/create-site.routes').then(m => m.createSiteRoutes),
      },
      {
        path: 'clone-site',
        loadChildren: () => import('@mobile/onboarding/create-site/create-site.routes').then(m => m.cloneSiteRoutes),
      },
      { path: 'domain-list', loadChildren: () => import('@mobile/domains/domain.routes').then(m => m.domainRoutes) },
      {
        path: 'create-domain',
        loadChildren: () =>
          import('@mobile/domains/create-domain/create-domain.routes').then(m => m.createDomainRoutes),
      },
      { path: 'site', loadChildren: () => import('@mobile/site/site.routes').then(m => m.siteRoutes) },
    ],
  },
  // these pages open even if the server no longer supports this version of the application
  {
    path: 'incompatible-software',
    loadComponent: () =>
      import('@mobile/account/incompatible-software/incompatible-software.page').then(m => m.IncompatibleSoftwarePage),
  },
  {
    path: 'administration',
    loadChildren: () => import('@mobile/sites/takeover/takeover.routes').then(m => m.takeoverRoutes),
  },
  {
    path: 'yorb-unsupported-user',
    loadComponent: () =>
      import('@mobile/account/yorb-unsupported-user/yorb-unsupported-user.page').then(m => m.YorbUnsupportedUserPage),
  },
  ...galleryRoutes,
  { path: '**', redirectTo: 'site-list' },
];

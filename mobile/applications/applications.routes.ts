import { CanMatchFn, Routes } from '@angular/router';
import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { openAtOnce } from '@mobile/site/open-at-once';

const isCategoryKnown: CanMatchFn = (_route, [, id]) => !!ApplicationCategoryEnum.fromId(id?.path);

/** The traffic of the site by application category. */
export const applicationsRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () => import('./applications/applications.page').then(m => m.ApplicationsPage),
  },
  {
    path: 'application-details/:id',
    canMatch: [isCategoryKnown],
    loadComponent: () => import('./application-details/application-details.page').then(m => m.ApplicationDetailsPage),
  },
  {
    path: 'client-traffic-usage',
    loadComponent: () => import('./client-traffic-usage/client-traffic-usage.page').then(m => m.ClientTrafficUsagePage),
  },
  ...openAtOnce('application-visibility-and-control.title', [
    {
      path: 'application-visibility-and-control',
      loadComponent: () =>
        import('./application-visibility-and-control/application-visibility-and-control.page').then(
          m => m.ApplicationVisibilityAndControlPage,
        ),
    },
  ]),
  { path: '**', redirectTo: '' },
];

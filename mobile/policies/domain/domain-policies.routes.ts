import { Routes } from '@angular/router';
import { PoliciesRoutePathEnum, PolicyDetailsRoutePathEnum } from '@mobile/site/route-paths';

/** Routes below the screen of a domain. That screen provides a `PoliciesDatasource` for the policies of the domain. */
export const domainPoliciesRoutes: Routes = [
  {
    path: PoliciesRoutePathEnum.LIST,
    loadComponent: () => import('./domain-policy-list.page').then(m => m.DomainPolicyListPage),
  },
  {
    path: `${PoliciesRoutePathEnum.DETAILS}/:id`,
    children: [
      {
        path: PolicyDetailsRoutePathEnum.DETAILS,
        loadComponent: () => import('./domain-policy-details.page').then(m => m.DomainPolicyDetailsPage),
      },
      { path: '**', redirectTo: PolicyDetailsRoutePathEnum.DETAILS },
    ],
  },
  { path: '**', redirectTo: PoliciesRoutePathEnum.LIST },
];

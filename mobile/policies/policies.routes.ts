import { Routes } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { permitted } from '@mobile/site/guards/permitted';
import { prefetchGuard } from '@mobile/site/guards/prefetch';
import { openAtOnce } from '@mobile/site/open-at-once';
import { PoliciesRoutePathEnum, PolicyDetailsRoutePathEnum } from '@mobile/site/route-paths';

import { PolicyCreateStepEnum } from './policy-create/policy-create-step-enum';
import { policyNotCreatedGuard, policySelectedGuard } from './policy-editor';
import { policySubPageRoutes } from './policy-sub-page.routes';

const mayCreate = permitted(ApiSitePermission.PoliciesUpdateAll, 'tabs', 'policies', PoliciesRoutePathEnum.LIST);

export const policiesRoutes: Routes = [
  {
    path: PoliciesRoutePathEnum.LIST,
    canActivate: [prefetchGuard(PoliciesDatasource)],
    loadComponent: () => import('./policy-list/policy-list.page').then(m => m.PolicyListPage),
  },
  ...openAtOnce({ title: 'policies.create.title', needs: [CapabilitiesService, PermissionsService] }, [
    {
      path: PoliciesRoutePathEnum.CREATE,
      canActivate: [mayCreate],
      canActivateChild: [policyNotCreatedGuard],
      children: [
        {
          path: PolicyCreateStepEnum.TYPE,
          loadComponent: () => import('./policy-create/policy-type.page').then(m => m.PolicyTypePage),
        },
        {
          path: PolicyCreateStepEnum.RULE,
          loadComponent: () => import('./policy-create/policy-rule.page').then(m => m.PolicyRulePage),
        },
        {
          path: PolicyCreateStepEnum.APPLICABILITY,
          loadComponent: () => import('./policy-create/policy-applicability.page').then(m => m.PolicyApplicabilityPage),
        },
        ...policySubPageRoutes,
        { path: '**', redirectTo: PolicyCreateStepEnum.TYPE },
      ],
    },
    {
      path: PoliciesRoutePathEnum.CREATE_CONVERSATION,
      canActivate: [mayCreate],
      loadChildren: () =>
        import('./policy-create-conversation/policy-conversation.routes').then(m => m.policyConversationRoutes),
    },
  ]),
  ...openAtOnce('policies.details.title', [
    {
      path: `${PoliciesRoutePathEnum.DETAILS}/:id`,
      canActivate: [policySelectedGuard],
      children: [
        {
          path: PolicyDetailsRoutePathEnum.DETAILS,
          loadComponent: () => import('./policy-details/policy-details.page').then(m => m.PolicyDetailsPage),
        },
        ...policySubPageRoutes,
        { path: '**', redirectTo: PolicyDetailsRoutePathEnum.DETAILS },
      ],
    },
  ]),
  {
    path: PoliciesRoutePathEnum.SCHEDULES,
    loadChildren: () => import('./schedules/schedules.routes').then(m => m.schedulesRoutes),
  },
  { path: '**', redirectTo: PoliciesRoutePathEnum.LIST },
];

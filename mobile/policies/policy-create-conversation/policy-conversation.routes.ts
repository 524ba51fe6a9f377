import { Routes } from '@angular/router';
import { PolicyDetailsRoutePathEnum } from '@mobile/site/route-paths';

import { policySubPageRoutes } from '../policy-sub-page.routes';
import { PolicyConversationRouteEnum } from './conversation-services';

export const policyConversationRoutes: Routes = [
  {
    path: PolicyConversationRouteEnum.CONVERSATION,
    loadComponent: () =>
      import('./policy-create-conversation.component').then(m => m.PolicyCreateConversationComponent),
  },
  {
    path: `${PolicyConversationRouteEnum.POLICY}/:id`,
    children: [
      {
        path: PolicyDetailsRoutePathEnum.DETAILS,
        loadComponent: () => import('./suggested-policy-details.page').then(m => m.SuggestedPolicyDetailsPage),
      },
      ...policySubPageRoutes,
      { path: '**', redirectTo: PolicyDetailsRoutePathEnum.DETAILS },
    ],
  },
  { path: '**', redirectTo: PolicyConversationRouteEnum.CONVERSATION },
];

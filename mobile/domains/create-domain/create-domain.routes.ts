import { ActivatedRouteSnapshot, Routes } from '@angular/router';
import { redirectIfNotStarted, redirectIfFinished } from '@mobile/site/guards/wizard.guards';

import { CREATE_DOMAIN_EDITOR, CreateDomainFormEditionService } from './create-domain-editor';
import { CreateDomainStepEnum } from './create-domain-step-enum';

const isOpen = (route: ActivatedRouteSnapshot) =>
  CREATE_DOMAIN_EDITOR.getInjector(route).get(CreateDomainFormEditionService).isInitialized;
const notFinishedGuard = redirectIfFinished(isOpen, '/domain-list');
const laterStep = { canActivate: [notFinishedGuard, redirectIfNotStarted(isOpen)] };

export const createDomainRoutes: Routes = [
  {
    path: CreateDomainStepEnum.DOMAIN_IDENTIFICATION,
    canActivate: [notFinishedGuard],
    loadComponent: () => import('./create-domain-identification.page').then(m => m.CreateDomainIdentificationPage),
  },
  {
    path: CreateDomainStepEnum.DOMAIN_CONNECT_SITES,
    ...laterStep,
    loadComponent: () => import('./create-domain-connected-site.page').then(m => m.CreateDomainConnectedSitePage),
  },
  {
    path: CreateDomainStepEnum.DOMAIN_NETWORK_ASSIGNMENT,
    ...laterStep,
    loadComponent: () => import('./domain-network-assignment.page').then(m => m.DomainNetworkAssignmentPage),
  },
  { path: '**', redirectTo: CreateDomainStepEnum.DOMAIN_IDENTIFICATION },
];

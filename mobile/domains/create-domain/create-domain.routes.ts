import { Routes } from '@angular/router';

import { CreateDomainStepEnum } from './create-domain-step-enum';

export const createDomainRoutes: Routes = [
  { path: CreateDomainStepEnum.DOMAIN_IDENTIFICATION, loadComponent: () => import('./create-domain-identification.page').then(m => m.CreateDomainIdentificationPage) },
  { path: CreateDomainStepEnum.DOMAIN_CONNECT_SITES, loadComponent: () => import('./create-domain-connected-site.page').then(m => m.CreateDomainConnectedSitePage) },
  { path: CreateDomainStepEnum.DOMAIN_NETWORK_ASSIGNMENT, loadComponent: () => import('./domain-network-assignment.page').then(m => m.DomainNetworkAssignmentPage) },
  { path: '**', redirectTo: CreateDomainStepEnum.DOMAIN_IDENTIFICATION },
];

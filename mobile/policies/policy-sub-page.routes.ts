import { Routes } from '@angular/router';

import { PolicySubPageEnum } from './policy-sub-page-enum';

/** The routes of the pages in `PolicySubPageEnum`. Add them next to each page that shows a rule. */
export const policySubPageRoutes: Routes = [
  {
    path: PolicySubPageEnum.APPLICATIONS,
    loadComponent: () =>
      import('./rule/sub-pages/policy-applications-config.component').then(m => m.PolicyApplicationsConfigComponent),
  },
  {
    path: PolicySubPageEnum.PORT_FORWARDING_REMOTE_IP_ADDRESSES,
    loadComponent: () =>
      import('./rule/sub-pages/policy-remote-source-ip-addresses.page').then(m => m.PolicyRemoteSourceIpAddressesPage),
  },
  {
    path: PolicySubPageEnum.PORT_FORWARDING_REMOTE_IP_SUBNETS,
    loadComponent: () =>
      import('./rule/sub-pages/policy-source-ip-subnets.page').then(m => m.PolicySourceIpSubnetsPage),
  },
  {
    path: PolicySubPageEnum.CLIENT_ACCESS_DESTINATION_DOMAINS,
    loadComponent: () =>
      import('./rule/sub-pages/policy-destination-domains.page').then(m => m.PolicyDestinationDomainsPage),
  },
  {
    path: PolicySubPageEnum.CLIENT_ACCESS_DESTINATION_IP_ADDRESSES,
    loadComponent: () =>
      import('./rule/sub-pages/policy-destination-ip-addresses.page').then(m => m.PolicyDestinationIpAddressesPage),
  },
  {
    path: PolicySubPageEnum.CLIENT_ACCESS_DESTINATION_IP_SUBNETS,
    loadComponent: () =>
      import('./rule/sub-pages/policy-destination-ip-subnets.page').then(m => m.PolicyDestinationIpSubnetsPage),
  },
  {
    path: PolicySubPageEnum.CLIENT_ACCESS_SPECIFIC_CLIENTS,
    loadComponent: () => import('./rule/sub-pages/policy-specific-clients.page').then(m => m.PolicySpecificClientsPage),
  },
  {
    path: PolicySubPageEnum.CLIENT_ACCESS_SPECIFIC_CLIENTS_ADD,
    loadComponent: () =>
      import('./rule/sub-pages/policy-specific-clients-add.page').then(m => m.PolicySpecificClientsAddPage),
  },
  {
    path: PolicySubPageEnum.NETWORK_ACCESS_PROTOCOL_PORT_RANGES,
    loadComponent: () =>
      import('./rule/sub-pages/policy-destination-protocol-port-ranges.page').then(
        m => m.PolicyDestinationProtocolPortRangesPage,
      ),
  },
];

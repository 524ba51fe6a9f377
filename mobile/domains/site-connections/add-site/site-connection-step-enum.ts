export enum SiteConnectionStepEnum {
  DOMAIN_CONNECTED_SITE = 'domain-connected-site',
  DOMAIN_NETWORK_ASSIGNMENT = 'domain-network-assignment',
}

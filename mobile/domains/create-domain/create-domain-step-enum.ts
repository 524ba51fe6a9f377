export enum CreateDomainStepEnum {
  DOMAIN_IDENTIFICATION = 'domain-identification',
  DOMAIN_CONNECT_SITES = 'domain-connect-sites',
  DOMAIN_NETWORK_ASSIGNMENT = 'domain-network-assignment',
}

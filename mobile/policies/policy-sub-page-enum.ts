/** The paths of the pages that edit the longer parts of a rule, for example its destination domains. */
export enum PolicySubPageEnum {
  APPLICATIONS = 'applications',
  PORT_FORWARDING_REMOTE_IP_ADDRESSES = 'source-ip-addresses',
  PORT_FORWARDING_REMOTE_IP_SUBNETS = 'source-ip-subnets',
  CLIENT_ACCESS_DESTINATION_DOMAINS = 'destination-domains',
  CLIENT_ACCESS_DESTINATION_IP_ADDRESSES = 'destination-ips',
  CLIENT_ACCESS_DESTINATION_IP_SUBNETS = 'destination-ip-subnets',
  CLIENT_ACCESS_SPECIFIC_CLIENTS = 'specific-clients',
  CLIENT_ACCESS_SPECIFIC_CLIENTS_ADD = 'specific-clients-add',
  NETWORK_ACCESS_PROTOCOL_PORT_RANGES = 'protocol-port-ranges',
}

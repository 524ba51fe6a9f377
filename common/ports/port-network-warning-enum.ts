export enum PortNetworkWarningEnum {
  MULTIPLE_NETWORKS = 'multiple-networks',
  LOCKED = 'locked',
  MULTIPLE_NETWORKS_AND_LOCKED = 'multiple-networks-and-locked',
}

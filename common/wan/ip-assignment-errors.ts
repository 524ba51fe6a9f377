export enum IpAssignmentErrorEnum {
  INVALID_IP_DIFFERENT_SUBNET = 'invalidIpDifferentSubnet',
  INVALID_IP_DIFFERENT_THAN_GATEWAY = 'invalidIpDifferentThanGateway',
  INVALID_SCOPE_ALREADY_IN_USE = 'invalidScopeAlreadyInUse',
}

export enum ConnectivityWarningEnum {
  CONNECTIVITY_CHANGED = 'connectivityChanged',
}

export enum ApiAdministrationAction {
  CheckAccount = 'checkAccount',
  RemoveAccount = 'removeAccount',
  ReplaceAccount = 'replaceAccount',
  LockAccount = 'lockAccount',
  UnlockAccount = 'unlockAccount',
  AddAccount = 'addAccount',
  ProcessAcceptedInvitation = 'processAcceptedInvitation',
  ChangeRole = 'changeRole',
  EnableMaintenanceMode = 'enableMaintenanceMode',
  DisableMaintenanceMode = 'disableMaintenanceMode',
  GenerateSupportToken = 'generateSupportToken',
}

export enum ApiTakeoverRequestStatus {
  InProgress = 'inProgress',
  Accepted = 'accepted',
  Denied = 'denied',
  Failed = 'failed',
  Cancelled = 'cancelled',
}

export enum ApiTakeoverAction {
  AcceptYorbTakeoverRequest = 'acceptYorbTakeoverRequest',
  DenyYorbTakeoverRequest = 'denyYorbTakeoverRequest',
}

export enum ApiUnmanagedSiteAction {
  MoveSiteToCustomer = 'moveSiteToCustomer',
  ReleaseSite = 'releaseSite',
}

export enum ApiCustomerSiteAction {
  UnmanageSite = 'unmanageSite',
}

export enum ApiDomainSiteAction {
  AddSite = 'addSite',
  RemoveSite = 'removeSite',
}

export enum ApiSiteConnectionState {
  Disconnected = 'disconnected',
  Connecting = 'connecting',
  Connected = 'connected',
  None = 'none',
}

export enum ApiSiteMaintenanceState {
  StartedMaintenance = 'started-maintenance',
  DownloadingInstalling = 'downloading-installing',
  Rebooting = 'rebooting',
  Completing = 'completing',
  NotInMaintenance = 'not-in-maintenance',
}

export enum ApiPotentialSiteAction {
  Map = 'map',
}

export enum ApiPotentialSiteError {
  DeviceNumberLimitExceeded = 'deviceNumberLimitExceeded',
  NoRegulatoryDomainsAvailable = 'noRegulatoryDomainsAvailable',
  RegulatoryDomainIncompatibilityDetected = 'regulatoryDomainIncompatibilityDetected',
  PrivateModeNotSupported = 'privateModeNotSupported',
  GatewayModeNotSupported = 'gatewayModeNotSupported',
  MultipleGatewaysDetected = 'multipleGatewaysDetected',
  DeviceOnAnotherSite = 'deviceOnAnotherSite',
  UnsupportedCountry = 'unsupportedCountry',
  DeviceOnAnotherSiteNetwork = 'deviceOnAnotherSiteNetwork',
  DeviceIsNotSeenFromSiteDevice = 'deviceIsNotSeenFromSiteDevice',
  DeviceIsNotOnline = 'deviceIsNotOnline',
  ModelNotSupported = 'modelNotSupported',
  DeviceNotFounded = 'deviceNotFounded',
}

export enum ApiLocationError {
  UnsupportedCountry = 'unsupportedCountry',
  IncompatibleSku = 'incompatibleSku',
  UnknownLocation = 'unknownLocation',
}

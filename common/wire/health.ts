/**
 * String enums for health and alerts, from the rating of a single entity to the condition or alert
 * behind it. Several of them use similar words on different scales: `ApiHealthSeverity` has `fair`
 * and `poor`, `ApiSystemHealth` has `warning` and `problem`, and `ApiAlertSeverity` ranges from
 * `info` to `critical`. A value of one scale therefore needs an explicit mapping to another.
 */
export enum ApiHealthSeverity {
  None = 'none',
  Good = 'good',
  Fair = 'fair',
  Poor = 'poor',
  Offline = 'offline',
}

export enum ApiTrend {
  Increasing = 'increasing',
  Decreasing = 'decreasing',
  Stable = 'stable',
  Unstable = 'unstable',
}

export enum ApiSystemHealth {
  Good = 'good',
  Warning = 'warning',
  Problem = 'problem',
}

export enum ApiSystemHealthReason {
  NoProblemFound = 'noProblemFound',
  NewSoftwareAvailable = 'newSoftwareAvailable',
  InfoAlertReported = 'infoAlertReported',
  MinorAlertReported = 'minorAlertReported',
  MajorAlertReported = 'majorAlertReported',
}

export enum ApiConnectivityStatus {
  Down = 'down',
  Up = 'up',
}

/**
 * Many stack alerts exist in the singular and the plural, such as `stackMemberDown` and
 * `stackMembersDown`. Code that handles one form usually has to handle the other as well.
 */
export enum ApiAlertType {
  NewSoftwareAvailable = 'newSoftwareAvailable',
  DeviceDown = 'deviceDown',
  SiteDown = 'siteDown',
  PoePseFault = 'poePseFault',
  StackMiswired = 'stackMiswired',
  PoePsePortDenied = 'poePsePortDenied',
  StackMemberDown = 'stackMemberDown',
  StackMembersDown = 'stackMembersDown',
  StackMemberPoePseFault = 'stackMemberPoePseFault',
  StackMembersPoePseFault = 'stackMembersPoePseFault',
  StackMemberPoePsePortDenied = 'stackMemberPoePsePortDenied',
  StackMembersPoePsePortDenied = 'stackMembersPoePsePortDenied',
  StackRedundancyTopologyMismatch = 'stackRedundancyTopologyMismatch',
  StackDown = 'stackDown',
  DeviceUnderpowered = 'deviceUnderpowered',
  DeviceNotUpdated = 'deviceNotUpdated',
  StackMemberNotUpdated = 'stackMemberNotUpdated',
  StackMembersNotUpdated = 'stackMembersNotUpdated',
  WatchlistEntityDown = 'watchlistEntityDown',
  WanDown = 'wanDown',
  UplinkTypeChanged = 'uplinkTypeChanged',
  VpnConnectionDown = 'vpnConnectionDown',
  DomainDown = 'domainDown',
}

/**
 * Separate from `ApiAlertType`, so a lookup there doesn't find this value. Code that accepts all
 * alerts has to search both enums.
 */
export enum ApiYorbAlertType {
  YorbTakeoverRequest = 'yorbTakeoverRequest',
}

/**
 * The values can't be sorted as text to get a ranking: alphabetically, `critical` precedes `info`,
 * and `major` precedes `minor`. Sorting by severity needs an explicit order, with a place for
 * `none`.
 */
export enum ApiAlertSeverity {
  Info = 'info',
  Minor = 'minor',
  Major = 'major',
  Critical = 'critical',
  None = 'none',
}

/**
 * The words differ from those of `ApiAlertType` even for similar events: `wanOffline` here,
 * `wanDown` there.
 */
export enum ApiHealthCondition {
  Offline = 'offline',
  StackMemberOffline = 'stackMemberOffline',
  StackOffline = 'stackOffline',
  SwitchPortPoeFault = 'switchPortPoeFault',
  SwitchPortPoeDenied = 'switchPortPoeDenied',
  SwitchPortFlapping = 'switchPortFlapping',
  SwitchPortPoorHealth = 'switchPortPoorHealth',
  DeviceNotRunningRightFirmwareVersion = 'deviceNotRunningRightFirmwareVersion',
  PoorClientsHealth = 'poorClientsHealth',
  UplinkFault = 'uplinkFault',
  SubOptimalThroughput = 'subOptimalThroughput',
  WatchClientOffline = 'watchClientOffline',
  HighNumberOfPskErrors = 'highNumberOfPskErrors',
  HighNumberOf8021XErrors = 'highNumberOf8021XErrors',
  NetworkLimitedAvailability = 'networkLimitedAvailability',
  WanOffline = 'wanOffline',
  WanPoorHealth = 'wanPoorHealth',
  VpnConnectionOffline = 'vpnConnectionOffline',
  DomainOffline = 'domainOffline',
}

export enum ApiConnectivityTestAction {
  Start = 'start',
  Abort = 'abort',
}

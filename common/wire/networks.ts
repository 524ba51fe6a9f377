/**
 * String enums for wired and wireless networks, their addressing, security, guest access and WAN
 * connections. Enums for related settings are kept apart even where their values overlap, so a
 * value has to be looked up in the enum that belongs to its field.
 */
export enum ApiNetworkType {
  Employee = 'employee',
  Guest = 'guest',
  Voice = 'voice',
  Video = 'video',
}

/**
 * The same values as in `ApiNetworkType`, but without `video`.
 */
export enum ApiWiredNetworkType {
  Employee = 'employee',
  Guest = 'guest',
  Voice = 'voice',
}

export enum ApiNetworkAuthentication {
  None = 'none',
  Psk = 'psk',
  Type8021X = '802.1x',
}

/**
 * `Owe` encrypts the traffic without asking for a password, whereas `Open` doesn't encrypt it.
 */
export enum ApiWirelessSecurity {
  Open = 'open',
  Wpa2 = 'wpa2',
  Wpa3 = 'wpa3',
  Owe = 'owe',
}

export enum ApiNetworkPersonality {
  Lan = 'lan',
  Wan = 'wan',
}

export enum ApiIpAssignmentScheme {
  Dhcp = 'dhcp',
  Pppoe = 'pppoe',
  Static = 'static',
  Wwan = 'wwan',
}

export enum ApiIpAddressingMode {
  Network = 'network',
  Internal = 'internal',
}

export enum ApiDnsServerMode {
  Automatic = 'automatic',
  Infrastructure = 'infrastructure',
  Custom = 'custom',
}

export enum ApiBandwidthLimitMode {
  PerClient = 'perClient',
  PerNetwork = 'perNetwork',
}

/**
 * `Allowed` is the only positive value. The others distinguish two exhausted limits from a general
 * refusal.
 */
export enum ApiAllowListState {
  Allowed = 'allowed',
  MaxEntityAllowedAllowListReached = 'maxEntityAllowedAllowListReached',
  MaxAllowedClientsReached = 'maxAllowedClientsReached',
  Forbidden = 'forbidden',
}

/**
 * The values mix several spellings, such as `AmazonTv`, `DLNA Media` and `smart-speaker`. Use them
 * unchanged and don't derive them from the member names.
 */
export enum ApiSharedServiceType {
  Airplay = 'airplay',
  Airprint = 'airprint',
  Itunes = 'itunes',
  RemoteManagement = 'remote-management',
  Sharing = 'sharing',
  Googlecast = 'googlecast',
  AmazonTv = 'AmazonTv',
  DIAL = 'DIAL',
  DLNAMedia = 'DLNA Media',
  DLNAPrint = 'DLNA Print',
  Sonos = 'sonos',
  Spotify = 'spotify',
  SmartSpeaker = 'smart-speaker',
}

export enum ApiWiredNetworkAction {
  UpdateSharedService = 'updateSharedService',
}

export enum ApiAllowListAction {
  AddToAllowList = 'addToAllowList',
  RemoveFromAllowList = 'removeFromAllowList',
}

export enum ApiExtendNetworkAction {
  JoinNetwork = 'joinNetwork',
  Map = 'map',
}

/**
 * Load balancing uses several WANs at the same time. With failover, another WAN takes over when
 * the active one fails.
 */
export enum ApiWanRedundancyMode {
  LoadBalancing = 'loadBalancing',
  Failover = 'failover',
}

export enum ApiGuestPortalType {
  InternalAuth = 'internalAuth',
  InternalAck = 'internalAck',
  External = 'external',
  Facebook = 'facebook',
}

export enum ApiSocialLogin {
  Facebook = 'facebook',
  Twitter = 'twitter',
  Linkedin = 'linkedin',
  Instagram = 'instagram',
  Weibo = 'weibo',
  Wechat = 'wechat',
}

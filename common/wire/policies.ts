/**
 * String enums for policies: their type, action and status, the sources and destinations they
 * match, and the times at which they apply. Sources and destinations have separate enums, because
 * some rules make sense on one side only.
 */
export enum ApiPolicyType {
  Network = 'network',
  Traffic = 'traffic',
  Poe = 'poe',
  PortForwarding = 'portForwarding',
  ClientTraffic = 'clientTraffic',
  NetworkRouting = 'networkRouting',
  NetworkFirewall = 'networkFirewall',
}

export enum ApiPolicyAction {
  Activate = 'activate',
  Deactivate = 'deactivate',
  Allow = 'allow',
  Block = 'block',
  Forward = 'forward',
  Restrict = 'restrict',
}

export enum ApiPolicyStatus {
  Active = 'active',
  Incomplete = 'incomplete',
  LimitExceeded = 'limitExceeded',
  NotApplicable = 'notApplicable',
}

/**
 * Five values also occur among the destinations: `internet`, `ipAddresses`, `ipAddressRange`,
 * `wiredNetwork` and `ipSubnet`. The rules that select clients exist only here.
 */
export enum ApiPolicySourceRuleType {
  AllClients = 'allClients',
  ClientMacAddresses = 'clientMacAddresses',
  Clients = 'clients',
  Internet = 'internet',
  IpAddresses = 'ipAddresses',
  IpAddressRange = 'ipAddressRange',
  Network = 'network',
  WiredNetwork = 'wiredNetwork',
  IpSubnet = 'ipSubnet',
}

/**
 * `ipAddress` and `ipAddresses` are different rules, and both have to be handled. `sameNetwork`
 * depends on the source, so it has no meaning by itself.
 */
export enum ApiPolicyDestinationRuleType {
  Domains = 'domains',
  IpAddress = 'ipAddress',
  IpAddresses = 'ipAddresses',
  IpAddressRange = 'ipAddressRange',
  WiredNetwork = 'wiredNetwork',
  ApplicationCategories = 'applicationCategories',
  Service = 'service',
  IpSubnet = 'ipSubnet',
  Internet = 'internet',
  SameNetwork = 'sameNetwork',
}

export enum ApiEntitiesSelection {
  All = 'all',
  Specific = 'specific',
}

export enum ApiApplicationCategory {
  AdultContent = 'adult-content',
  BusinessAndEconomy = 'business-and-economy',
  Education = 'education',
  ExplicitContent = 'explicit-content',
  Gaming = 'gaming',
  GovernmentAndPolitics = 'government-and-politics',
  InstantMessagingAndEmail = 'instant-messaging-and-email',
  KidsAndFamily = 'kids-and-family',
  Lifestyle = 'lifestyle',
  MaliciousAndRisk = 'malicious-and-risk',
  NewsAndMedia = 'news-and-media',
  Productivity = 'productivity',
  Shopping = 'shopping',
  SocialNetwork = 'social-network',
  SportsAndRecreation = 'sports-and-recreation',
  Streaming = 'streaming',
  Unknown = 'unknown',
  Utilities = 'utilities',
  Web = 'web',
  Wired = 'wired',
}

/**
 * `tcp-udp` is a single value for both protocols. A check whether two rules overlap has to treat
 * it as a match for `tcp` and for `udp`.
 */
export enum ApiPortForwardingProtocol {
  Tcp = 'tcp',
  Udp = 'udp',
  TcpUdp = 'tcp-udp',
}

/**
 * Three values instead of a flag: a field that isn't mandatory can be optional or not allowed at
 * all.
 */
export enum ApiPolicyRequirement {
  Optional = 'optional',
  Mandatory = 'mandatory',
  Forbidden = 'forbidden',
}

export enum ApiConfigAdvisorError {
  InvalidPrompt = 'invalidPrompt',
}

/**
 * The week starts on Monday here, whereas `Date.getDay()` returns 0 for Sunday. An index into the
 * values therefore has to be shifted: `(getDay() + 6) % 7` turns Sunday into 6 and Monday into 0.
 */
export enum ApiDay {
  Monday = 'monday',
  Tuesday = 'tuesday',
  Wednesday = 'wednesday',
  Thursday = 'thursday',
  Friday = 'friday',
  Saturday = 'saturday',
  Sunday = 'sunday',
}

/**
 * Only the last value involves a start and an end time. The other two cover the whole day.
 */
export enum ApiTimeRangePeriod {
  ActiveAllDay = 'activeAllDay',
  InactiveAllDay = 'inactiveAllDay',
  ActiveBetweenStartTimeAndEndTime = 'activeBetweenStartTimeAndEndTime',
}

export enum ApiScheduleKind {
  None = 'none',
  Simple = 'simple',
  Week = 'week',
}

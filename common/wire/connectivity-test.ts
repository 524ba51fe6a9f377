/**
 * String enums for the steps of a connectivity test and for the states and results of its DNS
 * lookup, ping and traceroute. Unlike the enums with the prefix `Api`, their member names are in
 * upper case, and the naming test in `member-of.spec.ts` doesn't cover them.
 */
export enum ConnectivityTestStepEnum {
  INIT = 'init',
  DNS_LOOKUP = 'dns-lookup',
  PING = 'ping',
  TRACEROUTE = 'traceroute',
  COMPLETE = 'complete',
  ABORT = 'abort',
}

export enum ConnectivityQualityEnum {
  GOOD = 'good',
  FAIR = 'fair',
  POOR = 'poor',
}

/**
 * The state is separate from `DnsLookupResultEnum`, so `complete` alone doesn't tell whether a
 * name was resolved. The value `abort-error` also differs from the step `abort`.
 */
export enum DnsLookupStateEnum {
  RUNNING = 'running',
  COMPLETE = 'complete',
  ABORT_ERROR = 'abort-error',
}

export enum DnsLookupResultEnum {
  SUCCESS = 'success',
  NO_SUCH_DOMAIN = 'no-such-domain',
  NO_MAPPED_IP = 'no-mapped-ip',
  TIMEOUT = 'timeout',
  SERVER_UNREACHABLE = 'server-unreachable',
}

export enum PingStateEnum {
  RUNNING = 'running',
  COMPLETE = 'complete',
  ABORT_ERROR = 'abort-error',
}

export enum PingReplyResultEnum {
  SUCCESS = 'success',
  TIMEOUT = 'timeout',
}

export enum TracerouteStateEnum {
  RUNNING = 'running',
  COMPLETE = 'complete',
  ABORT_ERROR = 'abort-error',
}

import { DateTime } from '@common/core/date-time';
import { readEach } from '@common/core/lists';
import {
  ConnectivityQualityEnum,
  ConnectivityTestStepEnum,
  DnsLookupResultEnum,
  DnsLookupStateEnum,
  PingReplyResultEnum,
  PingStateEnum,
  TracerouteStateEnum,
} from '@common/wire/connectivity-test';
import { memberOf } from '@common/wire/member-of';

interface HopReply {
  result?: string;
  ipAddress?: string;
  responseTimeInMs?: number;
}

export interface ConnectivityTestReply {
  id?: string;
  deviceId?: string;
  address?: string;
  targetIpAddress?: string;
  dnsServer?: string;
  state?: string;
  result?: string;
  dnsLookup?: { state?: string; result?: string; ipAddresses?: string[] } | null;
  ping?: {
    state?: string;
    minRttMs?: number;
    maxRttMs?: number;
    avgRttMs?: number;
    requestCount?: number;
    replyCount?: number;
  } | null;
  traceroute?: { state?: string; hopHistory?: HopReply[] } | null;
  createdTime?: number;
}

export interface StackConnectivityTestReply {
  id?: string;
  stackId?: string;
  address?: string;
  createdTime?: number;
  deviceConnectivityTest?: ConnectivityTestReply[];
}

/** A router on the path to the tested address. If `ipAddress` is missing, the router didn't respond. */
export interface TracerouteHop {
  result?: PingReplyResultEnum;
  ipAddress?: string;
  responseTimeInMs: number;
}

/** Tests whether a device can reach an address. Contains the results so far. */
export class ConnectivityTest {
  readonly id: string;
  readonly deviceId: string;
  /** As entered by the user. */
  readonly address: string;
  readonly targetIpAddress: string;
  readonly dnsServer: string;
  readonly state?: ConnectivityTestStepEnum;
  readonly result?: ConnectivityQualityEnum;
  readonly dnsLookup?: { state?: DnsLookupStateEnum; result?: DnsLookupResultEnum };
  readonly ping?: {
    state?: PingStateEnum;
    minRttMs: number;
    maxRttMs: number;
    avgRttMs: number;
    requestCount: number;
    replyCount: number;
  };
  readonly traceroute?: { state?: TracerouteStateEnum; hopHistory: TracerouteHop[] };
  readonly createdTime: DateTime;

  constructor(reply: ConnectivityTestReply) {
    const { dnsLookup, ping, traceroute } = reply;
    this.id = reply.id ?? '';
    this.deviceId = reply.deviceId ?? '';
    this.address = reply.address ?? '';
    this.targetIpAddress = reply.targetIpAddress ?? '';
    this.dnsServer = reply.dnsServer ?? '';
    this.state = memberOf(ConnectivityTestStepEnum, reply.state);
    this.result = memberOf(ConnectivityQualityEnum, reply.result);
    this.dnsLookup = dnsLookup ? readDnsLookup(dnsLookup) : undefined;
    this.ping = ping ? readPing(ping) : undefined;
    this.traceroute = traceroute ? readTraceroute(traceroute) : undefined;
    this.createdTime = new DateTime(reply.createdTime);
  }

  /** Steps that this version doesn't know count as in progress. */
  get isInProgress() {
    return this.state !== ConnectivityTestStepEnum.ABORT && this.state !== ConnectivityTestStepEnum.COMPLETE;
  }
}

function readDnsLookup({ state, result }: NonNullable<ConnectivityTestReply['dnsLookup']>) {
  return { state: memberOf(DnsLookupStateEnum, state), result: memberOf(DnsLookupResultEnum, result) };
}

function readPing(ping: NonNullable<ConnectivityTestReply['ping']>) {
  return {
    state: memberOf(PingStateEnum, ping.state),
    minRttMs: ping.minRttMs ?? 0,
    maxRttMs: ping.maxRttMs ?? 0,
    avgRttMs: ping.avgRttMs ?? 0,
    requestCount: ping.requestCount ?? 0,
    replyCount: ping.replyCount ?? 0,
  };
}

function readTraceroute({ state, hopHistory }: NonNullable<ConnectivityTestReply['traceroute']>) {
  return { state: memberOf(TracerouteStateEnum, state), hopHistory: (hopHistory ?? []).map(readHop) };
}

function readHop({ result, ipAddress, responseTimeInMs }: HopReply): TracerouteHop {
  return { result: memberOf(PingReplyResultEnum, result), ipAddress, responseTimeInMs: responseTimeInMs ?? 0 };
}

/** A connectivity test that runs on each switch of a stack. */
export class StackConnectivityTest {
  readonly id: string;
  readonly deviceStackId: string;
  readonly address: string;
  readonly createdTime: DateTime;
  readonly memberTests: ConnectivityTest[];

  constructor(reply: StackConnectivityTestReply) {
    this.id = reply.id ?? '';
    this.deviceStackId = reply.stackId ?? '';
    this.address = reply.address ?? '';
    this.createdTime = new DateTime(reply.createdTime);
    this.memberTests = readEach(reply.deviceConnectivityTest, test => new ConnectivityTest(test));
  }

  get isInProgress() {
    return this.memberTests.some(test => test.isInProgress);
  }
}

/** Returns the test that was started last. */
export function latestOf<T extends { createdTime: DateTime }>(tests: readonly T[]): T | undefined {
  return tests.reduce<T | undefined>(
    (latest, test) => (latest && latest.createdTime.compareTo(test.createdTime) >= 0 ? latest : test),
    undefined,
  );
}

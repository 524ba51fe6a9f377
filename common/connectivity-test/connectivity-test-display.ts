import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { ConnectivityResultSeverityEnum, LatencyThresholds } from '@common/health/connectivity-result-severity';
import {
  ConnectivityQualityEnum,
  ConnectivityTestStepEnum,
  DnsLookupResultEnum,
  DnsLookupStateEnum,
  PingStateEnum,
  TracerouteStateEnum,
} from '@common/wire/connectivity-test';

import { ConnectivityTest, StackConnectivityTest } from './connectivity-test';

/** What the running test is doing. `label` is a translation key, `value` is the tested address. */
export interface ProgressLine {
  label: string;
  value?: string;
  /** The resolved address if the user entered a host name. */
  ipAddress?: string;
}

export interface ResultLine {
  severity: HealthSeverityEnum;
  label: string;
  value?: string;
}

/** An intermediate result, while the test is running. `state` and `description` are translation keys. */
export interface StepLine {
  label: string;
  state: string;
  severity?: HealthSeverityEnum;
  description?: string;
}

const { GOOD, FAIR, POOR } = HealthSeverityEnum;
const TEXTS = 'connectivity-test';
const IP_ADDRESS = /^(\d{1,3}\.){3}\d{1,3}$/;

export function rateLatency(milliseconds: number): HealthSeverityEnum {
  if (milliseconds >= LatencyThresholds.LATENCY_HIGH_MS) return POOR;
  return milliseconds >= LatencyThresholds.LATENCY_MEDIUM_MS ? FAIR : GOOD;
}

export const formatLatency = (milliseconds: number) => (milliseconds < 1 ? '< 1 ms' : `${milliseconds} ms`);

const SPEEDS = new Map([
  [GOOD, 'fast'],
  [FAIR, 'slow'],
  [POOR, 'very-slow'],
]);

const LOOKUP_FAILURES: Partial<Record<DnsLookupResultEnum, string>> = {
  [DnsLookupResultEnum.NO_SUCH_DOMAIN]: `${TEXTS}.dns-lookup-error-resolve-failed`,
  [DnsLookupResultEnum.NO_MAPPED_IP]: `${TEXTS}.dns-lookup-error-no-match`,
  [DnsLookupResultEnum.SERVER_UNREACHABLE]: `${TEXTS}.dns-lookup-error-no-response`,
  [DnsLookupResultEnum.TIMEOUT]: `${TEXTS}.dns-lookup-error-no-response`,
};

const VERDICTS = {
  [ConnectivityQualityEnum.GOOD]: {
    severity: ConnectivityResultSeverityEnum.GOOD,
    icon: 'qv-checkmark-circled',
    text: `${TEXTS}.result-good`,
  },
  [ConnectivityQualityEnum.FAIR]: {
    severity: ConnectivityResultSeverityEnum.FAIR,
    icon: 'qv-alert',
    text: `${TEXTS}.result-fair`,
  },
  [ConnectivityQualityEnum.POOR]: {
    severity: ConnectivityResultSeverityEnum.POOR,
    icon: 'qv-alert',
    text: `${TEXTS}.result-poor`,
  },
};
const NO_VERDICT = { severity: ConnectivityResultSeverityEnum.UNKNOWN, icon: 'qv-alert', text: '' };

/** The texts for displaying the test of one device. */
export class DeviceConnectivityTestDisplay {
  /** Only set for members of a stack. */
  deviceDisplayName = '';
  readonly inProgress: boolean;
  readonly addressIsHostname: boolean;
  readonly progress?: ProgressLine;
  /** The intermediate result of the ping. Only set while the test is running. */
  readonly reachability?: StepLine;
  /** Only set while the traceroute is running. */
  readonly pathAnalysis?: StepLine;
  readonly summary: ResultLine[] = [];
  readonly roundtrips: { label: string; value: string }[] = [];
  readonly verdict?: { severity: ConnectivityResultSeverityEnum; icon: string; text: string };

  constructor(readonly test: ConnectivityTest) {
    const { address, state, dnsLookup, ping, traceroute } = test;
    this.inProgress = test.isInProgress;
    this.addressIsHostname = !!dnsLookup || !IP_ADDRESS.test(address);
    const isResolving =
      state === ConnectivityTestStepEnum.DNS_LOOKUP ||
      dnsLookup?.state === DnsLookupStateEnum.RUNNING ||
      state === ConnectivityTestStepEnum.INIT;
    if (this.inProgress && isResolving && this.addressIsHostname) {
      this.progress = { label: `${TEXTS}.dns-lookup-in-progress`, value: address };
    } else if (this.inProgress) {
      const ipAddress = this.addressIsHostname ? test.targetIpAddress : undefined;
      this.progress = { label: `${TEXTS}.connectivity-test-in-progress`, value: address, ipAddress };
    }
    const failure = dnsLookup?.result && LOOKUP_FAILURES[dnsLookup.result];
    if (failure)
      this.summary.push({
        severity: POOR,
        label: failure,
        value: failure.endsWith('no-response') ? test.dnsServer : address,
      });

    const isPinging = state === ConnectivityTestStepEnum.PING || ping?.state === PingStateEnum.RUNNING;
    if (ping?.state === PingStateEnum.COMPLETE) this.reachability = this.describePing(ping);
    else if (this.inProgress && isPinging && ping?.state !== PingStateEnum.ABORT_ERROR)
      this.reachability = { label: `${TEXTS}.reachability-in-progress`, state: `${TEXTS}.state-in-progress` };
    const isAnalysing =
      state === ConnectivityTestStepEnum.TRACEROUTE || traceroute?.state === TracerouteStateEnum.RUNNING;
    const hasAnalysed =
      traceroute?.state === TracerouteStateEnum.COMPLETE || traceroute?.state === TracerouteStateEnum.ABORT_ERROR;
    if (this.inProgress && isAnalysing && !hasAnalysed)
      this.pathAnalysis = { label: `${TEXTS}.trace-route-in-progress`, state: `${TEXTS}.state-in-progress` };

    if (test.result) this.verdict = VERDICTS[test.result];
    else if (state === ConnectivityTestStepEnum.ABORT) {
      this.verdict = NO_VERDICT;
      this.summary.push({ severity: POOR, label: `${TEXTS}.connectivity-test-failure` });
    }
  }

  /** Whether there are details to display: round-trip times, or routers that the traceroute has found. */
  get hasMoreDetails() {
    return this.roundtrips.length > 0 || !!this.test.traceroute?.hopHistory.length;
  }

  /**
   * Adds the results of the ping to `summary` and `roundtrips`. If the ping has found a problem and the test is still
   * running, returns the problem as an intermediate result.
   */
  private describePing({
    replyCount,
    requestCount,
    minRttMs,
    maxRttMs,
    avgRttMs,
  }: NonNullable<ConnectivityTest['ping']>): StepLine | undefined {
    const { address, targetIpAddress } = this.test;
    const running = (severity: HealthSeverityEnum, description: string): StepLine | undefined => {
      if (!this.inProgress) return undefined;
      const state = `${TEXTS}.result-${String(severity.getApiId())}`;
      return { label: `${TEXTS}.reachability-in-progress`, state, severity, description };
    };
    const target = targetIpAddress || address;
    if (!replyCount) {
      const label = `${TEXTS}.connectivity-failed-to-ip-address`;
      if (!this.inProgress) this.summary.push({ severity: POOR, label, value: target });
      return running(POOR, label);
    }
    this.roundtrips.push(
      { label: `${TEXTS}.connectivity-speed-min`, value: formatLatency(minRttMs) },
      { label: `${TEXTS}.connectivity-speed-max`, value: formatLatency(maxRttMs) },
      { label: `${TEXTS}.connectivity-speed-average`, value: formatLatency(avgRttMs) },
    );
    const intermittent = `${TEXTS}.connectivity-intermittent-to-ip-address`;
    const isIntermittent = replyCount < requestCount;
    if (isIntermittent && !this.inProgress) this.summary.push({ severity: FAIR, label: intermittent, value: target });
    const severity = rateLatency(avgRttMs);
    const speed = `${TEXTS}.connectivity-${SPEEDS.get(severity)}-to-${this.addressIsHostname ? 'hostname' : 'ip-address'}`;
    this.summary.push({ severity, label: speed, value: address });
    if (severity !== GOOD) return running(severity, speed);
    return isIntermittent ? running(FAIR, intermittent) : undefined;
  }
}

/** The texts for displaying the test of a stack, with one entry for each switch. */
export class StackConnectivityTestDisplay {
  memberDisplayList: DeviceConnectivityTestDisplay[];
  readonly deviceStackId: string;
  readonly inProgress: boolean;
  /** Whether all members resolved the host name to the same address. */
  readonly isTargetIpAddressCommon: boolean;

  constructor(test: StackConnectivityTest) {
    this.deviceStackId = test.deviceStackId;
    this.memberDisplayList = test.memberTests.map(member => new DeviceConnectivityTestDisplay(member));
    this.inProgress = this.memberDisplayList.some(({ inProgress }) => inProgress);
    const addresses = this.memberDisplayList
      .filter(({ addressIsHostname }) => addressIsHostname)
      .map(({ test: { targetIpAddress } }) => targetIpAddress);
    this.isTargetIpAddressCommon = addresses.length > 0 && new Set(addresses).size === 1;
  }

  get progress() {
    return this.memberDisplayList.find(({ progress }) => progress)?.progress;
  }

  get showLongTestWarning() {
    return this.memberDisplayList.some(({ pathAnalysis }) => pathAnalysis);
  }

  get hasMoreDetails() {
    return this.memberDisplayList.some(({ hasMoreDetails }) => hasMoreDetails);
  }
}

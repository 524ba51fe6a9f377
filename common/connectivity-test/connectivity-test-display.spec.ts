import { ConnectivityTest, ConnectivityTestReply, StackConnectivityTest } from './connectivity-test';
import {
  DeviceConnectivityTestDisplay,
  formatLatency,
  StackConnectivityTestDisplay,
} from './connectivity-test-display';

const REACHED: ConnectivityTestReply = {
  address: 'booking.example',
  targetIpAddress: '192.0.2.61',
  state: 'complete',
  result: 'fair',
  dnsLookup: { state: 'complete', result: 'success' },
  ping: { state: 'complete', minRttMs: 171, maxRttMs: 239, avgRttMs: 188, requestCount: 10, replyCount: 9 },
};
const show = (reply: ConnectivityTestReply) => new DeviceConnectivityTestDisplay(new ConnectivityTest(reply));
const linesOf = ({ summary }: DeviceConnectivityTestDisplay) =>
  summary.map(({ label, value }) => [label.replace('connectivity-test.', ''), value]);

describe('The display of a connectivity test', () => {
  it('summarises latency and packet loss', () => {
    const display = show(REACHED);
    expect(linesOf(display)).toEqual([
      ['connectivity-intermittent-to-ip-address', '192.0.2.61'],
      ['connectivity-slow-to-hostname', 'booking.example'],
    ]);
    expect(display.roundtrips.map(({ value }) => value)).toEqual(['171 ms', '239 ms', '188 ms']);
    expect([display.inProgress, display.verdict?.text, formatLatency(0)]).toEqual([
      false,
      'connectivity-test.result-fair',
      '< 1 ms',
    ]);
  });

  it('shows the reason of a failure', () => {
    expect(
      linesOf(
        show({ address: 'a.invalid', state: 'complete', result: 'poor', dnsLookup: { result: 'no-such-domain' } }),
      ),
    ).toEqual([['dns-lookup-error-resolve-failed', 'a.invalid']]);
    expect(
      linesOf(
        show({ address: '192.0.2.9', state: 'complete', result: 'poor', ping: { state: 'complete', requestCount: 5 } }),
      ),
    ).toEqual([['connectivity-failed-to-ip-address', '192.0.2.9']]);
    expect(linesOf(show({ address: '192.0.2.9', state: 'abort' }))).toEqual([['connectivity-test-failure', undefined]]);
  });

  it('shows the current step while the test is running', () => {
    expect(show({ address: 'a.example', state: 'init' }).progress).toEqual({
      label: 'connectivity-test.dns-lookup-in-progress',
      value: 'a.example',
    });
    const tracing = show({
      ...REACHED,
      state: 'traceroute',
      result: undefined,
      ping: { ...REACHED.ping, avgRttMs: 9, replyCount: 10 },
    });
    expect([tracing.progress?.ipAddress, tracing.pathAnalysis?.label, tracing.reachability]).toEqual([
      '192.0.2.61',
      'connectivity-test.trace-route-in-progress',
      undefined,
    ]);
  });

  it('detects whether all members of a stack resolved the host name to the same address', () => {
    const stack = (...targets: string[]) =>
      new StackConnectivityTestDisplay(
        new StackConnectivityTest({
          deviceConnectivityTest: targets.map(targetIpAddress => ({ ...REACHED, targetIpAddress })),
        }),
      ).isTargetIpAddressCommon;
    expect([stack('192.0.2.1', '192.0.2.1'), stack('192.0.2.1', '192.0.2.2')]).toEqual([true, false]);
  });
});

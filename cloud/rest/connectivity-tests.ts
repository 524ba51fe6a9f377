/** Endpoints for connectivity tests and cable tests. */
import Type, { type Static } from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import {
  ConnectivityQualityEnum as Quality,
  ConnectivityTestStepEnum as Step,
  DnsLookupResultEnum,
} from '@common/wire/connectivity-test';
import { ApiConnectivityTestAction } from '@common/wire/health';
import { ApiCableTestResult, ApiCableTestState } from '@common/wire/ports';
import { nowInSeconds } from '../model/alerts';
import { seededRandom, seedOf } from '../model/network/random';
import { snapshotOf } from '../model/network/changes';
import { type Device, portOf } from '../model/network/device';
import type { ConnectivityTest } from '../model/network/network';
import type { Site } from '../model/sites';
import { conflict, notFound } from '../http-error';
import { deviceOf } from './inventory';
import { listOf, type Rest, type SiteCall } from './rest';
import { stackOf } from './stacks';

const Address = Type.Object({ address: Type.String({ minLength: 1, maxLength: 255 }) });
const TestId = Type.Object({ testId: Type.String() });

/** The start of each step, in seconds after the start of the test. Last step first. */
const STEPS: [Step, number][] = [
  [Step.COMPLETE, 14],
  [Step.TRACEROUTE, 8],
  [Step.PING, 3],
  [Step.DNS_LOOKUP, 1],
  [Step.INIT, 0],
];
/**
 * One ping is sent per second, and the five seconds between the start of PING at 3 and of
 * TRACEROUTE at 8 leave room for exactly this many. Change it together with STEPS.
 */
const PINGS = 5;
/**
 * One hop is reported per second from second 8 on, so the sixth appears at second 13, just before
 * the test completes at 14.
 */
const HOPS = 6;
const CABLE_TEST_SECONDS = 6;

/**
 * A stored test holds only its target, devices and times. Results are derived from the elapsed
 * seconds whenever a test is read, so polling a GET endpoint is what makes a test appear to
 * progress.
 */
export function connectivityTests(rest: Rest): void {
  const permission = ApiSitePermission.ConnectivityTestExecuteAll;

  rest.site.get('connectivityTest/:deviceId', call => {
    const device = deviceOf(call);
    return listOf(
      call.site.network.connectivityTests
        .filter(test => test.devices.length === 1 && test.devices[0] === device)
        .map(test => testRecord(call.site, test, device)),
    );
  });

  rest.site.action(
    'connectivityTest/:deviceId',
    ApiConnectivityTestAction.Start,
    { permission, body: Address },
    call => {
      const device = deviceOf(call);
      return testRecord(call.site, start(call.site, [device], call.body), device);
    },
  );

  rest.site.action('connectivityTest/:deviceId', ApiConnectivityTestAction.Abort, { permission, body: TestId }, call =>
    testRecord(call.site, abort(call), deviceOf(call)),
  );

  // Gives one record per device in the test. Those are the members that were up at the start,
  // which can be fewer than the members of the stack.
  const stackTest = (site: Site, test: ConnectivityTest) => ({
    id: test.id,
    stackId: test.stackId,
    address: test.address,
    createdTime: test.createdTime,
    deviceConnectivityTest: test.devices.map(device => testRecord(site, test, device)),
  });

  rest.site.get('stackConnectivityTest/:stackId', call => {
    const { id } = stackOf(call);
    // Tests of single devices are stored without a stackId, so they never match here.
    return listOf(
      call.site.network.connectivityTests
        .filter(({ stackId }) => stackId === id)
        .map(test => stackTest(call.site, test)),
    );
  });

  rest.site.action(
    'stackConnectivityTest/:stackId',
    ApiConnectivityTestAction.Start,
    { permission, body: Address },
    call => {
      const { id, members } = stackOf(call);
      return stackTest(call.site, start(call.site, members, call.body, id));
    },
  );

  rest.site.action(
    'stackConnectivityTest/:stackId',
    ApiConnectivityTestAction.Abort,
    { permission, body: TestId },
    call => stackTest(call.site, abort(call)),
  );

  rest.site.post(
    'cableTest/:deviceId',
    { permission: ApiSitePermission.CableTestExecuteAll, body: Type.Object({ portNumber: Type.Integer() }) },
    call => {
      const device = deviceOf(call);
      if (!portOf(device, call.body.portNumber)) throw notFound('Port');
      if (!snapshotOf(call.site).isUp(device)) throw conflict('The device is offline');
      // The map has one entry per device, so a new cable test replaces the device's previous one,
      // even if that was for another port.
      call.site.network.cableTests.set(device, { portNumber: call.body.portNumber, createdTime: nowInSeconds() });
      return cableTestRecord(call.site, device);
    },
  );

  rest.site.get('cableTest/:deviceId', call => {
    const device = deviceOf(call);
    // The list has at most one entry. The check must come first, because cableTestRecord relies on
    // an entry being there.
    return listOf(call.site.network.cableTests.has(device) ? [cableTestRecord(call.site, device)] : []);
  });
}

/**
 * Creates and stores one test for all given devices that are up. It fails with a conflict only
 * when none of them is up, so a stack with one member offline can still be tested.
 */
function start(site: Site, devices: Device[], { address }: Static<typeof Address>, stackId?: string): ConnectivityTest {
  const { connectivityTests } = site.network;
  const running = devices.filter(snapshotOf(site).isUp);
  if (!running.length) throw conflict('The device is offline');
  // The id comes from the length of the list: with two tests stored, the next is test-3. Ids stay
  // unique as long as tests are only appended.
  const test = {
    id: `test-${connectivityTests.length + 1}`,
    stackId,
    devices: running,
    address,
    createdTime: nowInSeconds(),
  };
  connectivityTests.push(test);
  return test;
}

function abort({ site, body }: SiteCall & { body: Static<typeof TestId> }): ConnectivityTest {
  const test = site.network.connectivityTests.find(({ id }) => id === body.testId);
  if (!test) throw notFound('Test');
  // Keeps the first abort time, so a repeated abort doesn't let the frozen results advance.
  test.abortedTime ??= nowInSeconds();
  return test;
}

/**
 * An address of this form is its own target: testRecord leaves out the DNS section for it and
 * derives no other address.
 */
const isIpAddress = (address: string) => /^(\d{1,3}\.){3}\d{1,3}$/.test(address);

/** Returns the response time of a destination. Addresses that begin with "slow" or "satellite" respond late. */
function responseTimeOf(address: string): number {
  // The address is the seed, so the spread depends on the destination and not on the device or the
  // test. If the random value is 0.5, the spread is 20: a plain address takes 28 ms, a "slow" one
  // 200 and a "satellite" one 580, which qualityOf rates as good, fair and poor.
  const spread = Math.round(40 * seededRandom(seedOf(address), 1));
  if (address.startsWith('satellite')) return 560 + spread;
  return (address.startsWith('slow') ? 180 : 8) + spread;
}

/** Whether a destination never responds: addresses that begin with "silent", and a range reserved for documentation. */
const isUnreachable = (address: string) => address.startsWith('silent') || address.startsWith('192.0.2.');

/**
 * Both limits belong to the worse rating: 400 is poor, 399 and 150 are fair, 149 is good.
 */
const qualityOf = (milliseconds: number) =>
  milliseconds >= 400 ? Quality.POOR : milliseconds >= 150 ? Quality.FAIR : Quality.GOOD;

/** Returns the results so far. Addresses that end with ".invalid" can't be resolved. */
function testRecord(site: Site, { id, address, createdTime, abortedTime }: ConnectivityTest, device: Device): object {
  const snapshot = snapshotOf(site);
  // For an aborted test the time stops at the abort, which freezes every result derived from it
  // below.
  const elapsed = (abortedTime ?? snapshot.time) - createdTime;
  const hasStarted = (step: Step) => elapsed >= STEPS.find(([name]) => name === step)![1];
  // A step ends when the next one starts, so its state is read from the start of its successor. At
  // 5 seconds the DNS lookup is complete, since PING began at 3, while the ping is still running,
  // or ends in abort-error if the test was aborted then.
  const stateBefore = (next: Step) =>
    hasStarted(next) ? 'complete' : abortedTime === undefined ? 'running' : 'abort-error';
  const isResolvable = !address.endsWith('.invalid');
  const isReachable = isResolvable && !isUnreachable(address);
  // A name that can't be resolved leaves nothing to ping or trace, so such a test is complete as
  // soon as the lookup ends, at 3 seconds instead of 14.
  const isComplete = hasStarted(Step.COMPLETE) || (!isResolvable && hasStarted(Step.PING));
  // Relies on STEPS being sorted with the last step first: at 9 seconds the first match is
  // TRACEROUTE, although PING and INIT have started too. The INIT entry at 0 guarantees a match as
  // long as the elapsed time isn't negative.
  const currentStep = isComplete ? Step.COMPLETE : STEPS.find(([, start]) => elapsed >= start)![0];
  // A host name gets a made-up address that is seeded by the name. A random value of 0.5 gives 1 +
  // 125 = 126 as the last number; adding 1 keeps it from being 0.
  const targetIpAddress = isIpAddress(address)
    ? address
    : `198.51.100.${1 + Math.floor(seededRandom(seedOf(address)) * 250)}`;
  const responseTime = responseTimeOf(address);

  const dnsResult = isResolvable
    ? { result: DnsLookupResultEnum.SUCCESS, ipAddresses: [targetIpAddress] }
    : { result: DnsLookupResultEnum.NO_SUCH_DOMAIN };
  // Gives 1 ping at 3 seconds and 5 at 7 seconds, then stays at 5. Earlier than 3 seconds the
  // value would be 0 or less, but the record uses it only once PING has started.
  const pings = Math.min(PINGS, elapsed - 2);
  // An unreachable destination still has its requests counted, but gets no replies and no
  // round-trip times.
  const pingResult = isReachable
    ? { replyCount: pings, minRttMs: responseTime - 3, maxRttMs: responseTime + 6, avgRttMs: responseTime }
    : { replyCount: 0 };
  // Hop 3, counted from 0, times out even on a working route; for an unreachable destination, so
  // does every hop after it. Otherwise the last hop is the target, and times grow evenly: for a
  // response time of 60 ms, hop 0 takes 10 and hop 5 takes 60.
  const hopRecord = (_: unknown, hop: number) =>
    hop === 3 || (!isReachable && hop > 3)
      ? { result: 'timeout' }
      : {
          result: 'success',
          ipAddress: hop === HOPS - 1 ? targetIpAddress : `192.0.2.${10 * hop + 1}`,
          responseTimeInMs: Math.round((responseTime * (hop + 1)) / HOPS),
        };

  // Each section is left out until its step has started, so an aborted test shows just the steps
  // it reached. A completed test of an unreachable destination is rated poor, whatever its
  // computed response time.
  return {
    id,
    deviceId: device.id,
    address,
    createdTime,
    dnsServer: '9.9.9.9',
    state: abortedTime === undefined ? currentStep : Step.ABORT,
    ...(isComplete && { result: isReachable ? qualityOf(responseTime) : Quality.POOR }),
    ...(!isIpAddress(address) &&
      hasStarted(Step.DNS_LOOKUP) && {
        dnsLookup: { state: stateBefore(Step.PING), ...(hasStarted(Step.PING) && dnsResult) },
      }),
    ...(isResolvable &&
      hasStarted(Step.PING) && {
        targetIpAddress,
        ping: { state: stateBefore(Step.TRACEROUTE), requestCount: pings, ...pingResult },
      }),
    ...(isResolvable &&
      hasStarted(Step.TRACEROUTE) && {
        traceroute: {
          state: stateBefore(Step.COMPLETE),
          hopHistory: Array.from({ length: Math.min(HOPS, elapsed - 7) }, hopRecord),
        },
      }),
  };
}

/**
 * Derives the state and findings from the stored port number and start time. The port is expected
 * to exist, which the POST endpoint checks before it stores a test.
 */
function cableTestRecord({ network }: Site, device: Device): object {
  const { portNumber, createdTime } = network.cableTests.get(device)!;
  const port = portOf(device, portNumber)!;
  const isComplete = nowInSeconds() - createdTime >= CABLE_TEST_SECONDS;
  // A device or client assigned to the port counts as a cable, whether or not it is online at the
  // moment.
  const isPlugged = !!port.peer || network.clients.some(client => client.port === port);
  // Seeded by device and port rather than by test. A random value of 0.5 gives 5 + 30 = 35 metres,
  // reported as a length of 35 to 45 for a good cable, or as the distance to the fault for an open
  // pair.
  const metres = 5 + Math.round(60 * seededRandom(device.seed, portNumber));
  // The order matters: an empty port reports no cable even if it is marked as flapping. The
  // findings are worked out at once but added to the record only when the test is complete.
  const findings = !isPlugged
    ? { result: ApiCableTestResult.NoCable }
    : port.detection === 'flapping'
      ? { result: ApiCableTestResult.OpenPair, distanceToFault: metres }
      : { result: ApiCableTestResult.Good, minCableLength: metres, maxCableLength: metres + 10 };
  // The start time is part of the id, so a later test of the same port can be told from an earlier
  // one.
  return {
    id: `${device.id}-${portNumber}-${createdTime}`,
    deviceId: device.id,
    portNumber,
    createdTime,
    state: isComplete ? ApiCableTestState.Complete : ApiCableTestState.InProgress,
    ...(isComplete && findings),
  };
}

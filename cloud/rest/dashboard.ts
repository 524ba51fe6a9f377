/** Endpoints for the key figures of a site, now and over the last 24 hours. */
import { ApiDeviceType } from '@common/wire/devices';
import { ApiAlertSeverity } from '@common/wire/health';
import { ApiPolicyStatus, type ApiApplicationCategory } from '@common/wire/policies';
import { ApiThreatAction } from '@common/wire/security';
import { alertCounters, entityOf } from '../model/alerts';
import { capabilitiesOf } from '../model/capabilities';
import { snapshotOf } from '../model/network/changes';
import { usageOf } from '../model/network/applications';
import { modelOf } from '../model/network/device';
import { type Flow, HISTORY_SECONDS, type Snapshot, historyOf, PERIOD_SECONDS, sum } from '../model/network/snapshot';
import type { Client } from '../model/network/network';
import { statusOf } from '../model/network/policies';
import { threatsOf } from '../model/network/threats';
import { trendOf } from '../model/site-health';
import type { Rest } from './rest';
import { alertSummary } from './sites';

/**
 * Each handler takes one snapshot and hands it to the counting helpers, so the figures for
 * devices, clients, networks and policies in a response belong together. Alert figures and the
 * score trend are read from the site itself.
 */
export function dashboard(rest: Rest): void {
  rest.site.get('dashboard', ({ site }) => {
    const snapshot = snapshotOf(site);
    const { network, health } = snapshot;
    // Computed once because the networks section and the WAN section both report it.
    const usage = usageHistory(snapshot);
    // The WAN and threat sections are missing altogether, not empty, when the network has no
    // advanced gateway. In the WAN history, periods in which the site was offline have the health
    // 'none' instead of a rating.
    return {
      historyDurationSeconds: HISTORY_SECONDS,
      healthOverview: {
        currentScore: health.score,
        scoreTrend: trendOf(site),
        samplePeriodSeconds: PERIOD_SECONDS,
        historicalScore: historyOf(snapshot).map(({ time, health: { score } }) => ({
          sampleTime: time,
          healthScore: score,
        })),
      },
      alertsOverview: alertCounters(site.alerts),
      devicesOverview: { ...health.countersOf('devices'), ...deviceCounters(snapshot) },
      networksOverview: {
        ...health.countersOf('networks'),
        ...networkCounters(snapshot),
        samplePeriodSeconds: PERIOD_SECONDS,
        historicalNetworksUsage: usage,
      },
      ...(network.hasAdvancedGateway && {
        wansOverview: {
          ...health.countersOf('wans'),
          wansOverview: network.wans.map(wan => ({
            id: wan.id,
            name: wan.settings.name,
            status: snapshot.isWanUp(wan) ? 'up' : 'down',
            isUplink: snapshot.trafficShareOf(wan) > 0,
            connectionType: wan.linkType,
            priority: wan.priority,
            historicalHealths: historyOf(snapshot).map(past => ({
              sampleTime: past.time,
              health: past.isSiteOnline ? past.health.of(wan) : 'none',
            })),
          })),
          samplePeriodSeconds: PERIOD_SECONDS,
          historicalNetworksUsage: usage,
        },
      }),
      clientsOverview: clientCounters(snapshot),
      applicationsOverview: applications(snapshot),
      policiesOverview: policyCounters(snapshot),
      ...(network.hasAdvancedGateway && { securityThreatsOverview: threatCounters(snapshot) }),
    };
  });

  rest.site.get('landingPage', ({ site }) => {
    const snapshot = snapshotOf(site);
    const { network } = snapshot;
    const { wirelessNetworks, inactiveWirelessNetworks, wiredNetworks, inactiveWiredNetworks } =
      networkCounters(snapshot);
    const { totalCount, activeCount } = policyCounters(snapshot);
    // The wireless and wired counts below split this list by whether a client has a radio or a
    // port.
    const connected = network.clients.filter(snapshot.isConnected);
    // A stack counts as one entity and its members are left out of the second list. One stack of
    // three switches plus two single devices gives 3 entities, while deviceCount, which takes the
    // devices one by one, gives 5.
    const entities = [
      ...network.stacks.map(stack => snapshot.isStackUp(stack)),
      ...network.devices.filter(({ stack }) => !stack).map(snapshot.isUp),
    ];
    const { shouldShowWiredNetworks, shouldShowWirelessNetworks } = capabilitiesOf(site);
    const rate = sum(network.clients.map(snapshot.rateOf));
    // Sums over all clients and not just the connected ones, so that traffic of clients that have
    // since disconnected isn't lost.
    const volume = sum(network.clients.map(snapshot.volumeOf));
    // Networks are counted as configured and inactive, so the active figures are differences: 4
    // configured with 1 inactive gives 3 active.
    return {
      siteName: site.name,
      ...alertSummary(site),
      wirelessClientsCount: connected.filter(({ radio }) => radio).length,
      wiredClientsCount: connected.filter(({ port }) => port).length,
      currentNetworkThroughputInBitsPerSecond: rate.down + rate.up,
      totalDataTransferredDuringLast24HoursInBytes: volume.down + volume.up,
      isApplicationDataAvailable: true,
      noWirelessNetwork: !wirelessNetworks,
      configuredWiredNetworksCount: wiredNetworks,
      currentlyActiveWiredNetworksCount: wiredNetworks - inactiveWiredNetworks,
      configuredWirelessNetworksCount: wirelessNetworks,
      currentlyActiveWirelessNetworksCount: wirelessNetworks - inactiveWirelessNetworks,
      shouldShowWiredNetworks,
      shouldShowWirelessNetworks,
      deviceEntitiesCount: entities.length,
      deviceEntitiesUpCount: entities.filter(isUp => isUp).length,
      deviceCount: network.devices.length,
      deviceUpCount: network.devices.filter(snapshot.isUp).length,
      configuredPoliciesCount: totalCount,
      currentlyActivePoliciesCount: activeCount,
    };
  });

  rest.site.get('health', ({ site }) => {
    const snapshot = snapshotOf(site);
    // The current and the past samples go through the same function, so they have the same form
    // and can be compared directly.
    return {
      historyDurationSeconds: HISTORY_SECONDS,
      samplePeriodSeconds: PERIOD_SECONDS,
      currentHealth: healthSample(snapshot),
      historicalHealths: historyOf(snapshot).map(past => ({ sampleTime: past.time, health: healthSample(past) })),
    };
  });
}

/**
 * Each name serves as a key of the response, as the argument of countersOf and as an index into
 * the conditions. The literal types from "as const" are what let the compiler check that use.
 */
const GROUPS = ['clients', 'devices', 'networks', 'wans'] as const;

/**
 * Builds the sample for the moment of the given snapshot, which can be the present or a past
 * period.
 */
function healthSample(snapshot: Snapshot): object {
  const { health, isSiteOnline } = snapshot;
  // When the site was offline, the sample has only the score. Readers of the response must expect
  // the alerts, counters and conditions to be missing.
  if (!isSiteOnline) return { healthScore: health.score };
  return {
    healthScore: health.score,
    alerts: {
      activeAlerts: snapshot.alerts.map(({ id, type, severity, about }) => {
        // An alert that isn't about a particular entity is attributed to the site, so that
        // entityId and entityName are always filled in.
        const entity = entityOf(about) ?? snapshot.site;
        return { id, type, severity, entityId: entity.id, entityName: entity.name };
      }),
      count: alertCounters(snapshot.alerts.map(({ clearedTime: _, ...alert }) => alert)),
    },
    ...Object.fromEntries(
      GROUPS.map(group => [group, { counters: health.countersOf(group), conditions: health.conditions[group] }]),
    ),
    site: { conditions: health.conditions.site },
  };
}

function deviceCounters(snapshot: Snapshot): object {
  const { devices, stacks } = snapshot.network;
  // Stack members are left out of the counts per device type, because they are represented by
  // their stack in the stacks count. Without this filter they would be counted twice.
  const single = devices.filter(({ stack }) => !stack);
  // Takes one flag per device or stack: true, true, false gives 2 online and 1 offline. An empty
  // list gives 0 for both.
  const count = (isUp: boolean[]) => ({ online: isUp.filter(up => up).length, offline: isUp.filter(up => !up).length });
  // Without isRouter, the role of the device is ignored. Access points are counted in two calls,
  // split by whether the device is the site's gateway, so each one falls into exactly one of
  // accessPoints and wifiRouters.
  const ofType = (type: ApiDeviceType, isRouter?: boolean) =>
    count(
      single
        .filter(
          device => modelOf(device).type === type && (isRouter === undefined || device.isSiteGateway === isRouter),
        )
        .map(snapshot.isUp),
    );
  return {
    accessPoints: ofType(ApiDeviceType.AccessPoint, false),
    wifiRouters: ofType(ApiDeviceType.AccessPoint, true),
    switches: ofType(ApiDeviceType.Switch),
    gateways: ofType(ApiDeviceType.Gateway),
    stacks: count(stacks.map(stack => snapshot.isStackUp(stack))),
  };
}

/**
 * Shared by the dashboard and the landing page. isNetworkActive is taken out of the snapshot and
 * called on its own, so it must work without "this".
 */
function networkCounters({ network, isNetworkActive }: Snapshot) {
  const inactive = (networks: { id: string }[]) => networks.filter(({ id }) => !isNetworkActive(id)).length;
  return {
    wirelessNetworks: network.wireless.length,
    inactiveWirelessNetworks: inactive(network.wireless),
    wiredNetworks: network.wired.length,
    inactiveWiredNetworks: inactive(network.wired),
  };
}

function clientCounters(snapshot: Snapshot): object {
  // Periods in which the site was offline are left out, since their zeros would pull down the
  // average.
  const past = historyOf(snapshot).filter(({ isSiteOnline }) => isSiteOnline);
  // The past is counted over the clients that the network has now, so a client that is no longer
  // in that list is missing from the earlier totals too.
  const counter = (belongs: (client: Client) => boolean) => {
    const clients = snapshot.network.clients.filter(belongs);
    const connected = clients.filter(snapshot.isConnected);
    // The present count comes first, so the list is never empty: the average can't divide by zero
    // and the maximum is always a real count. With 4 clients now and 2 and 3 in the past, the
    // average is 3 and the maximum 4.
    const totals = [connected.length, ...past.map(one => clients.filter(one.isConnected).length)];
    return {
      total: connected.length,
      average: Math.round(totals.reduce((all, total) => all + total, 0) / totals.length),
      maximum: Math.max(...totals),
      ...snapshot.health.countersOf('clients', client => belongs(client as Client)),
    };
  };
  return {
    totalClient: counter(() => true),
    wiredClient: counter(({ port }) => !!port),
    wirelessClient: counter(({ radio }) => !!radio),
  };
}

function usageHistory(snapshot: Snapshot): object[] {
  const { clients } = snapshot.network;
  // Split once, before the loop over the periods, because the split doesn't depend on the period.
  const [wired, wireless] = [clients.filter(({ port }) => port), clients.filter(({ radio }) => radio)];
  return snapshot.periods.map(period => {
    const wiredVolume = sum(wired.map(client => snapshot.volumeIn(client, period)));
    const wirelessVolume = sum(wireless.map(client => snapshot.volumeIn(client, period)));
    // A period is a running number, not a time. Multiplying it by the length of a period gives the
    // sample time in seconds.
    return {
      sampleTime: period * PERIOD_SECONDS,
      wiredDownstreamDataTransferredInBytes: wiredVolume.down,
      wiredUpstreamDataTransferredInBytes: wiredVolume.up,
      wirelessDownstreamDataTransferredInBytes: wirelessVolume.down,
      wirelessUpstreamDataTransferredInBytes: wirelessVolume.up,
    };
  });
}

const transferred = ({ down, up }: Flow) => ({
  downstreamDataTransferredInBytes: down,
  upstreamDataTransferredInBytes: up,
});

function applications(snapshot: Snapshot): object {
  // Several applications can share a category, so their flows are added up. The first one of a
  // category is added to a zero flow: 10 down and then 5 down in the same category give 15.
  const byCategory = new Map<ApiApplicationCategory, Flow>();
  for (const usage of usageOf(snapshot))
    byCategory.set(usage.category, sum([byCategory.get(usage.category) ?? { down: 0, up: 0 }, usage]));
  // The total is summed from the categories, so it always matches the breakdown that is listed
  // with it.
  return {
    applicationsTotal: {
      ...transferred(sum([...byCategory.values()])),
      transferredDataByCategory: [...byCategory].map(([applicationCategory, flow]) => ({
        applicationCategory,
        ...transferred(flow),
      })),
    },
    applicationsDataPending: false,
  };
}

function policyCounters({ network: { policies } }: Snapshot) {
  // A policy must be both enabled and in the Active status; a disabled one is not counted as
  // active, whatever its status.
  const isActive = (policy: (typeof policies)[number]) =>
    policy.isEnabled && statusOf(policy) === ApiPolicyStatus.Active;
  const count = (list: typeof policies) => ({ totalCount: list.length, activeCount: list.filter(isActive).length });
  // The types are collected from the existing policies, so a type without policies has no entry,
  // and a network without policies gives an empty list.
  const types = [...new Set(policies.map(({ policyType }) => policyType))];
  return {
    ...count(policies),
    policiesCounters: types.map(policyType => ({
      policyType,
      ...count(policies.filter(policy => policy.policyType === policyType)),
    })),
  };
}

function threatCounters(snapshot: Snapshot): object {
  const threats = threatsOf(snapshot);
  const count = (list: typeof threats) => {
    // Every action other than Block counts as allowed. Of 5 threats with 2 blocked, 3 are allowed,
    // so the two figures always add up to the length of the list.
    const blocked = list.filter(({ action }) => action === ApiThreatAction.Block).length;
    return { totalSecurityThreatBlocked: blocked, totalSecurityThreatAllowed: list.length - blocked };
  };
  const categories = [...new Set(threats.map(({ signature }) => signature.category))];
  // The severities are a fixed list and appear even with zero threats, whereas only categories
  // that occur in the threats are listed. The overall figure covers blocked threats only.
  return {
    totalSecurityThreatBlocked: count(threats).totalSecurityThreatBlocked,
    totalSecurityThreatPerSeverity: [
      ApiAlertSeverity.Critical,
      ApiAlertSeverity.Major,
      ApiAlertSeverity.Minor,
      ApiAlertSeverity.Info,
    ].map(severity => ({
      severity,
      ...count(threats.filter(({ signature }) => signature.severity === severity)),
    })),
    totalSecurityThreatPerCategory: categories.map(category => ({
      classification: { category },
      ...count(threats.filter(({ signature }) => signature.category === category)),
    })),
  };
}

import {
  ApiEventAttributeKey,
  ApiEventCategory,
  ApiEventOrigin,
  ApiEventState,
  ApiEventType,
} from '@common/wire/events';
import type { Account } from './accounts';
import { nowInSeconds } from './alerts';
import { snapshotOf } from './network/changes';
import { deviceOf } from './network/snapshot';
import { nameOf, stackNameOf } from './network/device';
import { clientNameOf } from './network/network';
import type { SiteEvent } from './site-event';
import type { Site } from './sites';

type Named = NonNullable<SiteEvent['source']>;

const MAX_EVENTS = 1000;

/** Returns the ID and name of a site's device, client, network or other entity. */
export function findEntity({ network }: Site, id: string): Named | undefined {
  const device = network.device(id);
  if (device) return { id, name: nameOf(device) };
  const stack = network.stack(id);
  if (stack) return { id, name: stackNameOf(stack) };
  const client = network.client(id);
  if (client) return { id, name: clientNameOf(client) };
  const wireless = network.wirelessNetwork(id);
  if (wireless) return { id, name: wireless.settings.networkName };
  const wired = network.wiredNetwork(id);
  if (wired) return { id, name: wired.settings.wiredNetworkName };
  const wan = network.wans.find(one => one.id === id);
  if (wan) return { id, name: wan.settings.name };
  const schedule = network.schedules.find(one => one.id === id);
  return schedule && { id, name: schedule.name };
}

/** Logs an action of the user. */
export function logAction(
  site: Site,
  account: Account,
  action: Pick<SiteEvent, 'event' | 'category' | 'source' | 'attributes'>,
): void {
  const events = (site.events ??= []);
  events.push({
    id: `action-${site.id}-${nowInSeconds()}-${events.length}`,
    type: ApiEventOrigin.User,
    state: ApiEventState.Success,
    account: account.email,
    occurrenceTime: nowInSeconds(),
    ...action,
  });
  if (events.length > MAX_EVENTS) events.shift();
}

/** Returns the actions of users and the events of the network. */
export function eventsOf(site: Site): SiteEvent[] {
  return [...(site.events ?? []), ...clientConnections(site), ...lostConnections(site), ...installations(site)];
}

/** Returns an event for each connected wireless client, with the time, access point and network of the connection. */
function clientConnections(site: Site): SiteEvent[] {
  const snapshot = snapshotOf(site);
  return site.network.clients
    .filter(client => client.radio && snapshot.isConnected(client))
    .map(client => {
      const device = deviceOf(client);
      const network = site.network.wirelessNetwork(client.radio!.networkId);
      return {
        id: `arrival-${client.id}`,
        event: ApiEventType.ClientConnected,
        category: ApiEventCategory.Client,
        type: ApiEventOrigin.System,
        state: ApiEventState.Success,
        occurrenceTime: snapshot.time - snapshot.stateSecondsOf(client),
        source: { id: client.id, name: clientNameOf(client) },
        attributes: [
          { key: ApiEventAttributeKey.Device, valueStr: nameOf(device), id: device.id },
          ...(network
            ? [{ key: ApiEventAttributeKey.Network, valueStr: network.settings.networkName, id: network.id }]
            : []),
        ],
      };
    });
}

function lostConnections({ id: siteId, name, alerts }: Site): SiteEvent[] {
  return alerts.flatMap(({ id, about, raisedTime }) => {
    if (!about?.domain) return [];
    return {
      id: `lost-${id}`,
      event: ApiEventType.DomainConnectionLost,
      category: ApiEventCategory.Site,
      type: ApiEventOrigin.System,
      state: ApiEventState.Failure,
      occurrenceTime: raisedTime,
      source: { id: siteId, name },
      attributes: [{ key: ApiEventAttributeKey.Domain, valueStr: about.domain.name, id: about.domain.id }],
    };
  });
}

function installations({ id, name, maintenance: { lastUpdateTime, currentVersion } }: Site): SiteEvent[] {
  return [
    {
      id: `software-${lastUpdateTime}`,
      event: ApiEventType.SoftwareUpdateCompleted,
      category: ApiEventCategory.Site,
      type: ApiEventOrigin.System,
      state: ApiEventState.Success,
      occurrenceTime: lastUpdateTime,
      source: { id, name },
      attributes: [{ key: ApiEventAttributeKey.Value, valueStr: currentVersion }],
    },
  ];
}

/** Endpoints for the usage of applications, and for blocking them. */
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiApplicationCategory } from '@common/wire/policies';
import { applicationsIn, type CategoryUsage, usageOf } from '../model/network/applications';
import { snapshotOf } from '../model/network/changes';
import { type Snapshot, sum } from '../model/network/snapshot';
import { clientNameOf } from '../model/network/network';
import { BLOCKABLE, trafficPolicyOn } from '../model/network/policies';
import { badRequest } from '../http-error';
import { effectivePolicyRecord } from './policies';
import { listOf, type Rest } from './rest';
import { oneOf } from '../validation';

const Category = oneOf(ApiApplicationCategory);
const Ids = Type.Array(Type.String());

export function applications(rest: Rest): void {
  rest.site.get('applicationCategoryUsage', ({ site }) => {
    const snapshot = snapshotOf(site);
    // Usage arrives per client and is merged per category and displayed network. Two clients that
    // use the same category on one network end up in one record, while the same category on
    // another network gets its own.
    const groups = new Map<string, CategoryUsage[]>();
    for (const usage of usageOf(snapshot)) {
      const key = `${usage.category} ${networkOf(snapshot, usage).id}`;
      // Creates the group with its first entry, so no group is ever empty. usageRecord depends on
      // that when it reads the first element.
      groups.set(key, [...(groups.get(key) ?? []), usage]);
    }
    return { ...listOf([...groups.values()].map(usage => usageRecord(snapshot, usage))), pendingAvailability: false };
  });

  rest.site.action(
    'applicationCategoryUsage',
    'updateNetworksApplicationBlockStatus',
    {
      permission: ApiSitePermission.ApplicationCategoryUsageExecuteUpdateNetworksApplicationBlockStatus,
      body: Type.Object({
        networksApplicationBlockStatus: Type.Object({
          applicationCategory: Category,
          blockedNetworkIds: Ids,
          unblockedNetworkIds: Ids,
        }),
      }),
    },
    ({ site: { network }, body: { networksApplicationBlockStatus: status } }) => {
      // Blocking runs before unblocking, so a network that appears in both lists ends up
      // unblocked. Networks in neither list keep their setting, and so do the other categories.
      for (const id of status.blockedNetworkIds) network.blockedApplicationsOf(id).add(status.applicationCategory);
      for (const id of status.unblockedNetworkIds) network.blockedApplicationsOf(id).delete(status.applicationCategory);
    },
  );

  rest.site.action(
    'applicationCategoryUsage',
    'updateApplicationsBlockedForNetwork',
    {
      permission: ApiSitePermission.ApplicationCategoryUsageExecuteUpdateApplicationsBlockedForNetwork,
      body: Type.Object({
        applicationsBlockedForNetwork: Type.Object({
          networkId: Type.String(),
          blockedApplicationCategories: Type.Array(Category),
        }),
      }),
    },
    ({ site: { network }, body: { applicationsBlockedForNetwork: blocked } }) => {
      // The request holds the complete selection for one network, unlike the action above, which
      // changes one category on several networks. The old set is emptied first, so a category that
      // is left out becomes unblocked, and an empty list unblocks them all.
      const categories = network.blockedApplicationsOf(blocked.networkId);
      categories.clear();
      for (const category of blocked.blockedApplicationCategories) categories.add(category);
    },
  );

  // Lists usage per client and category without merging it. The key in the path is the displayed
  // name of a network, not its id, or allNetworks for no restriction.
  rest.site.get('stats/:networkKey/client/usage', ({ site, params, query }) => {
    const snapshot = snapshotOf(site);
    const { networkKey } = params;
    const category = query['appCategory'];
    // The category has no default. A caller who wants all of them must ask for allAppCategories,
    // and a missing or empty value is refused.
    if (!category) throw badRequest('The query needs a category');
    return listOf(
      usageOf(snapshot)
        .filter(
          usage =>
            (networkKey === 'allNetworks' || networkOf(snapshot, usage).name === networkKey) &&
            (category === 'allAppCategories' || usage.category === category),
        )
        .map(({ client, category: applicationCategory, down, up }) => ({
          clientId: client.id,
          clientName: clientNameOf(client),
          clientCurrentlyActive: snapshot.isConnected(client),
          dataTransferredDuringLast24HoursInBytes: down + up,
          applicationCategory,
        })),
    );
  });
}

/**
 * Returns the network that the application displays for a client: its wireless network or, if it is connected by cable,
 * its wired network.
 */
function networkOf({ network }: Snapshot, { client }: CategoryUsage): { id: string; name: string } {
  const wireless = client.radio && network.wirelessNetwork(client.radio.networkId);
  if (wireless) return { id: wireless.id, name: wireless.settings.networkName };
  // Reached by wired clients, and by wireless ones whose wireless network can't be found. If the
  // wired network is unknown too, the usage counts towards the management network, so each client
  // has a network to appear under.
  const wired = network.wiredNetwork(client.networkId) ?? network.management;
  return { id: wired.id, name: wired.settings.wiredNetworkName };
}

/**
 * Expects a group that isn't empty and whose entries share category and network, as built by the
 * endpoint above. The first entry can then speak for the group, and only the traffic has to be
 * added up.
 */
function usageRecord(snapshot: Snapshot, usage: CategoryUsage[]): object {
  const [{ category, client }] = usage;
  const network = networkOf(snapshot, usage[0]);
  const { down, up } = sum(usage);
  const policy = trafficPolicyOn(snapshot.network.policies, network.id, category);
  return {
    applicationCategory: category,
    ...(policy && {
      effectivePolicy: { policy, schedule: snapshot.network.schedules.find(({ id }) => id === policy.scheduleId) },
    }),
    downstreamDataTransferredDuringLast24HoursInBytes: down,
    upstreamDataTransferredDuringLast24HoursInBytes: up,
    isBlocked: snapshot.network.isBlockedOn(network.id, category),
    isBlockable: BLOCKABLE.includes(category),
    effectivePolicy: effectivePolicyRecord(snapshot, network.id, category),
    [client.radio ? 'wirelessNetworkDescription' : 'wiredNetworkDescription']: network,
    networkSsid: network.name,
    applicationUsage: applicationsIn(category, down + up),
  };
}

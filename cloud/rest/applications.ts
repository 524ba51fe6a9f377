/** Application usage. */
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiApplicationCategory } from '@common/wire/policies';
import { applicationsIn, type CategoryUsage, usageOf } from '../model/network/applications';
import { momentOf } from '../model/network/changes';
import { type Moment, sum } from '../model/network/moment';
import { clientNameOf } from '../model/network/network';
import { BLOCKABLE, trafficPolicyOn } from '../model/network/policies';
import { badRequest } from '../refusal';
import { effectivePolicyRecord } from './policies';
import { listOf, type Rest } from './rest';
import { wordOf } from '../checked';

const Category = wordOf(ApiApplicationCategory);
const Ids = Type.Array(Type.String());

export function applications(rest: Rest): void {
  rest.site.get('applicationCategoryUsage', ({ site }) => {
    const moment = momentOf(site);
    const groups = new Map<string, CategoryUsage[]>();
    for (const usage of usageOf(moment)) {
      const key = `${usage.category} ${networkOf(moment, usage).id}`;
      groups.set(key, [...(groups.get(key) ?? []), usage]);
    }
    return { ...listOf([...groups.values()].map(usage => usageRecord(moment, usage))), pendingAvailability: false };
  });

  rest.site.action(
    'applicationCategoryUsage',
    'updateNetworksApplicationBlockStatus',
    {
      may: ApiSitePermission.ApplicationCategoryUsageExecuteUpdateNetworksApplicationBlockStatus,
      body: Type.Object({
        networksApplicationBlockStatus: Type.Object({
          applicationCategory: Category,
          blockedNetworkIds: Ids,
          unblockedNetworkIds: Ids,
        }),
      }),
    },
    ({ site: { network }, body: { networksApplicationBlockStatus: status } }) => {
      for (const id of status.blockedNetworkIds) network.blockedApplicationsOf(id).add(status.applicationCategory);
      for (const id of status.unblockedNetworkIds) network.blockedApplicationsOf(id).delete(status.applicationCategory);
    },
  );

  rest.site.action(
    'applicationCategoryUsage',
    'updateApplicationsBlockedForNetwork',
    {
      may: ApiSitePermission.ApplicationCategoryUsageExecuteUpdateApplicationsBlockedForNetwork,
      body: Type.Object({
        applicationsBlockedForNetwork: Type.Object({
          networkId: Type.String(),
          blockedApplicationCategories: Type.Array(Category),
        }),
      }),
    },
    ({ site: { network }, body: { applicationsBlockedForNetwork: blocked } }) => {
      const categories = network.blockedApplicationsOf(blocked.networkId);
      categories.clear();
      for (const category of blocked.blockedApplicationCategories) categories.add(category);
    },
  );

  rest.site.get('stats/:networkKey/client/usage', ({ site, params, query }) => {
    const moment = momentOf(site);
    const { networkKey } = params;
    const category = query['appCategory'];
    if (!category) throw badRequest('The query needs a category');
    return listOf(
      usageOf(moment)
        .filter(
          usage =>
            (networkKey === 'allNetworks' || networkOf(moment, usage).name === networkKey) &&
            (category === 'allAppCategories' || usage.category === category),
        )
        .map(({ client, category: applicationCategory, down, up }) => ({
          clientId: client.id,
          clientName: clientNameOf(client),
          clientCurrentlyActive: moment.isConnected(client),
          dataTransferredDuringLast24HoursInBytes: down + up,
          applicationCategory,
        })),
    );
  });
}

/** Returns the network by the name that the user knows: the wireless network, or the wired one of the port. */
function networkOf({ network }: Moment, { client }: CategoryUsage): { id: string; name: string } {
  const wireless = client.radio && network.wirelessNetwork(client.radio.networkId);
  if (wireless) return { id: wireless.id, name: wireless.settings.networkName };
  const wired = network.wiredNetwork(client.networkId) ?? network.management;
  return { id: wired.id, name: wired.settings.wiredNetworkName };
}

function usageRecord(moment: Moment, usage: CategoryUsage[]): object {
  const [{ category, client }] = usage;
  const network = networkOf(moment, usage[0]);
  const { down, up } = sum(usage);
  const policy = trafficPolicyOn(moment.network.policies, network.id, category);
  return {
    applicationCategory: category,
    ...(policy && {
      effectivePolicy: { policy, schedule: moment.network.schedules.find(({ id }) => id === policy.scheduleId) },
    }),
    downstreamDataTransferredDuringLast24HoursInBytes: down,
    upstreamDataTransferredDuringLast24HoursInBytes: up,
    isBlocked: moment.network.isBlockedOn(network.id, category),
    isBlockable: BLOCKABLE.includes(category),
    effectivePolicy: effectivePolicyRecord(moment, network.id, category),
    [client.radio ? 'wirelessNetworkDescription' : 'wiredNetworkDescription']: network,
    networkSsid: network.name,
    applicationUsage: applicationsIn(category, down + up),
  };
}

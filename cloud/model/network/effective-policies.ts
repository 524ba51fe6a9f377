import { ApiApplicationCategory, ApiPolicyAction, ApiPolicyType } from '@common/wire/policies';
import type { Network } from './network';
import { type Policy, selectsNetwork, weeklyFormOf } from './policies';
import { isScheduleOn } from './schedule';

/** The policy that decides when a network is on; with a category, whether its applications get through. The highest one counts. */
export function effectivePolicyOf(
  network: Network,
  networkId: string,
  category?: ApiApplicationCategory,
): Policy | undefined {
  const type = category ? ApiPolicyType.Traffic : ApiPolicyType.Network;
  const isAbout = (policy: Policy) =>
    !category || !!(policy['applicationCategories'] as string[] | undefined)?.includes(category);
  return network.policies.find(
    policy => policy.isEnabled && policy.policyType === type && selectsNetwork(policy, networkId) && isAbout(policy),
  );
}

/** Without a schedule a policy always holds. */
export function isPolicyOn(network: Network, { scheduleId }: Policy, time: number, timezone: string): boolean {
  const schedule = network.schedules.find(({ id }) => id === scheduleId);
  return !schedule || isScheduleOn(weeklyFormOf(schedule), time, timezone);
}

/** Whether policies let the network be on. */
export function isActivated(network: Network, networkId: string, time: number, timezone: string): boolean {
  const policy = effectivePolicyOf(network, networkId);
  return !policy || isPolicyOn(network, policy, time, timezone) === (policy.action === ApiPolicyAction.Activate);
}

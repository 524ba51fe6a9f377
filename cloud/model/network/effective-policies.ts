import { ApiApplicationCategory, ApiPolicyAction, ApiPolicyType } from '@common/wire/policies';
import type { Network } from './network';
import { type Policy, selectsNetwork, toWeeklySchedule } from './policies';
import { isScheduleOn } from './schedule';

/**
 * Returns the policy that decides whether the network is on. With `category`, returns the policy that decides whether
 * the network allows the applications of this category. The first match in the list has the highest priority.
 */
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

/** Whether the policy applies at this time. Policies without a schedule always apply. */
export function isPolicyOn(network: Network, { scheduleId }: Policy, time: number, timezone: string): boolean {
  const schedule = network.schedules.find(({ id }) => id === scheduleId);
  return !schedule || isScheduleOn(toWeeklySchedule(schedule), time, timezone);
}

/** Whether the network is on at this time, according to the policies. */
export function isActivated(network: Network, networkId: string, time: number, timezone: string): boolean {
  const policy = effectivePolicyOf(network, networkId);
  return !policy || isPolicyOn(network, policy, time, timezone) === (policy.action === ApiPolicyAction.Activate);
}

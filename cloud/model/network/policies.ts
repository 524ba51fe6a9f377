import {
  ApiApplicationCategory,
  ApiDay,
  ApiEntitiesSelection,
  ApiPolicyAction,
  ApiPolicyDestinationRuleType,
  type ApiPolicySourceRuleType,
  ApiPolicyStatus,
  ApiPolicyType,
  ApiScheduleKind,
  ApiTimeRangePeriod,
} from '@common/wire/policies';
import type { WeeklySchedule } from './networks';

export interface TimeRange {
  timeRangePeriod: ApiTimeRangePeriod;
  startTime?: string;
  endTime?: string;
}

/** A schedule that policies refer to. */
export interface NamedSchedule {
  id: string;
  name: string;
  activeSchedule: ApiScheduleKind;
  schedule?: { activeDays: ApiDay[]; activeTimeRange: TimeRange };
  weekSchedule?: { schedulePerWeekdayMap: Record<ApiDay, TimeRange> };
}

/**
 * A rule that allows, blocks or forwards traffic, or switches networks on and off. Properties that aren't listed here
 * are stored as they were sent.
 */
export interface Policy extends Record<string, unknown> {
  id: string;
  name: string;
  isEnabled: boolean;
  action: ApiPolicyAction;
  policyType: ApiPolicyType;
  sourceRuleType?: ApiPolicySourceRuleType;
  destinationRuleTypes?: ApiPolicyDestinationRuleType[];
  scheduleId?: string;
}

/** Derives the type of a policy that was sent without one. */
export function policyTypeOf(
  policy: Pick<Policy, 'action' | 'sourceRuleType' | 'destinationRuleTypes'> & { useApplicationCategories?: unknown },
): ApiPolicyType {
  const { action, sourceRuleType, destinationRuleTypes, useApplicationCategories } = policy;
  if (action === ApiPolicyAction.Forward) return ApiPolicyType.PortForwarding;
  if (action === ApiPolicyAction.Activate || action === ApiPolicyAction.Deactivate) return ApiPolicyType.Network;
  if (sourceRuleType === 'clients') return ApiPolicyType.ClientTraffic;
  if (destinationRuleTypes?.includes(ApiPolicyDestinationRuleType.WiredNetwork)) return ApiPolicyType.NetworkRouting;
  return useApplicationCategories ? ApiPolicyType.Traffic : ApiPolicyType.NetworkFirewall;
}

interface Selection {
  selection?: string;
  specificEntityIds?: string[];
  specificMacAddresses?: string[];
}

/** Returns the status of a policy. It is incomplete if a required list is empty, for example the selected networks. */
export function statusOf(policy: Policy): ApiPolicyStatus {
  const isEmpty = (list: unknown) => Array.isArray(list) && !list.length;
  const isWithoutSelection = [
    policy['networksSelection'] ?? policy['clientsSelection'],
    policy.policyType === ApiPolicyType.NetworkRouting && policy['destinationWiredNetworksSelection'],
  ].some(value => {
    const { selection, specificEntityIds, specificMacAddresses } = (value || {}) as Selection;
    return selection === ApiEntitiesSelection.Specific && isEmpty(specificEntityIds ?? specificMacAddresses);
  });
  const isWithoutCategories = policy['useApplicationCategories'] === true && isEmpty(policy['applicationCategories']);
  return isWithoutSelection || isWithoutCategories ? ApiPolicyStatus.Incomplete : ApiPolicyStatus.Active;
}

/** Removes a deleted network from the policies that select it. */
export function deselectNetwork(policies: Policy[], networkId: string): void {
  for (const policy of policies)
    for (const key of ['networksSelection', 'destinationWiredNetworksSelection']) {
      const selection = policy[key] as Selection | undefined;
      if (selection) selection.specificEntityIds = selection.specificEntityIds?.filter(id => id !== networkId);
    }
}

/** Converts the schedule of a policy to the format that the schedules of networks have. */
export function toWeeklySchedule({ activeSchedule, schedule, weekSchedule }: NamedSchedule): WeeklySchedule {
  const { ActiveAllDay, InactiveAllDay, ActiveBetweenStartTimeAndEndTime } = ApiTimeRangePeriod;
  const range = schedule?.activeTimeRange;
  return {
    activeSchedule,
    schedule: {
      activeDays: schedule?.activeDays ?? [],
      activeTimeRange: { ...range, enabled: range?.timeRangePeriod === ActiveBetweenStartTimeAndEndTime },
    },
    weekSchedule: {
      schedulePerWeekdayMap: Object.fromEntries(
        Object.values(ApiDay).map(day => {
          const { timeRangePeriod, ...times } = weekSchedule?.schedulePerWeekdayMap[day] ?? {
            timeRangePeriod: InactiveAllDay,
          };
          return [
            day,
            { ...times, enabled: timeRangePeriod !== InactiveAllDay, activeAllDay: timeRangePeriod === ActiveAllDay },
          ];
        }),
      ) as WeeklySchedule['weekSchedule']['schedulePerWeekdayMap'],
    },
  };
}

/** Whether the policy's selection of networks includes this network. */
export function selectsNetwork(policy: Policy, networkId: string): boolean {
  const { selection, specificEntityIds = [] } = (policy['networksSelection'] ?? {}) as {
    selection?: string;
    specificEntityIds?: string[];
  };
  return selection === ApiEntitiesSelection.All || specificEntityIds.includes(networkId);
}

/** Returns the policy that allows or blocks a category of applications on a network. The first match has priority. */
export const trafficPolicyOn = (policies: Policy[], networkId: string, category: ApiApplicationCategory) =>
  policies.find(
    policy =>
      policy.isEnabled &&
      policy.policyType === ApiPolicyType.Traffic &&
      selectsNetwork(policy, networkId) &&
      (policy['applicationCategories'] as string[] | undefined)?.includes(category),
  );

export const BLOCKABLE = Object.values(ApiApplicationCategory).filter(
  category =>
    ![ApiApplicationCategory.Unknown, ApiApplicationCategory.Web, ApiApplicationCategory.Wired].includes(category),
);

import { mergeChanges, AtomicKeys } from '@common/backend/merge-changes';

import { OLD_DESTINATION_PORTS, OLD_SOURCE_PORTS } from './policy';
import type { PolicyReply } from './policy-reply';

interface WithPolicies {
  policies?: PolicyReply[];
}

interface WithRules {
  policies?: { kind?: object; rule?: object }[];
}

const ATOMIC_KEYS: readonly AtomicKeys[] = [
  { kind: ['kind'], parts: ['rule'] },
  ['sourceIpSubnets', 'sourceIpAddresses'],
  // merged as a unit: otherwise, a port that one user has entered could be forwarded to a device that another user has
  // selected, and the merge would restore a port in the old format that another user has replaced or removed
  [
    'sourceProtocolPortRange',
    'destinationIpAddress',
    'useDestinationProtocolPortRanges',
    'destinationProtocolPortRanges',
    'protocol',
    ...OLD_SOURCE_PORTS,
    ...OLD_DESTINATION_PORTS,
  ],
  // if another user removes the schedule, the response omits `scheduleId`, and the merge would restore the old value.
  // Merging `scheduleId` as a unit with `id`, which is always present, prevents this (see `AtomicKeys`)
  ['id', 'scheduleId'],
];

/**
 * Merges the user's changes into a stored record that contains policies. The fields of a rule, such as its subnets, are
 * merged one by one.
 *
 * If a user has changed the action, the source type or the destination types, the fields of two versions may not fit
 * together. The request then contains one complete rule: the user's rule if the user has edited it, otherwise the
 * stored rule.
 */
export function mergePolicyChanges(stored: unknown, before: unknown, after: unknown): object {
  const body = mergeChanges(withRules(stored), withRules(before), withRules(after), ATOMIC_KEYS) as WithRules;
  return {
    ...body,
    ...(body.policies && {
      policies: body.policies.map(({ kind, rule, ...policy }) => ({ ...policy, ...kind, ...rule })),
    }),
  };
}

function withRules(body: unknown) {
  const { policies } = (body ?? {}) as WithPolicies;
  return policies ? { ...(body as object), policies: policies.map(separateRule) } : body;
}

function separateRule({
  id,
  name,
  isEnabled,
  scheduleId,
  policyType,
  displayedPriority: _,
  status: __,
  action,
  sourceRuleType,
  destinationRuleTypes,
  ...rule
}: PolicyReply) {
  // policies of older versions have no source type: the policy type determines the fields of their rule
  const kind = { action, sourceRuleType, destinationRuleTypes, ...(!sourceRuleType && { policyType }) };
  return { id, name, isEnabled, scheduleId, policyType, kind, rule };
}

import { mergeChanges, AtomicKeys } from '@common/backend/merge-changes';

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
  // selected
  ['sourceProtocolPortRange', 'destinationIpAddress', 'destinationProtocolPortRanges'],
  // responses omit `scheduleId` if the policy has no schedule: such a key must be merged together with a key that is
  // always present. `AtomicKeys` explains the reason
  ['id', 'scheduleId'],
];

/**
 * Merges the user's changes into a stored record that contains policies. The fields of a rule, such as its subnets, are
 * merged one by one. If the action or the type of the sources or destinations has changed, the other fields may no
 * longer fit. The request then contains the user's whole rule, or the whole stored rule if the user hasn't edited the
 * rule.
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

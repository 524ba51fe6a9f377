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
  // merged one by one, the changes of two users could forward a port to the wrong device
  ['sourceProtocolPortRange', 'destinationIpAddress', 'destinationProtocolPortRanges'],
  // responses omit `scheduleId` if the policy has no schedule: without `id`, which is always present, a save could
  // restore a schedule that another user has removed
  ['id', 'scheduleId'],
];

/**
 * Merges the user's changes into a stored record that contains policies. The values of a rule, such as its subnets,
 * only fit its action, source type and destination types. If any user has changed the action or a type, the rule isn't
 * merged: the request contains the user's whole rule if the user has changed the rule, otherwise the whole stored rule.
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
  // policies of older versions have no source type: their rule depends on the policy type
  const kind = { action, sourceRuleType, destinationRuleTypes, ...(!sourceRuleType && { policyType }) };
  return { id, name, isEnabled, scheduleId, policyType, kind, rule };
}

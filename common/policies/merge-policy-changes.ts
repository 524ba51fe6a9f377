import { mergeChanges, AtomicKeys } from '@common/backend/merge-changes';

import type { PolicyReply } from './policy-reply';

interface WithPolicies {
  policies?: PolicyReply[];
}

interface WithRules {
  policies?: { kind?: object; rule?: object }[];
}

const RULE: readonly AtomicKeys[] = [
  { kind: ['kind'], parts: ['rule'] },
  ['sourceIpSubnets', 'sourceIpAddresses'],
  // a partly merged rule could forward a port to the wrong device
  ['sourceProtocolPortRange', 'destinationIpAddress', 'destinationProtocolPortRanges'],
  // responses omit `scheduleId` if there is no schedule: merged on its own, a removed schedule would come back
  ['id', 'scheduleId'],
];

/**
 * Merges the user's changes into a stored record that contains policies. The lists of a rule only make sense with its
 * action, source type and destination types. If a user has changed one of these, the rule isn't merged: it is sent
 * either as this user has it or as it is stored.
 */
export function mergePolicyChanges(stored: unknown, before: unknown, after: unknown): object {
  const body = mergeChanges(withRules(stored), withRules(before), withRules(after), RULE) as WithRules;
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
  // in policies of older versions, the policy type determines the rule
  const kind = { action, sourceRuleType, destinationRuleTypes, ...(!sourceRuleType && { policyType }) };
  return { id, name, isEnabled, scheduleId, policyType, kind, rule };
}

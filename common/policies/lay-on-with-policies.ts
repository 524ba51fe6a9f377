import { layOn, OneSetting } from '@common/backend/lay-on';

import type { PolicyReply } from './policy-reply';

interface WithPolicies {
  policies?: PolicyReply[];
}

interface WithRules {
  policies?: { kind?: object; rule?: object }[];
}

const RULE: readonly OneSetting[] = [
  { kind: ['kind'], parts: ['rule'] },
  ['sourceIpSubnets', 'sourceIpAddresses'],
  // half of a forwarding would open a port to something that nobody chose
  ['sourceProtocolPortRange', 'destinationIpAddress', 'destinationProtocolPortRanges'],
  // a policy can lose its schedule
  ['id', 'scheduleId'],
];

/**
 * `layOn` for a record that holds policies. What a rule does, and between what, gives its lists their meaning: once somebody
 * has changed that, the rule is sent as this person has it, or exactly as it is stored.
 */
export function layOnWithPolicies(stored: unknown, before: unknown, after: unknown): object {
  const body = layOn(withRules(stored), withRules(before), withRules(after), RULE) as WithRules;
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
  // older software tells by the type what the rule is about
  const kind = { action, sourceRuleType, destinationRuleTypes, ...(!sourceRuleType && { policyType }) };
  return { id, name, isEnabled, scheduleId, policyType, kind, rule };
}

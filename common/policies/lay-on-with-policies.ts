import { layOn } from '@common/backend/lay-on';

import type { PolicyReply } from './policy-reply';

interface WithPolicies {
  policies?: PolicyReply[];
}

/**
 * `layOn` for a record that holds policies. The rule of a policy means something only as a whole: it is sent as this person
 * has it, or exactly as it is stored.
 */
export function layOnWithPolicies(stored: unknown, before: unknown, after: unknown): object {
  const body = layOn(withRules(stored), withRules(before), withRules(after), [['rule']]) as { policies?: { rule?: object }[] };
  return { ...body, ...(body.policies && { policies: body.policies.map(({ rule, ...policy }) => ({ ...policy, ...rule })) }) };
}

function withRules(body: unknown) {
  const { policies } = (body ?? {}) as WithPolicies;
  return policies ? { ...(body as object), policies: policies.map(separateRule) } : body;
}

function separateRule({ id, name, isEnabled, scheduleId, policyType, displayedPriority: _, status: __, ...rule }: PolicyReply) {
  // older software tells by the type what the rule is about
  return { id, name, isEnabled, scheduleId, policyType, rule: rule.sourceRuleType ? rule : { ...rule, policyType } };
}

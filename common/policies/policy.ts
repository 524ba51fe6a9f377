import { NamedEntity } from '@common/core/named-entity';
import { deepClone, deepEqual } from '@common/core/records';
import type { Schedule } from '@common/schedules/schedule';
import { ApiPolicyStatus } from '@common/wire/policies';

import type { AccessControlConfig } from './access-control-config';
import { AccessControlPolicyConfig } from './access-control-policy-config';
import { ForwardingPolicyConfig } from './forwarding-policy-config';
import type { PoliciesCommonData } from './policies-common-data';
import { PolicyActionEnum } from './policy-action-enum';
import { PolicyConfigKindEnum } from './policy-config-kind-enum';
import { PolicyBody, PolicyReply, toCurrentFormat } from './policy-reply';
import { PolicySourceRuleTypeEnum } from './policy-source-rule-type-enum';
import { PolicyStatusEnum } from './policy-status-enum';
import { PolicyTypeEnum } from './policy-type-enum';

/** The initial values of a new policy. */
type NewPolicy = Partial<
  Pick<
    Policy,
    | 'name'
    | 'isEnabled'
    | 'displayedPriority'
    | 'action'
    | 'policyType'
    | 'sourceRuleType'
    | 'schedule'
    | 'policyConfig'
  >
>;

/** Keys of a response that aren't copied to the request. */
const NOT_SENT_BACK = ['id', 'displayedPriority', 'status', 'networkIds'];

/** Older versions stored the ports in these keys, and the protocol of both in `protocol`. */
export const OLD_SOURCE_PORTS = ['sourcePortRangeStart', 'sourcePortRangeEnd'];
export const OLD_DESTINATION_PORTS = ['destinationPortRangeStart', 'destinationPortRangeEnd'];

const ALWAYS_SENT = ['id', 'name', 'isEnabled'];

/** These keys belong together: if the user has changed one of them, the request contains the edited values of all. */
const SOURCES = ['sourceRuleType', 'sourceIpSubnets', 'sourceIpAddresses'];

/**
 * A policy of a site, which controls access or determines when networks are on. A rule can contain values that this
 * version of the application doesn't know, and a request without these values could give access to a network. Therefore
 * `prepareData` copies all values from the response, except those that the user has changed.
 */
export class Policy extends NamedEntity {
  isEnabled: boolean;
  /** The position in the list, starting at 1. */
  displayedPriority: number;
  action: PolicyActionEnum;
  policyType: PolicyTypeEnum;
  sourceRuleType: PolicySourceRuleTypeEnum;
  /** Without a schedule, the policy always applies. */
  schedule?: Schedule;
  policyConfig?: AccessControlPolicyConfig | ForwardingPolicyConfig | AccessControlConfig;
  status = PolicyStatusEnum.UNKNOWN;
  private readonly original?: { record: Record<string, unknown>; body: PolicyBody };

  constructor(
    reply?: PolicyReply,
    private readonly common?: PoliciesCommonData,
    /** Whether the configuration advisor has suggested the policy. */
    readonly isSuggestion = false,
  ) {
    super(reply);
    const record = toCurrentFormat(reply ?? {});
    this.isEnabled = !!record.isEnabled;
    this.displayedPriority = record.displayedPriority ?? 1;
    this.action = PolicyActionEnum.fromApiId(record.action);
    this.policyType = PolicyTypeEnum.fromApiId(record.policyType);
    const hasOnlyAddresses = !record.sourceRuleType && !!record.sourceIpAddresses?.length;
    this.sourceRuleType = hasOnlyAddresses
      ? PolicySourceRuleTypeEnum.UNKNOWN
      : PolicySourceRuleTypeEnum.fromApiId(record.sourceRuleType);
    if (!reply) return;
    this.schedule = common?.schedules.find(({ id }) => id === record.scheduleId);
    this.status = this.getStatus(record.status);
    this.policyConfig = this.initPolicyConfig(record, common);
    // `reply` adds the keys with the value `null`, which another user may have cleared
    const all = Object.entries(withoutOldPorts({ ...reply, ...record }));
    this.original = {
      record: Object.fromEntries(all.filter(([key]) => !NOT_SENT_BACK.includes(key))),
      body: deepClone(this.prepareBody()),
    };
  }

  /** Creates a policy that isn't stored yet. */
  static create(policy: NewPolicy, common?: PoliciesCommonData) {
    return Object.assign(new this(undefined, common), policy);
  }

  get isNew() {
    return !this.id;
  }

  /** The text that is displayed if the policy has no name. */
  get placeholderName() {
    return this.policyType.getStr();
  }

  /** What the service supports for policies with this type, action, source and destinations. */
  get capabilities() {
    return this.common?.capabilities.getActionCapability(
      this.policyType,
      this.action,
      this.sourceRuleType,
      this.policyConfig?.destinationRuleTypes,
    );
  }

  hasValidCoreAttributes() {
    return this.action !== PolicyActionEnum.UNKNOWN && this.sourceRuleType !== PolicySourceRuleTypeEnum.UNKNOWN;
  }

  canSavePolicy() {
    return this.hasValidCoreAttributes() && this.status.canSavePolicy();
  }

  /** Updates the status after the policy was validated. */
  setValid(isValid: boolean) {
    if (!isValid || this.status === PolicyStatusEnum.INCOMPLETE)
      this.status = this.getStatus(isValid ? ApiPolicyStatus.Active : ApiPolicyStatus.Incomplete);
  }

  prepareData(): PolicyBody {
    const body = this.original ? this.mergeWithOriginal(this.prepareBody(), this.original) : this.prepareBody();
    // an old policy for single addresses needs its type, because it has no source type
    if (body.sourceRuleType && !this.requiresPolicyType()) delete body.policyType;
    return withoutOldPorts(body);
  }

  protected initPolicyConfig(record: PolicyReply, common?: PoliciesCommonData): Policy['policyConfig'] {
    switch (this.action.getConfigKind()) {
      case PolicyConfigKindEnum.ACCESS_CONTROL:
        return new AccessControlPolicyConfig(record, this.sourceRuleType, common);
      case PolicyConfigKindEnum.FORWARDING:
        return new ForwardingPolicyConfig(record, this.sourceRuleType);
      default:
        return undefined;
    }
  }

  /**
   * Whether requests have to contain the policy type. For a site's policy with a rule, the service derives the type
   * from the rule.
   */
  protected requiresPolicyType() {
    return !this.policyConfig;
  }

  private getStatus(apiId?: string) {
    const status = PolicyStatusEnum.fromApiId(apiId);
    if (this.isSuggestion || status.hasAffectingSeverity()) return status;
    if (!this.isEnabled) return PolicyStatusEnum.INACTIVE;
    return PolicyStatusEnum.getMatchingScheduleState(this.schedule?.scheduleState) ?? PolicyStatusEnum.ACTIVE;
  }

  private prepareBody(): PolicyBody {
    return {
      id: this.isSuggestion ? undefined : this.id || undefined,
      name: this.name,
      isEnabled: this.isEnabled,
      policyType: this.policyType.getApiId() as string,
      action: this.action.getApiId() as string,
      scheduleId: this.schedule?.id,
      sourceRuleType: this.sourceRuleType.getApiId() as string | undefined,
      // used only for new policies: no page changes this list, so stored policies keep theirs
      clientMacAddresses: [],
      ...this.policyConfig?.prepareData(),
    };
  }

  private mergeWithOriginal(body: PolicyBody, original: NonNullable<Policy['original']>): PolicyBody {
    const differs = (key: string) => !deepEqual(body[key as keyof PolicyBody], original.body[key as keyof PolicyBody]);
    const isChanged = (key: string) => (SOURCES.includes(key) ? SOURCES : [key]).some(differs);
    const edited = Object.entries(body).filter(([key]) => ALWAYS_SENT.includes(key) || isChanged(key));
    const unchanged = Object.entries(original.record).filter(([key]) => !isChanged(key));
    return Object.fromEntries([...edited, ...unchanged]);
  }
}

/**
 * Removes the source and the destination ports of older versions if the policy has them in the current format. Otherwise
 * keeps them, because `toCurrentFormat` couldn't convert them: without them, the policy would apply to all ports.
 */
function withoutOldPorts<P extends PolicyReply>(policy: P): P {
  const replaced = [
    ...(policy.sourceProtocolPortRange ? OLD_SOURCE_PORTS : []),
    ...(policy.destinationProtocolPortRanges?.length ? OLD_DESTINATION_PORTS : []),
  ];
  if (!replaced.length) return policy;
  const kept = Object.entries(policy).filter(([key]) => !replaced.includes(key));
  const hasOldPorts = kept.some(
    ([key, value]) => value && [...OLD_SOURCE_PORTS, ...OLD_DESTINATION_PORTS].includes(key),
  );
  return Object.fromEntries(kept.filter(([key]) => hasOldPorts || key !== 'protocol')) as P;
}

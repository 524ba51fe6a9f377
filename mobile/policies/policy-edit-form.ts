import { PolicyForm } from '@common/policies/forms/policy-form';

/** A policy as its pages edit it together. */
export class PolicyEditForm extends PolicyForm {
  /** For the lists of a rule. */
  get editableListBaseOptions() {
    return { maxItems: this.maxFirewallAttributeItems, isReadonly: this.isReadonly };
  }
}

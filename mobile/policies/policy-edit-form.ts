import { PolicyForm } from '@common/policies/forms/policy-form';

/** The form that the pages of a policy share. */
export class PolicyEditForm extends PolicyForm {
  /** Options for the editable lists of a rule. */
  get editableListBaseOptions() {
    return { maxItems: this.maxFirewallAttributeItems, isReadonly: this.isReadonly };
  }
}

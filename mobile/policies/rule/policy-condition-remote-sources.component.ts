/*
 * Shows the controls of a remote sources form, and lets the controls that exist in the form group
 * decide what appears. If singleSourceRuleType exists, one source is chosen with radio buttons;
 * otherwise several can be ticked through multiSourceRuleTypes. Both variants offer the same
 * sourceTypeItems. The links for IP subnets and IP addresses are checked independently of each
 * other, so none, one or both can appear, and each leads to the sub-page where its list is edited.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { PolicyRemoteSourcesForm } from '@common/policies/forms/policy-remote-sources-form';
import { CheckboxListGroupComponent } from '@mobile/blocks/fields/checkbox-list-group.component';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';

import { PolicySubPageEnum } from '../policy-sub-page-enum';
import { RuleListLinkComponent } from './rule-list-link.component';

/** Selects the sources outside the site to which a rule applies. */
@Component({
  selector: 'app-policy-condition-remote-sources',
  imports: [CheckboxListGroupComponent, RadioGroupBlockComponent, ReactiveFormsModule, RuleListLinkComponent],
  template: `
    @let form = editForm();
    @let controls = form.formGroup.controls;
    @if (controls.singleSourceRuleType; as control) {
      <app-radio-group-block
        label="policies.section-condition.port-forwarding.label-selected-wan"
        [boldLabel]="true"
        [formControl]="control"
        [radioItems]="form.sourceTypeItems"
        [readonly]="readonly()"
      />
    } @else {
      <app-checkbox-list-group
        label="policies.section-condition.traffic-control.label-sources"
        [formControl]="controls.multiSourceRuleTypes"
        [items]="form.sourceTypeItems"
        [readonly]="readonly()"
      />
    }
    @if (controls.ipSubnets; as control) {
      <app-rule-list-link
        label="policies.section-condition.traffic-control.label-ip-subnets"
        countText="policies.section-condition.port-forwarding.description-ip-subnets"
        emptyText="policies.section-condition.traffic-control.text-ip-subnet-required"
        [list]="control.value"
        [path]="paths.PORT_FORWARDING_REMOTE_IP_SUBNETS"
      />
    }
    @if (controls.ipAddresses; as control) {
      <app-rule-list-link
        label="policies.section-condition.traffic-control.label-ip-addresses"
        countText="policies.section-condition.port-forwarding.description-ip-addresses"
        emptyText="policies.section-condition.traffic-control.text-ip-address-required"
        [list]="control.value"
        [path]="paths.PORT_FORWARDING_REMOTE_IP_ADDRESSES"
      />
    }
  `,
})
export class PolicyConditionRemoteSourcesComponent {
  /**
   * The template reads formGroup.controls anew on each check, so a control that is added or
   * removed changes the visible fields.
   */
  readonly editForm = input.required<PolicyRemoteSourcesForm>();
  /**
   * Locks the radio buttons and checkboxes. The two links don't receive it and stay available for
   * opening the lists.
   */
  readonly readonly = input(false);

  /**
   * Exposes the enum to the template, which can't reach imported names by itself.
   */
  protected readonly paths = PolicySubPageEnum;
}

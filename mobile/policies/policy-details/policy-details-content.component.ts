import { Component, input } from '@angular/core';
import { PolicyScheduleStateDescriptionPipe } from '@common/policies/policy.pipes';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';

import { PolicyEnabledComponent, PolicyNameComponent, PolicyScheduleComponent } from '../policy-blocks.component';
import type { PolicyEditForm } from '../policy-edit-form';
import { PolicyRuleSectionComponent } from '../rule/policy-rule-section.component';

export interface PolicyDetailsConfig {
  canDisable: boolean;
}

/**
 * All settings of a policy on one page. Used for the policies of sites and domains, and for policies that the
 * configuration advisor suggests.
 */
@Component({
  selector: 'app-policy-details-content',
  imports: [
    PolicyEnabledComponent,
    PolicyNameComponent,
    PolicyRuleSectionComponent,
    PolicyScheduleComponent,
    PolicyScheduleStateDescriptionPipe,
    SectionSeparatorComponent,
    StaticFieldComponent,
  ],
  template: `
    @let form = editForm();
    <app-section-separator text="policies.section-identification.title">
      <app-policy-name [editForm]="form" />
      @if (!form.isSuggestion) {
        @if (config().canDisable) {
          <app-policy-enabled [editForm]="form" />
        }
        <app-static-field
          label="policies.section-identification.label-state"
          [text]="form.policy | policyScheduleStateDescription"
        />
        <app-static-field label="policies.section-identification.label-type" [text]="form.policyType.getStr()" />
      }
    </app-section-separator>
    <app-section-separator text="policies.section-rule.title">
      <app-policy-rule-section [editForm]="form" [isActionEditable]="false" />
    </app-section-separator>
    @if (form.formGroup.controls.stepApplicabilityFormGroup.controls.schedule; as control) {
      <app-section-separator text="policies.section-schedule.title"
        ><app-policy-schedule [control]="control" [items]="form.scheduleItems" [readonly]="form.isReadonly"
      /></app-section-separator>
    }
  `,
})
export class PolicyDetailsContentComponent {
  readonly editForm = input.required<PolicyEditForm>();
  readonly config = input.required<PolicyDetailsConfig>();
}

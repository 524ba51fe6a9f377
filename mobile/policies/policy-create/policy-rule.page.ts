import { Component } from '@angular/core';

import { POLICY_EDITOR } from '../policy-editor';
import { PolicyRuleSectionComponent } from '../rule/policy-rule-section.component';
import { PolicyCreatePageBase } from './policy-create-page-base';
import { PolicyCreateStepEnum } from './policy-create-step-enum';
import { PolicyCreateStepComponent } from './step.component';

/** The second step of creating a policy: its rule. */
@Component({
  selector: 'app-policy-rule',
  imports: [PolicyCreateStepComponent, PolicyRuleSectionComponent],
  providers: [POLICY_EDITOR],
  template: `
    <app-policy-create-step
      title="policies.create.rule.title"
      description="policies.create.rule.description"
      [backTo]="parentAddress"
      [isReady]="edition.isInitialized"
      [loadState]="loadState"
      [canContinue]="canContinue()"
      (next)="goTo(applicability)"
      (cancelled)="onCancel()"
    >
      @if (edition.isInitialized) {
        <app-policy-rule-section [editForm]="edition.formEditable" />
      }
    </app-policy-create-step>
  `,
})
export class PolicyRulePage extends PolicyCreatePageBase {
  protected readonly applicability = PolicyCreateStepEnum.APPLICABILITY;

  /** Validates only the rule, because the user enters the name in the next step. */
  protected canContinue() {
    return this.edition.isInitialized && this.edition.formGroup.controls.stepRuleFormGroup.valid;
  }
}

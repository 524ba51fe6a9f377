import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';

import { PolicyEnabledComponent, PolicyNameComponent, PolicyScheduleComponent } from '../policy-blocks.component';
import { POLICY_EDITOR } from '../policy-editor';
import { PolicyCreatePageBase } from './policy-create-page-base';
import { PolicyCreateStepComponent } from './step.component';

/** The last step of creating a policy: its name, its position in the list and its schedule. */
@Component({
  selector: 'app-policy-applicability',
  imports: [
    PolicyCreateStepComponent,
    PolicyEnabledComponent,
    PolicyNameComponent,
    PolicyScheduleComponent,
    ReactiveFormsModule,
    SectionSeparatorComponent,
    SelectBlockComponent,
  ],
  providers: [POLICY_EDITOR],
  template: `
    <app-policy-create-step
      title="policies.create.applicability.title"
      description="policies.create.applicability.description"
      nextText="policies.create.button-create"
      [backTo]="edition.editionStatus().isSaving ? '' : parentAddress"
      [isReady]="edition.isInitialized"
      [loadState]="loadState"
      [canContinue]="edition.editionStatus().isValid && !edition.editionStatus().isSaving"
      (next)="edition.onFormSubmit()"
      (cancelled)="onCancel()"
    >
      @if (edition.isInitialized) {
        @let form = edition.formEditable;
        @let controls = form.formGroup.controls.stepApplicabilityFormGroup.controls;
        <app-section-separator text="policies.section-identification.title">
          <app-policy-name [editForm]="form" />
          <app-policy-enabled [editForm]="form" />
        </app-section-separator>
        @if (controls.policy; as control) {
          <app-section-separator text="policies.section-priority.title">
            <app-select-block
              label="policies.section-priority.label-position"
              selectTitle="policies.section-priority.label-position"
              [formControl]="controls.position!"
              [items]="form.positionItems"
            />
            <app-select-block
              label="policies.section-priority.label-policy"
              selectTitle="policies.section-priority.select-policy"
              [formControl]="control"
              [items]="form.policyItems"
            />
          </app-section-separator>
        }
        @if (controls.schedule; as control) {
          <app-section-separator text="policies.section-schedule.title"
            ><app-policy-schedule [control]="control" [items]="form.scheduleItems"
          /></app-section-separator>
        }
      }
    </app-policy-create-step>
  `,
})
export class PolicyApplicabilityPage extends PolicyCreatePageBase {}

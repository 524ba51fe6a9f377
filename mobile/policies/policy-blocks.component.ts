import { Component, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import type { FormItemDef } from '@common/forms/form-item-def';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';

import type { PolicyEditForm } from './policy-edit-form';

@Component({
  selector: 'app-policy-enabled',
  imports: [ReactiveFormsModule, ToggleBlockComponent],
  template: `<app-toggle-block
    label="policies.section-identification.label-enable-policy"
    [formControl]="editForm().formGroup.controls.stepApplicabilityFormGroup.controls.isEnabled"
    [readonly]="editForm().isReadonly"
  />`,
})
export class PolicyEnabledComponent {
  readonly editForm = input.required<PolicyEditForm>();
}

@Component({
  selector: 'app-policy-name',
  imports: [InputFieldComponent, ReactiveFormsModule],
  template: `
    @let form = editForm();
    @let control = form.formGroup.controls.stepApplicabilityFormGroup.controls.name;
    <app-input-field
      label="policies.section-identification.label-name"
      [placeholder]="form.policy?.placeholderName ?? ''"
      [bytesCounter]="false"
      [errorMsg]="form.getErrorStr(control)"
      [formControl]="control"
      [maxCount]="form.maxLengthOfPolicyNames"
      [readonly]="form.isReadonly || !form.canEditName"
    />
  `,
})
export class PolicyNameComponent {
  readonly editForm = input.required<PolicyEditForm>();
}

@Component({
  selector: 'app-policy-schedule',
  imports: [ReactiveFormsModule, SelectBlockComponent],
  template: `
    <app-select-block
      label="policies.section-schedule.label-schedule"
      selectTitle="policies.section-schedule.label-schedule"
      [formControl]="control()"
      [items]="items()"
      [readonly]="readonly()"
    />
  `,
})
export class PolicyScheduleComponent<T> {
  readonly items = input.required<FormItemDef<T>[]>();
  readonly control = input.required<FormControl<T>>();
  readonly readonly = input(false);
}

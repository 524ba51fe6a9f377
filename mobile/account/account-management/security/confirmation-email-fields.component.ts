import { Component, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ConfirmationEmailFormGroupService } from '@common/account/confirmation-email-form-group.service';
import { CustomValidators } from '@common/core/custom-validators';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';

/** A field for an e-mail address, and one to repeat it. The page provides `ConfirmationEmailFormGroupService`. */
@Component({
  selector: 'app-confirmation-email-fields',
  imports: [InputFieldComponent, ReactiveFormsModule],
  template: `
    <app-input-field
      [label]="label()"
      inputmode="email"
      [maxCount]="maxLength"
      [errorMsg]="service.getErrorStr(controls.email)"
      [formControl]="controls.email"
    />
    <app-input-field
      [label]="confirmationLabel()"
      inputmode="email"
      [maxCount]="maxLength"
      [errorMsg]="service.getErrorStr(controls.confirmationEmail)"
      [formControl]="controls.confirmationEmail"
    />
  `,
})
export class ConfirmationEmailFieldsComponent {
  readonly label = input.required<string>();
  readonly confirmationLabel = input.required<string>();

  protected readonly service = inject(ConfirmationEmailFormGroupService);
  protected readonly controls = this.service.formGroup.controls;
  protected readonly maxLength = CustomValidators.EMAIL_MAX_LENGTH;
}

import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { DomainIdentificationForm } from '@common/domains/domain-identification-form';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-domain-name',
  imports: [InputFieldComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    @let form = editForm();
    @let control = form.formGroup.controls.domainName;
    <app-input-field
      class="lead"
      data-testid="domain-name-field"
      label="global-common.name"
      [maxCount]="form.maxLengthOfDomainName"
      [readonly]="form.readonly"
      [errorMsg]="form.getErrorStrKey(control) | translate"
      [formControl]="control"
    />
  `,
})
export class DomainNameComponent {
  readonly editForm = input.required<DomainIdentificationForm>();
}

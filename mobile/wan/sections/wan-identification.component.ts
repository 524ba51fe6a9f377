import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import type { WanForm } from '@common/wan/wan-form';
import { ApiSitePermission } from '@common/wire/access';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { injectPermission } from '@mobile/site/inject-permission';

@Component({
  selector: 'app-wan-identification',
  imports: [InputFieldComponent, ReactiveFormsModule, SectionSeparatorComponent],
  template: `
    @let form = editForm();
    @let name = form.stepIdentityControls.name;
    <app-section-separator text="network-overview.title-identification">
      <app-input-field
        class="lead"
        id="wan-name"
        label="network-overview.label-network-name"
        [maxCount]="form.metaData.maxLengthOfWanNames ?? noLimit"
        [bytesCounter]="false"
        [errorMsg]="getErrorStr(name.errors)"
        [readonly]="form.isNew ? form.readonly : !canUpdateName()"
        [formControl]="name"
      />
      <ng-content />
    </app-section-separator>
  `,
})
export class WanIdentificationComponent {
  protected readonly canUpdateName = injectPermission(ApiSitePermission.NetworkUpdateNetworkName);

  readonly editForm = input.required<WanForm>();

  protected readonly noLimit = Number.MAX_SAFE_INTEGER;
  protected readonly getErrorStr = CustomValidators.getErrorStr;
}

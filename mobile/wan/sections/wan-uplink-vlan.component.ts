import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { WanForm } from '@common/wan/wan-form';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

@Component({
  selector: 'app-wan-uplink-vlan',
  imports: [InputFieldComponent, ReactiveFormsModule, SectionSeparatorComponent, WarningRowComponent],
  template: `
    @let form = editForm();
    <app-section-separator text="wans.details.title-uplink">
      @if (form.getVlanIdWarning(); as warning) {
        <app-warning-row testId="wan-vlan-warning" [text]="warning" />
      }
      <app-input-field
        id="wan-vlan"
        label="wans.details.label-uplink-vlan"
        inputmode="numeric"
        [bytesCounter]="false"
        [errorMsg]="form.getVlanIdErrorMessage()"
        [readonly]="form.readonly"
        [formControl]="form.stepConnectivityControls.vlanId"
      />
    </app-section-separator>
  `,
  styleUrl: '../../blocks/section-holder.scss',
})
export class WanUplinkVlanComponent {
  readonly editForm = input.required<WanForm>();
}

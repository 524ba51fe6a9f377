/*
 * Binds two text fields to the destination address and destination port of a forwarding rule. The
 * two inputs divide the work: configForm supplies the controls, and editForm supplies the
 * read-only state and the error messages. Typing goes straight into the controls, so the class
 * needs no handlers.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { PolicyForwardingConfigForm } from '@common/policies/forms/policy-forwarding-config-form';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';

import type { PolicyEditForm } from '../policy-edit-form';

/** The IP address and port in the LAN to which a WAN port is forwarded. */
@Component({
  selector: 'app-policy-port-forwarding',
  imports: [InputFieldComponent, ReactiveFormsModule, SectionSeparatorComponent],
  template: `
    @let form = editForm();
    @let controls = configForm().formGroup.controls.destinationFormGroup.controls;
    <app-section-separator text="policies.section-destination.title.to-reach">
      <app-input-field
        label="policies.section-port-forwarding.label-lan-ip-address"
        inputmode="ip-address"
        [bytesCounter]="false"
        [errorMsg]="form.getErrorStr(controls.destinationIpAddress)"
        [formControl]="controls.destinationIpAddress"
        [readonly]="form.isReadonly"
      />
      <app-input-field
        label="policies.section-port-forwarding.label-port"
        inputmode="numeric"
        [bytesCounter]="false"
        [errorMsg]="form.getErrorStr(controls.destinationPort)"
        [formControl]="controls.destinationPort"
        [readonly]="form.isReadonly"
      />
    </app-section-separator>
  `,
})
export class PolicyPortForwardingComponent {
  /**
   * getErrorStr is called with the same control that the field edits; keep the two bindings in
   * step, or a field shows the error of its neighbour.
   */
  readonly editForm = input.required<PolicyEditForm>();
  /**
   * Both controls are read from the nested destinationFormGroup and are expected to exist, since
   * the template has no condition around the fields.
   */
  readonly configForm = input.required<PolicyForwardingConfigForm>();
}

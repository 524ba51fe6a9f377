/*
 * Edits a protocol, an optional choice of port type and one or two port fields, all bound directly
 * to the controls of the form from the base class. The choice of port type is hidden when the form
 * offers no items for it. The end port field exists only while the form group has a portRangeEnd
 * control, and the base class switches the label of the first field between single port and start
 * port.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';

import { PortForwardingFormBase } from './port-forwarding-form-base';

/** Edits a protocol with a port or a port range. */
@Component({
  selector: 'app-protocol-port-selection',
  imports: [InputFieldComponent, RadioGroupBlockComponent, ReactiveFormsModule],
  template: `
    @let form = editForm();
    @let controls = form.formGroup.controls;
    <app-radio-group-block
      label="policies.section-port-forwarding.label-protocols"
      [boldLabel]="true"
      [formControl]="controls.protocol"
      [radioItems]="form.protocolItems"
      [readonly]="readonly"
    />
    @if (form.portSelectionItems.length) {
      <app-radio-group-block
        [label]="portSelectionLabel()"
        [boldLabel]="true"
        [formControl]="controls.portSelection"
        [radioItems]="form.portSelectionItems"
        [readonly]="readonly"
      />
    }
    <app-input-field
      inputmode="numeric"
      [label]="sourcePortLabel"
      [bytesCounter]="false"
      [errorMsg]="form.getErrorStr(controls.portRangeStart)"
      [formControl]="controls.portRangeStart"
      [readonly]="readonly"
    />
    @if (controls.portRangeEnd; as control) {
      <app-input-field
        inputmode="numeric"
        [label]="endPortLabel()"
        [bytesCounter]="false"
        [errorMsg]="form.getErrorStr(control)"
        [formControl]="control"
        [readonly]="readonly"
      />
    }
  `,
})
export class ProtocolPortSelectionComponent extends PortForwardingFormBase {
  /**
   * Translation key, not finished text. It has an effect only when portSelectionItems has entries.
   */
  readonly portSelectionLabel = input('policies.section-port-forwarding.label-port-selection');
  /**
   * The default names a WAN port, so a parent that edits other ports should pass its own key.
   */
  readonly endPortLabel = input('policies.section-port-forwarding.label-wan-end-port');
}

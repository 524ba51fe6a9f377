/*
 * Draws the inputs for a static IP address by looping over one constant list of fields and binding
 * each to the control of the same name in the parent's form group. The netmask becomes a select
 * block, the others become text inputs with their own error text, and an error of the whole form
 * comes first as an alert row. The component holds no copy of the values: what the user enters
 * goes straight into the parent's controls.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import type { NetmaskEnum } from '@common/core/netmask-enum';
import type { FormItemDef } from '@common/forms/form-item-def';
import type { StaticIpFormGroup } from '@common/wan/ip-address-assignment-form';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

/**
 * The order here is the order on the screen, and each `name` has to be a key of the form group's
 * controls. `as const` keeps the names as literal types, so that `controls[field.name]` is
 * type-checked. `isOptional` only matters in read-only mode: an empty `secondaryDns` is then left
 * out, while an empty `ipGateway` keeps its row.
 */
const FIELDS = [
  { name: 'ipAddress', label: 'ip-address-assignment.label-ip-address', isOptional: false },
  { name: 'netmask', label: 'ip-address-assignment.label-netmask', isOptional: false },
  { name: 'ipGateway', label: 'ip-address-assignment.label-gateway', isOptional: false },
  { name: 'primaryDns', label: 'ip-address-assignment.label-primary-dns', isOptional: true },
  { name: 'secondaryDns', label: 'ip-address-assignment.label-secondary-dns', isOptional: true },
] as const;

/** The fields for a static IP address. */
@Component({
  selector: 'app-ip-address-assignment-static',
  imports: [InputFieldComponent, ReactiveFormsModule, SelectBlockComponent, WarningRowComponent],
  template: `
    @if (formError()) {
      <app-warning-row [text]="formError()" iconType="alert" [asError]="true" />
    }
    @let controls = formGroup().controls;
    @for (field of fields; track field.name) {
      @if (field.name === 'netmask') {
        <app-select-block
          [label]="field.label"
          [selectTitle]="field.label"
          [items]="netmaskItems()"
          [readonly]="readonly()"
          [formControl]="controls.netmask"
        />
      } @else if (!readonly() || !field.isOptional || controls[field.name].value) {
        @let control = controls[field.name];
        <app-input-field
          [label]="field.label"
          inputmode="ip-address"
          [errorMsg]="getErrorStr(control.errors)"
          [readonly]="readonly()"
          [formControl]="control"
        />
      }
    }
  `,
})
export class IpAddressAssignmentStaticComponent {
  readonly formGroup = input.required<StaticIpFormGroup>();
  /**
   * The empty default is falsy, so no warning row is drawn.
   */
  readonly formError = input('');
  readonly netmaskItems = input.required<FormItemDef<NetmaskEnum>[]>();
  readonly readonly = input(false);

  protected readonly fields = FIELDS;
  /**
   * A template reaches only members of its class, hence this field. The function is called with
   * this component as `this`, so it must not rely on `this` being `CustomValidators`.
   */
  protected readonly getErrorStr = CustomValidators.getErrorStr;
}

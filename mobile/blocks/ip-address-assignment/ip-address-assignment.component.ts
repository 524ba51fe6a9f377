/*
 * Shows the choice of an assignment scheme together with the settings that go with it. Which
 * settings appear doesn't depend on the scheme's value but on which of the optional groups exist
 * in the form's controls, so whoever owns the form has to add and remove these groups when the
 * scheme changes. The DHCP and PPPoE parts receive the whole form object, while the static part
 * gets only its group, its error text and the netmask items.
 */
import { Component, computed, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { IpAddressAssignmentForm } from '@common/wan/ip-address-assignment-form';
import type { StaticIpConfig } from '@common/wan/static-ip-config';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

import { IpAddressAssignmentDhcpComponent } from './ip-address-assignment-dhcp.component';
import { IpAddressAssignmentPppoeComponent } from './ip-address-assignment-pppoe.component';
import { IpAddressAssignmentStaticComponent } from './ip-address-assignment-static.component';

/**
 * Lets the user edit how an internet connection or a device gets its IP address. `editForm` is a part of the page's own
 * form.
 */
@Component({
  selector: 'app-ip-address-assignment',
  imports: [
    IpAddressAssignmentDhcpComponent,
    IpAddressAssignmentPppoeComponent,
    IpAddressAssignmentStaticComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    SectionSeparatorComponent,
    StaticFieldComponent,
    WarningRowComponent,
  ],
  template: `
    @let form = editForm();
    @let controls = form.formGroup.controls;
    @if (form.getIpAssignmentWarning(); as warning) {
      <app-warning-row [text]="warning" />
    }
    <app-section-separator text="ip-address-assignment.title">
      @if (schemeItems().length > 1) {
        <app-radio-group-block
          [radioItems]="schemeItems()"
          [readonly]="readonly()"
          [formControl]="controls.ipAssignmentScheme"
        />
      } @else {
        <app-static-field
          label="ip-address-assignment.title"
          [text]="controls.ipAssignmentScheme.value.getStrShort()"
        />
      }
      @if (controls.staticConfigFormGroup; as group) {
        <app-ip-address-assignment-static
          [formGroup]="group"
          [formError]="form.getIpAddressAssignmentStaticFormGroupError()"
          [netmaskItems]="form.netmaskItems"
          [readonly]="readonly()"
        />
      }
    </app-section-separator>
    @if (controls.dhcpConfigFormGroup) {
      <app-ip-address-assignment-dhcp [editForm]="form" [ipProperties]="ipProperties()" [readonly]="readonly()" />
    }
    @if (controls.pppoeConfigFormGroup) {
      <app-ip-address-assignment-pppoe
        [editForm]="form"
        [ipProperties]="ipProperties()"
        [metaData]="form.pppoeMetaData"
        [readonly]="readonly()"
      />
    }
  `,
})
export class IpAddressAssignmentComponent {
  readonly editForm = input.required<IpAddressAssignmentForm>();
  /**
   * Handed on unchanged to the DHCP and PPPoE parts, and undefined if the parent doesn't set it.
   * The static part doesn't get it.
   */
  readonly ipProperties = input<StaticIpConfig>();
  /**
   * Goes down to the radio group and the three parts. With fewer than two schemes, a static text
   * replaces the radio group, so there is nothing to lock.
   */
  readonly readonly = input(false);

  /**
   * Gives each radio item an id, with the label standing in for a missing one: `{ label: 'x' }`
   * becomes `{ label: 'x', id: 'x' }`. `??` replaces only null and undefined, so an id of 0 or an
   * empty string is kept. The spread makes copies, which leaves the form's own items unchanged.
   * The result is cached until `editForm` yields another object or a signal that was read on the
   * way changes.
   */
  protected readonly schemeItems = computed(() =>
    this.editForm().ipAssignmentSchemeItems.map(item => ({ ...item, id: item.id ?? item.label })),
  );
}

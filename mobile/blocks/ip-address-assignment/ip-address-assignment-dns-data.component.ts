/*
 * Shows the DNS section in the form that the given group calls for. An enabled group gets the
 * choice of the mode. If the group contains server controls, they appear as input fields;
 * otherwise the servers from the IP properties appear as plain text. The component keeps no state:
 * edits go straight into the controls of the form group passed in.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { DnsServersEnum } from '@common/networks/dns-servers-enum';
import type { DnsFormGroup } from '@common/wan/ip-address-assignment-form';
import type { StaticIpConfig } from '@common/wan/static-ip-config';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';

/** The DNS servers: assigned automatically, or entered by the user. */
@Component({
  selector: 'app-ip-address-assignment-dns-data',
  imports: [
    InputFieldComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    SectionSeparatorComponent,
    StaticFieldComponent,
  ],
  template: `
    @let group = dnsFormGroup();
    @if (group.enabled || group.controls.dnsServersFormGroup || ipProperties()) {
      <app-section-separator text="ip-address-assignment.title-dns">
        @if (group.enabled) {
          <app-radio-group-block
            [radioItems]="modeItems"
            [readonly]="readonly()"
            [formControl]="group.controls.dnsServerAssignationMode"
          />
        }
        @if (group.controls.dnsServersFormGroup; as servers) {
          @for (field of serverFields; track field.name) {
            @let control = servers.controls[field.name];
            <app-input-field
              [label]="field.label"
              inputmode="ip-address"
              [errorMsg]="getErrorStr(control.errors)"
              [readonly]="readonly()"
              [formControl]="control"
            />
          }
        } @else if (ipProperties(); as properties) {
          <app-static-field
            label="ip-address-assignment.label-primary-dns"
            [text]="properties.primaryDns?.getIpAddress() ?? ''"
          />
          @if (properties.secondaryDns; as secondary) {
            <app-static-field label="ip-address-assignment.label-secondary-dns" [text]="secondary.getIpAddress()" />
          }
        }
      </app-section-separator>
    }
  `,
  // Draws the grey strip that separates this section from the previous one. `app-section-separator` only draws that
  // strip if another element precedes it in the same parent.
  styles: ':host:has(> *) { display: block; border-top: 8px solid var(--qv-band); }',
})
export class IpAddressAssignmentDnsDataComponent {
  /**
   * A disabled group hides the choice of the mode, but its server controls are still drawn if they
   * exist.
   */
  readonly dnsFormGroup = input.required<DnsFormGroup>();
  /**
   * Used only while the group has no server controls. With neither these properties, server
   * controls nor an enabled group, the whole section is left out.
   */
  readonly ipProperties = input<StaticIpConfig>();
  readonly readonly = input(false);

  /**
   * The template calls this as a method of the component, so the function can't rely on `this`
   * being `CustomValidators`.
   */
  protected readonly getErrorStr = CustomValidators.getErrorStr;
  /**
   * The value is the enum member itself, while the id is its text form.
   */
  protected readonly modeItems: RadioItem<DnsServersEnum>[] = DnsServersEnum.members.map(value => ({
    value,
    id: String(value.getId()),
    label: value.getLabel(),
  }));
  /**
   * The names are the keys under which the template looks up the server controls, so they must
   * match the form group. `as const` keeps them as literal types, which makes that lookup
   * type-safe.
   */
  protected readonly serverFields = [
    { name: 'primaryDns', label: 'ip-address-assignment.label-primary-dns' },
    { name: 'secondaryDns', label: 'ip-address-assignment.label-secondary-dns' },
  ] as const;
}

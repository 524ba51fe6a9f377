/*
 * Lists address, netmask and gateway as read-only fields. The scheme changes only the labels: with
 * PPPoE, the same two addresses are called local and remote.
 */
import { Component, computed, input } from '@angular/core';
import { IpAssignmentSchemeEnum } from '@common/wan/ip-assignment-scheme-enum';
import type { StaticIpConfig } from '@common/wan/static-ip-config';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';

/** The current IP address of a device or an internet connection. */
@Component({
  selector: 'app-ip-address-assignment-connectivity',
  imports: [StaticFieldComponent],
  template: `
    @for (field of fields(); track field.label) {
      <app-static-field [label]="field.label" [text]="field.text ?? ''" />
    }
  `,
})
export class IpAddressAssignmentConnectivityComponent {
  readonly ipProperties = input<StaticIpConfig>();
  readonly ipAssignmentScheme = input.required<IpAssignmentSchemeEnum>();

  protected readonly fields = computed(() => {
    const properties = this.ipProperties();
    const isPppoe = this.ipAssignmentScheme() === IpAssignmentSchemeEnum.PPPOE;
    // Without properties the list is empty and the component draws nothing.
    if (!properties) return [];
    // A missing address or gateway keeps its row, and the template shows it as an empty text. The
    // netmask has no such fallback and must be present. The labels must differ, because the
    // template tracks the rows by them.
    return [
      {
        label: isPppoe ? 'ip-address-assignment.label-local-ip-address' : 'ip-address-assignment.label-ip-address',
        text: properties.ipAddress?.getIpAddress(),
      },
      { label: 'ip-address-assignment.label-netmask', text: String(properties.netmask.getId()) },
      {
        label: isPppoe ? 'ip-address-assignment.label-remote-ip-address' : 'ip-address-assignment.label-gateway',
        text: properties.ipGateway?.getIpAddress(),
      },
    ];
  });
}

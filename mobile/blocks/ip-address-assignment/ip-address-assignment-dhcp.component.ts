/*
 * Combines two independent parts for DHCP: the connection details, drawn if the form allows it,
 * and the DNS section, drawn if the form has a DHCP group. Both get the same IP properties, and
 * only the DNS section can be edited.
 */
import { Component, input } from '@angular/core';
import type { IpAddressAssignmentForm } from '@common/wan/ip-address-assignment-form';
import { IpAssignmentSchemeEnum } from '@common/wan/ip-assignment-scheme-enum';
import type { StaticIpConfig } from '@common/wan/static-ip-config';

import { IpAddressAssignmentConnectivityComponent } from './ip-address-assignment-connectivity.component';
import { IpAddressAssignmentDnsDataComponent } from './ip-address-assignment-dns-data.component';

/** For connections with DHCP: shows the assigned IP address and lets the user edit the DNS servers. */
@Component({
  selector: 'app-ip-address-assignment-dhcp',
  imports: [IpAddressAssignmentConnectivityComponent, IpAddressAssignmentDnsDataComponent],
  template: `
    @if (editForm().canShowIpPropertiesData()) {
      <app-ip-address-assignment-connectivity [ipProperties]="ipProperties()" [ipAssignmentScheme]="scheme" />
    }
    @if (editForm().formGroup.controls.dhcpConfigFormGroup; as group) {
      <app-ip-address-assignment-dns-data
        [dnsFormGroup]="group.controls.dnsConfigFormGroup"
        [ipProperties]="ipProperties()"
        [readonly]="readonly()"
      />
    }
  `,
})
export class IpAddressAssignmentDhcpComponent {
  readonly editForm = input.required<IpAddressAssignmentForm>();
  readonly ipProperties = input<StaticIpConfig>();
  /**
   * Passed on to the DNS section only, since the connection details have no editable fields.
   */
  readonly readonly = input(false);

  /**
   * A field, because the template can't reach an imported constant. It selects the plain address
   * and gateway labels.
   */
  protected readonly scheme = IpAssignmentSchemeEnum.DHCP;
}

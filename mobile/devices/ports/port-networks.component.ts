import { Component, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import type { WiredNetwork } from '@common/networks/wired-network';
import type { PortNetworkMapping } from '@common/ports/ethernet-port-config';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

import { PortNetworkMappingComponent } from './port-network-mapping.component';

/** The section with the networks of a port or a link aggregation, and what is wrong with them. */
@Component({
  selector: 'app-port-networks',
  imports: [PortNetworkMappingComponent, ReactiveFormsModule, SectionSeparatorComponent, WarningRowComponent],
  template: `
    <app-section-separator text="port-network-mapping-component.title">
      @if (error()) {
        <app-warning-row iconType="alert" [asError]="true" [text]="error()" />
      }
      @if (warning()) {
        <app-warning-row [text]="warning()" />
      }
      <app-port-network-mapping
        [wiredNetworkList]="wiredNetworkList()"
        [isUplinkPort]="isUplinkPort()"
        [isVoiceSupported]="isVoiceSupported()"
        [isTaggedManagementNetworkSupported]="isTaggedManagementNetworkSupported()"
        [readonly]="readonly()"
        [formControl]="control()"
      />
    </app-section-separator>
  `,
})
export class PortNetworksComponent {
  readonly control = input.required<FormControl<PortNetworkMapping>>();
  readonly wiredNetworkList = input.required<readonly WiredNetwork[]>();
  readonly error = input<string>();
  readonly warning = input('');
  readonly isUplinkPort = input(false);
  readonly isVoiceSupported = input(false);
  readonly isTaggedManagementNetworkSupported = input(false);
  readonly readonly = input(false);
}

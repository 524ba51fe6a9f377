import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

import type { PortEditorPageBase } from './port-editor-page-base';
import { PortNetworkMappingComponent } from './port-network-mapping.component';

/** The networks of a port or a link aggregation, with errors and warnings. */
@Component({
  selector: 'app-port-networks',
  imports: [PortNetworkMappingComponent, ReactiveFormsModule, WarningRowComponent],
  template: `
    @let editor = page();
    @if (editor.networkMappingError; as error) {
      <app-warning-row iconType="alert" [asError]="true" [text]="error" />
    }
    @if (editor.networkRestrictionWarning) {
      <app-warning-row [text]="editor.networkRestrictionWarning" />
    }
    @if (editor.wiredNetworkList; as networks) {
      <app-port-network-mapping
        [wiredNetworkList]="networks"
        [isUplinkPort]="editor.virtualPort.isUplink"
        [isVoiceSupported]="isVoiceSupported()"
        [isTaggedManagementNetworkSupported]="!!editor.device.capabilities.has.taggedManagementNetwork"
        [readonly]="!editor.canUpdate"
        [formControl]="editor.portForm.controls.portNetworkMapping"
      />
    }
  `,
})
export class PortNetworksComponent {
  readonly page = input.required<PortEditorPageBase>();
  readonly isVoiceSupported = input(false);
}

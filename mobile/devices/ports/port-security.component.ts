import { Component, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';

import type { PortSecurityBase } from './port-security-base';
import { VirtualPortSecurityProtectionsBannerComponent } from './virtual-port-security-protections-banner.component';

type PortSecurityControls = Record<
  'securityProtections' | 'isProtectedPortEnabled' | 'isBpduGuardEnabled',
  FormControl<boolean>
>;

/** The security settings of a port or a link aggregation. */
@Component({
  selector: 'app-port-security',
  imports: [ReactiveFormsModule, ToggleBlockComponent, VirtualPortSecurityProtectionsBannerComponent],
  template: `
    @let security = page();
    @let fields = controls();
    @if (security.supportsSecurityProtections) {
      <app-toggle-block
        id="port-overview-security-protections-toggle"
        label="port-details.security-protections.label"
        [readonly]="readonly()"
        [formControl]="fields.securityProtections"
      />
      @if (fields.securityProtections.value && security.securityProtectionsBannerConfig; as config) {
        <app-virtual-port-security-protections-banner [config]="config" />
      }
    }
    @if (security.supportPortIsolation) {
      <app-toggle-block
        data-testid="port-overview-security-isolation-toggle"
        label="port-details.port-isolation.label"
        [readonly]="readonly()"
        [formControl]="fields.isProtectedPortEnabled"
      />
    }
    @if (security.supportsBpduGuardProtections) {
      <app-toggle-block
        data-testid="port-overview-bpdu-guard-toggle"
        label="port-details.bpdu-guard.label"
        [readonly]="readonly()"
        [formControl]="fields.isBpduGuardEnabled"
      />
    }
  `,
})
export class PortSecurityComponent {
  /**
   * The page that contains this component. It determines which settings the device supports, and which warnings are
   * visible.
   */
  readonly page = input.required<PortSecurityBase>();
  readonly controls = input.required<PortSecurityControls>();
  readonly readonly = input(false);
}

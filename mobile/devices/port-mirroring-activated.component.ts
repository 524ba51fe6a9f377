import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-port-mirroring-activated',
  imports: [TranslatePipe],
  template: `<i aria-hidden="true" class="qv-mirroring"></i> {{ 'device-details.port-mirroring.activated-status-label' | translate }}`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--qv-space-3);
      margin: var(--qv-space-4);
      padding: var(--qv-space-3) var(--qv-space-4);
      border: 1px solid var(--qv-border);
      border-radius: var(--qv-radius-m);
    }
    i {
      color: var(--qv-muted);
      font-size: 1.5rem;
    }
  `,
})
export class PortMirroringActivatedComponent {}

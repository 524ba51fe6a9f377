import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-port-mirroring-activated',
  imports: [TranslatePipe],
  template: `<i aria-hidden="true" class="qv-mirroring"></i>
    {{ 'device-details.port-mirroring.activated-status-label' | translate }}`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--qv-space-3);
      min-height: var(--qv-touch);
      padding-inline: var(--qv-edge);
    }
    i {
      width: 1.75rem;
      color: var(--qv-muted);
      font-size: 1.5rem;
      text-align: center;
    }
  `,
})
export class PortMirroringActivatedComponent {}

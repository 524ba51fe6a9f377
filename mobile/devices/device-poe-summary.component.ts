import { Component } from '@angular/core';
import { PoeSummaryBase } from '@common/devices/poe-summary-base';
import { TranslatePipe } from '@ngx-translate/core';

/** How much power a switch can give over its ports, and how much it gives. */
@Component({
  selector: 'app-device-poe-summary',
  imports: [TranslatePipe],
  template: `
    <div>
      <i aria-hidden="true" [class]="poeTotalIcon"></i><strong>{{ poeTotalPower }}</strong>
      <span class="description-grayed">{{ 'device-details.power-over-ethernet.total-budget' | translate }}</span>
    </div>
    <div>
      <i aria-hidden="true" [class]="poeConsumedIcon"></i><strong>{{ poeConsumedPower }}</strong>
      <span class="description-grayed">{{ 'device-details.power-over-ethernet.power-consumption' | translate }}</span>
    </div>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--qv-space-4);
    }
    div {
      flex: 1;
      min-width: 0;
    }
    i {
      margin-inline-end: var(--qv-space-2);
      color: var(--qv-muted);
    }
    strong {
      font-size: var(--qv-text-title);
    }
    span {
      display: block;
    }
    .poe-fault {
      color: var(--qv-poor-text);
    }
    .poe-warning {
      color: var(--qv-fair-text);
    }
  `,
})
export class DevicePoeSummaryComponent extends PoeSummaryBase {}

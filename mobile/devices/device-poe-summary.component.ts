import { Component } from '@angular/core';
import { PoeSummaryBase } from '@common/devices/poe-summary-base';
import { TranslatePipe } from '@ngx-translate/core';

/** The PoE budget of a switch and its current consumption. */
@Component({
  selector: 'app-device-poe-summary',
  imports: [TranslatePipe],
  template: `
    <div class="values">
      <div>
        <span class="figure"><i aria-hidden="true" [class]="poeTotalIcon"></i>{{ poeTotalPower }}</span>
        <span class="description-grayed">{{ 'device-details.power-over-ethernet.total-budget' | translate }}</span>
      </div>
      <div>
        <span class="figure"><i aria-hidden="true" [class]="poeConsumedIcon"></i>{{ poeConsumedPower }}</span>
        <span class="description-grayed">{{ 'device-details.power-over-ethernet.power-consumption' | translate }}</span>
      </div>
    </div>
  `,
  styles: `
    :host {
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

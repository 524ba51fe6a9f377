import { Component, input } from '@angular/core';
import type { PotentialDevice } from '@common/onboarding/potential-device';

import { DetectedDeviceItemComponent } from './detected-device-item.component';

@Component({
  selector: 'app-detected-device-list',
  imports: [DetectedDeviceItemComponent],
  template: `
    @if (devices().length) {
      <ul role="list" class="rows">
        @for (device of devices(); track device.id) {
          <li><app-detected-device-item [device]="device" /></li>
        }
      </ul>
    }
  `,
})
export class DetectedDeviceListComponent {
  readonly devices = input<readonly PotentialDevice[]>([]);
}

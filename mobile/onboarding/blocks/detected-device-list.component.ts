import { Component, input } from '@angular/core';
import type { PotentialDevice } from '@common/onboarding/potential-device';
import { IonList } from '@ionic/angular/ion-list';

import { DetectedDeviceItemComponent } from './detected-device-item.component';

@Component({
  selector: 'app-detected-device-list',
  imports: [DetectedDeviceItemComponent, IonList],
  template: `
    @if (devices().length) {
      <ion-list>
        @for (device of devices(); track device.id) {
          <app-detected-device-item [device]="device" />
        }
      </ion-list>
    }
  `,
})
export class DetectedDeviceListComponent {
  readonly devices = input<readonly PotentialDevice[]>([]);
}

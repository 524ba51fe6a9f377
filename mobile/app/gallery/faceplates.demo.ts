import { Component } from '@angular/core';
import { EthernetPortsPanelComponent } from '@common/ports/faceplate/ethernet-ports-panel.component';

import { demoDevice, FACEPLATE_MODELS } from './faceplate-devices';

/** The faceplate of every model with more than one port. */
@Component({
  selector: 'app-faceplates-demo',
  imports: [EthernetPortsPanelComponent],
  host: { style: 'display: block' },
  template: `
    @for (device of devices; track device.id) {
      <p class="description-grayed">{{ device.name }}</p>
      <lib-ethernet-ports-panel [device]="device" />
    }
  `,
})
export default class FaceplatesDemo {
  protected readonly devices = FACEPLATE_MODELS.map(model => demoDevice(model));
}

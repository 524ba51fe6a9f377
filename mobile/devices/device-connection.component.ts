import { Component, input, output } from '@angular/core';
import { DeviceOrStack } from '@common/devices/combined-inventory';
import { DeviceTopologyComponent } from '@common/devices/device-topology.component';

/** How a device or a stack is connected, with the way to the device above it. */
@Component({
  selector: 'app-device-connection',
  imports: [DeviceTopologyComponent],
  template: `
    <lib-device-topology [deviceEntity]="deviceEntity()">
      @if (deviceEntity().uplink; as uplink) {
        <div uplink-device-info>
          @if (uplink.id) {
            <button type="button" id="device-details-go-to-uplink-device-details-button" class="link-text" (click)="uplinkClick.emit(uplink.id)">{{ uplinkDeviceName() }}</button>
          } @else {
            {{ uplinkDeviceName() }}
          }
        </div>
      }
    </lib-device-topology>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--qv-space-4);
    }
    button {
      min-height: var(--qv-touch);
      padding: 0 var(--qv-space-2);
      border: 0;
      background: none;
      font: inherit;
      font-weight: var(--qv-bold);
    }
  `,
})
export class DeviceConnectionComponent {
  readonly deviceEntity = input.required<DeviceOrStack>();
  readonly uplinkDeviceName = input('');

  readonly uplinkClick = output<string>();
}

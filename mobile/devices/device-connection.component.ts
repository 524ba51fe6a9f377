import { Component, input, output } from '@angular/core';
import { DeviceOrStack } from '@common/devices/combined-inventory';
import { DeviceTopologyComponent } from '@common/devices/device-topology.component';

/** Shows how a device or a stack is connected, with a link to its uplink device. */
@Component({
  selector: 'app-device-connection',
  imports: [DeviceTopologyComponent],
  template: `
    <lib-device-topology [deviceEntity]="deviceEntity()">
      @if (deviceEntity().uplink; as uplink) {
        <div uplink-device-info>
          @if (uplink.id) {
            <button
              type="button"
              id="device-details-go-to-uplink-device-details-button"
              (click)="uplinkClick.emit(uplink.id)"
            >
              {{ uplinkDeviceName() }}<i aria-hidden="true" class="qv-carat-right"></i>
            </button>
          } @else {
            <div class="uplink">{{ uplinkDeviceName() }}</div>
          }
        </div>
      }
    </lib-device-topology>
  `,
  styles: `
    :host {
      display: block;
      padding-top: var(--qv-space-1);
    }
    button,
    .uplink {
      display: flex;
      align-items: center;
      gap: var(--qv-space-3);
      box-sizing: border-box;
      width: 100%;
      min-height: 56px;
      padding: var(--qv-space-2) var(--qv-edge);
      font-weight: var(--qv-bold);
      text-align: start;
      overflow-wrap: anywhere;
    }
    button {
      justify-content: space-between;
    }
    button:active {
      background: var(--qv-accent-wash);
    }
    i {
      flex: none;
      width: 1.75rem;
      color: var(--qv-accent);
      font-size: 1.25rem;
      text-align: center;
    }
    [uplink-device-info] {
      background: linear-gradient(var(--qv-line), var(--qv-line)) var(--qv-edge) 100% / 100% 1px no-repeat;
    }
  `,
})
export class DeviceConnectionComponent {
  readonly deviceEntity = input.required<DeviceOrStack>();
  readonly uplinkDeviceName = input('');

  readonly uplinkClick = output<string>();
}

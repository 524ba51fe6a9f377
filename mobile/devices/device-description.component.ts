import { Component, input } from '@angular/core';
import { InventoryDevice } from '@common/devices/inventory-device';
import { TranslatePipe } from '@ngx-translate/core';

/** The picture, model and current status of a device. */
@Component({
  selector: 'app-device-description',
  imports: [TranslatePipe],
  template: `
    @let shown = device();
    @let status = shown.statusInfo;
    <div class="picture">
      <img [src]="shown.getImageBig()" alt="" />
      @if (shown.deviceStackRole; as role) {
        <div>{{ role.getStr() | translate }}</div>
      }
    </div>
    <div class="facts">
      @if (shown.hasGatewayRole) {
        <div>{{ shown.getRoleStr() | translate }}</div>
      }
      <div class="health">
        <i aria-hidden="true" [class]="status.health.getIconClassWithColor()"></i
        >{{
          'global-common.health-and-state'
            | translate
              : { health: status.health.getStr() | translate, state: status.operationalState.getStr() | translate }
        }}
      </div>
      <div class="code">{{ shown.macAddress.getFormattedStr() }}</div>
      <div class="code">{{ shown.serialNumber }}</div>
      <div>{{ shown.model.getStrLong() | translate }}</div>
      <div class="code">{{ shown.sku }}</div>
      @if (shown.deviceSoftwareVersion; as version) {
        <div>{{ 'device-details.text-version' | translate: { version } }}</div>
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--qv-space-3);
      padding: var(--qv-space-3) var(--qv-edge);
    }
    .picture {
      flex: none;
      width: 104px;
      font-size: var(--qv-text-small);
      text-align: center;
      hyphens: auto;
    }
    img {
      display: block;
      width: 100%;
      aspect-ratio: 4 / 3;
    }
    .facts {
      min-width: 0;
      font-size: var(--qv-text-small);
      overflow-wrap: anywhere;
    }
    .code {
      color: var(--qv-muted);
    }
    .health {
      display: flex;
      align-items: center;
      gap: var(--qv-space-2);
      font-size: var(--qv-text-title);
      font-weight: var(--qv-bold);
      line-height: 1.2;
    }
  `,
})
export class DeviceDescriptionComponent {
  readonly device = input.required<InventoryDevice>();
}

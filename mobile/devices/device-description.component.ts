import { Component, input } from '@angular/core';
import { InventoryDevice } from '@common/devices/inventory-device';
import { TranslatePipe } from '@ngx-translate/core';

/** What a device is and how it is. */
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
      <div class="health"><i aria-hidden="true" [class]="status.health.getIconClassWithColor()"></i>{{ status.health.getStr() | translate }}, {{ status.operationalState.getStr() | translate }}</div>
      <div>{{ shown.macAddress.getFormattedStr() }}</div>
      <div>{{ shown.serialNumber }}</div>
      <div>{{ shown.model.getStrLong() | translate }}</div>
      <div>{{ shown.sku }}</div>
      @if (shown.deviceSoftwareVersion; as version) {
        <div>{{ 'device-details.text-version' | translate: { version } }}</div>
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--qv-space-4);
    }
    .picture {
      flex: none;
      width: 112px;
      color: var(--qv-muted);
      font-size: var(--qv-text-small);
      text-align: center;
    }
    img {
      display: block;
      width: 100%;
      height: 96px;
      object-fit: contain;
    }
    .facts {
      min-width: 0;
      color: var(--qv-muted);
      font-size: var(--qv-text-small);
      line-height: 1.5;
      overflow-wrap: anywhere;
    }
    .health {
      color: var(--qv-text);
      font-size: var(--qv-text-body);
      font-weight: var(--qv-bold);
    }
    i {
      margin-inline-end: var(--qv-space-2);
    }
  `,
})
export class DeviceDescriptionComponent {
  readonly device = input.required<InventoryDevice>();
}

import { Component, inject } from '@angular/core';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { LocateService } from '@common/devices/locate.service';
import { ApiSitePermission } from '@common/wire/access';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { PastilleColorStyleEnum, PastilleComponent } from '@mobile/blocks/pastille.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { filter, merge } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceActionPageBase } from './device-action-page-base';

/** CSS animations that imitate the colour and speed of the locator LED. */
const LED_ANIMATION_AP = 'animatePulseGreenQuick';
const LED_ANIMATION_SWITCH = 'animatePulseBlue';

/** Switches the locator LEDs of a device or a stack on and off. */
@Component({
  selector: 'app-locate',
  imports: [PAGE_PARTS, PastilleComponent, ToggleBlockComponent],
  styleUrl: './actions.scss',
  template: `
    <header id="locate-page-header"><app-header [headerOptions]="header" /></header>
    <ion-content id="locate-page-content">
      <app-pastille
        [icon]="entity.getIcon()"
        [colorStyle]="pastilleStyle"
        [animation]="locateService.isLocatorLedActive ? animation : ''"
      />
      <app-page-header [title]="entity.name" />
      @if (!locateService.getDeviceStack()) {
        <app-toggle-block
          label="device-details.actions.locate.button-label"
          [readonly]="!canLocate()"
          [checked]="locateService.areAllOn()"
          (change)="locateService.onLocateAllDevices($event)"
        />
      } @else {
        @if (locateService.devices.length > 1) {
          <app-toggle-block
            label="device-stack.all-devices"
            [readonly]="!canLocate()"
            [checked]="locateService.areAllOn()"
            (change)="locateService.onLocateAllDevices($event)"
          />
        }
        @for (device of locateService.devices; track device.id) {
          <app-toggle-block
            [label]="getMemberName(device.id)"
            [readonly]="!canLocate()"
            [checked]="locateService.isOn(device)"
            (change)="locateService.onLocateDevice(device.id, $event)"
          />
        }
      }
      <p>{{ getDescription() }}</p>
    </ion-content>
  `,
})
export class LocatePage extends DeviceActionPageBase {
  private readonly inventoryFormatterService = inject(InventoryFormatterService);
  private readonly pluralService = inject(PluralService);
  protected readonly locateService = inject(LocateService);
  protected readonly canLocate = injectPermission(ApiSitePermission.InventoryExecuteLocate);

  protected readonly entity = this.inventoryService.getCurrentDeviceStack() ?? this.device;
  private readonly isAccessPoint = !!this.entity.capabilities.has.wireless;
  protected readonly header = this.getHeader('device-details.actions.locate.name');
  protected readonly pastilleStyle = PastilleColorStyleEnum.LIGHT_THEME;
  protected readonly animation = this.isAccessPoint ? LED_ANIMATION_AP : LED_ANIMATION_SWITCH;

  constructor() {
    super();
    this.locateService.initDeviceEntity(this.entity);
    const updates = merge(
      this.inventoryService.getSelectedDevice(),
      this.inventoryService.getSelectedDeviceStack(),
    ).pipe(filter(update => update?.id === this.entity.id));
    // updates the toggles, because the LEDs stop blinking after a while
    injectScreenVisibility().whileVisible(() =>
      updates.subscribe(update => this.locateService.initDeviceEntity(update!)),
    );
  }

  protected getMemberName(deviceId: string) {
    return this.inventoryFormatterService.getMemberRoleName(this.deviceStack?.id, deviceId);
  }

  protected getDescription() {
    const texts = this.pluralService.createPluralMapping(
      `device-details.actions.locate.text-${this.isAccessPoint ? 'ap' : 'switch'}`,
    );
    return selectPlural(texts, this.locateService.devices.length);
  }
}

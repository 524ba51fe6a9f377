import { Component, computed, inject, input } from '@angular/core';
import type { PotentialDevice } from '@common/onboarding/potential-device';
import { PotentialDeviceStack } from '@common/onboarding/potential-device-stack';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { showPopup } from '@mobile/blocks/popups.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { DeviceStackMembersComponent } from './device-stack-members.component';

/**
 * A device or a stack that a search has found. A tap explains why it can't be added, or lists the members of the stack.
 * To let the user select the item, add an `<ion-radio>` as its content.
 */
@Component({
  selector: 'app-detected-device-item',
  imports: [IonItem, IonLabel, TranslatePipe],
  template: `
    @let found = device();
    <ion-item
      lines="inset"
      [class.is-poor]="found.ignoredReason"
      [button]="hasDetails()"
      [detail]="false"
      [id]="'detected-device-item-' + found.macAddress"
      (click)="hasDetails() && showDetails()"
    >
      <i slot="start" aria-hidden="true" class="device-icon {{ found.getIcon() }}"></i>
      <ion-label>
        <span class="name">{{ found.name }}</span>
        @if (hasDetails()) {
          <span class="link-text">{{ 'global-common.view-details' | translate }}</span>
        } @else {
          <span class="description-grayed">{{ found.modelStr | translate }}</span>
        }
      </ion-label>
      @if (showDeviceLinkIcon()) {
        @if (found.ignoredReason; as reason) {
          <i
            slot="end"
            role="img"
            class="qv-info-circled error-glyph"
            [attr.aria-label]="reason.getStr() | translate"
          ></i>
        } @else {
          <i slot="end" aria-hidden="true" class="connected {{ found.linkType.getIcon() }}"></i>
        }
      }
      <ng-content select="ion-radio" />
    </ion-item>
  `,
  styles: `
    .name,
    .link-text,
    .description-grayed {
      display: block;
      overflow-wrap: anywhere;
    }
    .name {
      font-weight: var(--qv-bold);
    }
    .connected {
      color: var(--qv-good-text);
      font-size: 1.5rem;
    }
    .error-glyph {
      transform: rotate(180deg);
      color: var(--qv-poor-text);
      font-size: var(--qv-glyph-poor);
    }
  `,
})
export class DetectedDeviceItemComponent {
  private readonly popoverController = inject(PopoverController);
  private readonly translateService = inject(TranslateService);

  readonly device = input.required<PotentialDevice>();
  readonly showDeviceLinkIcon = input(true);

  protected readonly hasDetails = computed(
    () => !!this.device().ignoredReason || this.device() instanceof PotentialDeviceStack,
  );

  protected async showDetails() {
    const device = this.device();
    if (device.ignoredReason) {
      await showPopup(this.popoverController, {
        title: this.translateService.instant('add-devices.search.popup-ignored-device-title', {
          serialNumber: device.serialNumber,
        }),
        message: device.ignoredReason.getStr(),
        buttonItems: [{ id: 'detected-device-item-ignored-reason', text: 'popup-confirm.button-ok' }],
      });
    } else {
      const popover = await this.popoverController.create({
        component: DeviceStackMembersComponent,
        componentProps: { deviceStack: device },
        cssClass: 'centered-popover',
      });
      await popover.present();
    }
  }
}

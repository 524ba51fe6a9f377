import { Component, computed, input } from '@angular/core';
import { DeviceRoleEnum } from '@common/devices/device-role-enum';
import { DeviceTypeEnum } from '@common/devices/device-type-enum';
import type { PotentialDevice } from '@common/onboarding/potential-device';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { TranslatePipe } from '@ngx-translate/core';

/** How many devices of each kind are about to be added. */
@Component({
  selector: 'app-added-devices',
  imports: [IonItem, IonLabel, IonList, SectionSeparatorComponent, TranslatePipe],
  template: `
    <app-section-separator text="create-site.summary.label-devices-added" />
    <ion-list>
      @for (row of rows(); track row.text) {
        <ion-item lines="none">
          <i slot="start" aria-hidden="true" [class]="row.icon"></i>
          <ion-label>{{ row.text | translate: { count: row.count } }}</ion-label>
        </ion-item>
      }
    </ion-list>
  `,
})
export class AddedDevicesComponent {
  readonly addedDevices = input<readonly PotentialDevice[]>([]);
  /** The only one is to be the site's router. */
  readonly isRouter = input(false);

  protected readonly rows = computed(() => {
    const counts = new Map<DeviceTypeEnum | DeviceRoleEnum, number>();
    for (const { deviceType } of this.addedDevices()) {
      const kind = this.isRouter() ? DeviceRoleEnum.GATEWAY : deviceType;
      counts.set(kind, (counts.get(kind) ?? 0) + 1);
    }
    if (!counts.size) return [{ icon: 'qv-devices-not-found', text: 'create-site.summary.message-no-devices-added', count: 0 }];
    return [...counts].sort(([, a], [, b]) => b - a).map(([kind, count]) => ({ icon: kind.getIcon(), text: count > 1 ? kind.getStrPlural() : kind.getStrSingular(), count }));
  });
}

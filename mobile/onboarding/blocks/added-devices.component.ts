import { Component, computed, input } from '@angular/core';
import { DeviceRoleEnum } from '@common/devices/device-role-enum';
import { DeviceTypeEnum } from '@common/devices/device-type-enum';
import type { PotentialDevice } from '@common/onboarding/potential-device';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { TranslatePipe } from '@ngx-translate/core';

/** Summarises how many devices of each type will be added. */
@Component({
  selector: 'app-added-devices',
  imports: [SectionSeparatorComponent, TranslatePipe],
  template: `
    <app-section-separator text="create-site.summary.label-devices-added" />
    <ul role="list" class="rows">
      @for (row of rows(); track row.text) {
        <li>
          <div class="plain-row">
            <i aria-hidden="true" [class]="row.icon"></i>
            <div>{{ row.text | translate: { count: row.count } }}</div>
          </div>
        </li>
      }
    </ul>
  `,
})
export class AddedDevicesComponent {
  readonly addedDevices = input<readonly PotentialDevice[]>([]);
  /** Whether the only device will be the router of the site. */
  readonly isRouter = input(false);

  protected readonly rows = computed(() => {
    const counts = new Map<DeviceTypeEnum | DeviceRoleEnum, number>();
    for (const { deviceType } of this.addedDevices()) {
      const kind = this.isRouter() ? DeviceRoleEnum.GATEWAY : deviceType;
      counts.set(kind, (counts.get(kind) ?? 0) + 1);
    }
    if (!counts.size)
      return [{ icon: 'qv-devices-not-found', text: 'create-site.summary.message-no-devices-added', count: 0 }];
    return [...counts]
      .sort(([, a], [, b]) => b - a)
      .map(([kind, count]) => ({
        icon: kind.getIcon(),
        text: count > 1 ? kind.getStrPlural() : kind.getStrSingular(),
        count,
      }));
  });
}

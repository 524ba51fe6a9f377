import { Component, computed, inject, input } from '@angular/core';
import { AppLocale } from '@common/core/app-locale';
import type { PotentialDevice } from '@common/onboarding/potential-device';
import { PotentialDeviceStack } from '@common/onboarding/potential-device-stack';
import { PopoverContent, PopupsComponent } from '@mobile/blocks/popups.component';
import { TranslateService } from '@ngx-translate/core';

/** Lists the members of a stack that a search has found. */
@Component({
  selector: 'app-device-stack-members',
  imports: [PopupsComponent],
  template: `
    <app-popups [popoverContent]="popoverContent()">
      <ul role="list">
        @for (member of deviceStack().devices; track member.id) {
          <li>{{ describe(member) }}</li>
        }
      </ul>
    </app-popups>
  `,
  styles: `
    ul {
      margin: var(--qv-space-3) 0 0;
      padding: 0;
      list-style: none;
    }
    li {
      padding-block: var(--qv-space-1);
    }
  `,
})
export class DeviceStackMembersComponent {
  private readonly translateService = inject(TranslateService);

  readonly deviceStack = input.required<PotentialDeviceStack>();

  protected readonly popoverContent = computed((): PopoverContent => ({
    title: this.translateService.instant('device-stack.popup-confirm.title', {
      serialNumber: this.deviceStack().serialNumber,
    }),
    message: 'device-stack.popup-confirm.message',
    buttonItems: [{ id: 'device-stacking-members-button-ok', text: 'popup-confirm.button-ok' }],
  }));

  /** Returns a text such as "Conductor SN123 (Brevan 24)". */
  protected describe({ deviceStackRole: role, serialNumber, model }: PotentialDevice) {
    const before = [role && this.translate(role.getStr()), serialNumber].filter(Boolean).join(' ');
    return AppLocale.inBrackets(this.translate(model.getStrShort()), { before });
  }

  private translate(key: string): string {
    return this.translateService.instant(key);
  }
}

import { Component, computed, inject, input } from '@angular/core';
import { TEXT_BOLD_CLASS } from '@common/core/formatted-text';
import { PluralService, selectPlural } from '@common/core/plural.service';
import type { PotentialDevice } from '@common/onboarding/potential-device';
import { PopoverContent, PopupsComponent } from '@mobile/blocks/popups.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

/** Warns about the changes to a site before a gateway is added. */
@Component({
  selector: 'app-device-addition-warnings-popover',
  imports: [PopupsComponent, WarningRowComponent],
  template: `
    <app-popups [popoverContent]="popoverContent()">
      @for (warning of warnings(); track warning.testId) {
        <app-warning-row [options]="warning" />
      }
    </app-popups>
  `,
})
export class DeviceAdditionWarningsPopoverComponent {
  private readonly pluralService = inject(PluralService);

  readonly config = input.required<{ siteName: string; device: PotentialDevice }>();

  protected readonly popoverContent = computed((): PopoverContent => {
    const { siteName, device } = this.config();
    return {
      title: 'add-devices.search.addition-warnings.title',
      message: {
        textTemplate: 'add-devices.search.addition-warnings.description',
        replace: {
          entityName: { text: device.name, isEntityName: true },
          siteName: { text: siteName, isEntityName: true },
        },
      },
      buttonItems: [
        { id: 'popup-confirm.button-cancel', text: 'popup-confirm.button-cancel' },
        { id: 'button-add', text: 'add-devices.search.addition-warnings.button-add' },
      ],
    };
  });

  protected readonly warnings = computed(() =>
    [...this.config().device.additionWarningMap].map(([kind, warnings]) => {
      const texts = this.pluralService.createPluralMapping(kind.getPluralMapping() ?? '');
      return {
        testId: `${kind.getId()}-banner`,
        type: 'info',
        text: {
          textTemplate: selectPlural(texts, warnings.length),
          replace: { entityName: { text: warnings[0].entityName, className: TEXT_BOLD_CLASS } },
        },
      };
    }),
  );
}

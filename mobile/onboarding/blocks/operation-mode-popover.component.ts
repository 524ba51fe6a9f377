import { Component, computed, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { AddDevicesForm } from '@common/onboarding/add-devices-form';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { PopoverContent, PopupsComponent } from '@mobile/blocks/popups.component';

const LABELS = 'create-site.add-devices.operating-mode.label-options';

/** Asks whether the only device of a new site will be its router. */
@Component({
  selector: 'app-operation-mode-popover',
  imports: [FormsModule, PopupsComponent, RadioGroupBlockComponent],
  template: `<app-popups [popoverContent]="popoverContent()"
    ><app-radio-group-block [radioItems]="modes" [(ngModel)]="choice().isGateway"
  /></app-popups>`,
})
export class OperationModePopoverComponent {
  readonly addDevicesForm = input.required<AddDevicesForm>();
  /** The object into which the popover writes the user's choice. */
  readonly choice = input.required<{ isGateway: boolean }>();

  protected readonly modes = [
    { id: 'private-mode', label: `${LABELS}.private-mode`, value: false },
    { id: 'gateway-mode', label: `${LABELS}.gateway-mode`, value: true },
  ];
  protected readonly popoverContent = computed((): PopoverContent => {
    const serialNumber = this.addDevicesForm().stepSearchControls.gateway?.value?.serialNumber ?? '';
    return {
      title: 'create-site.add-devices.operating-mode.title',
      message: {
        textTemplate: 'create-site.add-devices.operating-mode.description',
        replace: { entityName: { text: serialNumber, isEntityName: true } },
      },
      buttonItems: [
        { id: 'popup-confirm.button-cancel', text: 'popup-confirm.button-cancel' },
        { id: 'button-continue', text: 'popup-confirm.button-ok' },
      ],
    };
  });
}

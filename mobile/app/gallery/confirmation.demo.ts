import { Component, inject } from '@angular/core';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { SiteAdministrationConfirmationComponent } from '@mobile/blocks/site-administration-confirmation.component';
import { UpdateRequiredComponent } from '@mobile/blocks/update-required.component';
import { PopoverController } from '@mobile/shell/popover-controller';

@Component({
  selector: 'app-confirmation-demo',
  imports: [ButtonSquareComponent, UpdateRequiredComponent],
  template: `
    <app-button-square title="Remove access" (buttonClick)="confirm('Enter {{code}} to remove site access.')" />
    <app-button-square title="Standort löschen" (buttonClick)="confirm(long)" />
    <app-update-required />
  `,
})
export default class ConfirmationDemo {
  private readonly popoverController = inject(PopoverController);

  protected readonly long =
    'Der Standort und alle Einstellungen seiner Geräte werden unwiderruflich gelöscht. Geben Sie {{code}} ein, um fortzufahren.';

  protected async confirm(message: string) {
    const buttonItems = [
      { id: 'cancel', text: 'popup-confirm.button-cancel' },
      { id: 'remove', text: 'Remove' },
    ];
    const popover = await this.popoverController.create(
      SiteAdministrationConfirmationComponent.withPopoverContent({ title: 'Confirmation', message, buttonItems }),
    );
    await popover.present();
  }
}

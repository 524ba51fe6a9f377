import { Component, inject } from '@angular/core';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { PopoverContent, showPopup } from '@mobile/blocks/popups.component';
import { PopoverController } from '@mobile/shell/popover-controller';

const LONG =
  'Während der Aktualisierung starten alle Geräte dieses Standorts neu. Das Netzwerk ist für etwa zehn Minuten nicht erreichbar. ';

@Component({
  selector: 'app-popups-demo',
  imports: [ButtonSquareComponent],
  host: { style: 'display: block' },
  template: `
    @for (popup of popups; track popup.title) {
      <app-button-square [title]="popup.title ?? ''" (buttonClick)="open(popup)" />
    }
  `,
})
export default class PopupsDemo {
  private readonly popoverController = inject(PopoverController);

  protected readonly popups: PopoverContent[] = [
    {
      title: 'Restart the device?',
      message: 'Clients lose their <b>connection</b> for two minutes.',
      buttonItems: [{ text: 'Cancel' }, { text: 'Restart' }],
    },
    {
      title: 'Standort aktualisieren',
      message: LONG.repeat(6),
      warningMessage: 'Nicht vom Strom trennen.',
      buttonItems: [{ text: 'Später erinnern' }, { text: 'Jetzt aktualisieren', isEnabled: false }],
    },
    {
      title: 'Three choices',
      message: {
        textTemplate: 'global-common.default-entity-template',
        replace: { entityName: { text: 'Lobby', isEntityName: true } },
      },
      buttonItems: [{ text: 'First' }, { text: 'Second' }, { text: 'Third' }],
    },
    { title: 'One button', message: 'Saved.', buttonItems: [{ text: 'global-common.done' }] },
  ];

  protected open(popoverContent: PopoverContent) {
    void showPopup(this.popoverController, popoverContent);
  }
}

import type { PopoverController } from '@ionic/angular/popover-controller';

import { PopoverContent, PopupButtonItem, PopupsComponent } from './popups.component';

/** Asks in the middle of the screen before something is done. `deed` is the key of the button that does it; whatever else closes the question is a no. */
export async function askPopup(popoverController: PopoverController, question: Omit<PopoverContent, 'buttonItems'> & { deed: string; isFinal?: boolean }): Promise<boolean> {
  const { deed, isFinal, ...content } = question;
  const yes: PopupButtonItem = { text: deed, isFinal };
  const popoverContent: PopoverContent = { ...content, buttonItems: [{ text: 'popup-confirm.button-cancel' }, yes] };
  const popover = await popoverController.create({ component: PopupsComponent, componentProps: { popoverContent }, cssClass: 'centered-popover' });
  await popover.present();
  // who leaves the page while the question still closes has answered it
  return (await popover.onWillDismiss<PopupButtonItem>()).data === yes;
}

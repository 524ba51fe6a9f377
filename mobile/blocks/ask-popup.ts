import type { PopoverController } from '@mobile/shell/popover-controller';

import { PopoverContent, PopupButtonItem, PopupsComponent } from './popups.component';

interface Question extends Omit<PopoverContent, 'buttonItems'> {
  /** Key of the button that does it. */
  deed: string;
  isFinal?: boolean;
  /** Key of the other button, where "Cancel" could mean either. */
  back?: string;
}

/** Asks in the middle of the screen before something is done. Whatever but the deed closes the question is a no. */
export async function askPopup(popoverController: PopoverController, question: Question): Promise<boolean> {
  const { deed, isFinal, back = 'popup-confirm.button-cancel', ...content } = question;
  const yes: PopupButtonItem = { text: deed, isFinal };
  const popoverContent: PopoverContent = { ...content, buttonItems: [{ text: back }, yes] };
  const popover = await popoverController.create({
    component: PopupsComponent,
    componentProps: { popoverContent },
    cssClass: 'centered-popover',
  });
  await popover.present();
  // who leaves the page while the question still closes has answered it
  return (await popover.onWillDismiss<PopupButtonItem>()).data === yes;
}

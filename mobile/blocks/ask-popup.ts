import type { PopoverController } from '@mobile/shell/popover-controller';

import { PopoverContent, PopupButtonItem, PopupsComponent } from './popups.component';

interface Question extends Omit<PopoverContent, 'buttonItems'> {
  /** Translation key of the confirming button. */
  deed: string;
  isFinal?: boolean;
  /** Translation key of the other button, if "Cancel" would be ambiguous. */
  back?: string;
}

/** Asks the user to confirm an action. Returns true only if the user taps the confirming button. */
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
  // `onWillDismiss`, because the user may leave the page during the closing animation
  return (await popover.onWillDismiss<PopupButtonItem>()).data === yes;
}

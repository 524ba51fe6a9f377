import type { PopoverController } from '@mobile/shell/popover-controller';

import { PopoverContent, PopupButtonItem, PopupsComponent } from './popups.component';

interface Question extends Omit<PopoverContent, 'buttonItems'> {
  /** Translation key of the confirming button. */
  confirmKey: string;
  isFinal?: boolean;
  /** Translation key of the button that cancels. Only needed if "Cancel" would be ambiguous. */
  cancelKey?: string;
  /** IDs of the buttons. The defaults are the translation keys. */
  confirmId?: string;
  cancelId?: string;
}

/** Asks the user to confirm an action. Returns true only if the user taps the confirming button. */
export async function askPopup(popoverController: PopoverController, question: Question): Promise<boolean> {
  const { confirmKey, isFinal, cancelKey = 'popup-confirm.button-cancel', confirmId, cancelId, ...content } = question;
  const yes: PopupButtonItem = { text: confirmKey, id: confirmId, isFinal };
  const popoverContent: PopoverContent = { ...content, buttonItems: [{ text: cancelKey, id: cancelId }, yes] };
  const popover = await popoverController.create({
    component: PopupsComponent,
    componentProps: { popoverContent },
    cssClass: 'centered-popover',
  });
  await popover.present();
  // `onDidDismiss` would be too late: it waits for the closing animation, during which the user could leave the page
  return (await popover.onWillDismiss<PopupButtonItem>()).data === yes;
}

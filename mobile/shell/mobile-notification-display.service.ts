import { inject, Injectable, Injector, NgZone } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

import { NotificationContent, NotificationDisplayService } from '@common/backend/notification-display.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { escapeMarkup } from '@common/core/texts';
import { afterFrame } from '@mobile/blocks/after-frame';

/** Returns the height of the buttons and tabs at the bottom of the screen, or 0 if there are none. */
function getBottomBarHeight(): number {
  // the buttons of a question are higher up: a message above the page's buttons would cover them
  if (document.querySelector('ion-popover:not(.overlay-hidden)')) return 0;
  const bars = document.querySelectorAll('.add-button, ion-content ~ footer, ion-tab-bar, [page-foot]');
  const heights = [...bars]
    .filter(bar => !bar.matches(':is(.ion-page-hidden, .ion-page-invisible, [inert]) *'))
    .map(bar => bar.getBoundingClientRect())
    .filter(({ top, height }) => height > 0 && top > window.innerHeight / 2 && top < window.innerHeight)
    .map(({ top }) => window.innerHeight - top);
  return Math.max(0, ...heights);
}

/** Places the toast above the buttons and tabs at the bottom of the screen. */
function placeToast(toast: HTMLElement) {
  const height = getBottomBarHeight();
  // Ionic shows toasts above the safe area: extend it over the buttons and tabs, or restore that of the phone
  toast.style.setProperty('--ion-safe-area-bottom', height ? `${height}px` : null);
}

/** A message. `toast` is undefined until the code for toasts has loaded. */
interface Message {
  toast?: { dismiss(): Promise<boolean> };
}

/** Shows messages as toasts at the bottom of the screen, one at a time. */
@Injectable({ providedIn: 'root' })
export class MobileNotificationDisplayService extends NotificationDisplayService {
  private static readonly WARM_UP_MS = 3_000;
  private static readonly PLACEMENT_PERIOD_MS = 250;

  private readonly injector = inject(Injector);
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly zone = inject(NgZone);
  private current?: Message;

  constructor() {
    super();
    // Load the code for toasts in advance: without a connection, it couldn't be loaded to report the lost connection.
    this.zone.runOutsideAngular(() =>
      setTimeout(() => void this.loadToasts().catch(() => undefined), MobileNotificationDisplayService.WARM_UP_MS),
    );
  }

  protected override handleShowNotification(content: NotificationContent) {
    this.logger.debug(
      `Notification will be shown for "${content.messageKey}". Dismissing all previously shown notifications.`,
    );
    void this.close();
    const message: Message = {};
    this.current = message;
    this.present(content, message)
      .catch((error: unknown) => this.logger.error(`Could not show the notification: ${describeError(error)}`))
      .finally(() => {
        // another message may have replaced this one
        if (this.current === message) this.forget();
      });
  }

  protected override handleHideNotification() {
    void this.close()?.then(() => this.logger.debug('Notification dismissed. Clearing reference.'));
    this.forget();
  }

  /** Shows the message as a toast. Resolves when the toast closes. */
  private async present(
    { messageKey, templateReplaceMapping = {}, delayedHide, hideAfterMs, showClose }: NotificationContent,
    message: Message,
  ) {
    const toasts = await this.loadToasts();
    const names = Object.fromEntries(
      Object.entries(templateReplaceMapping).map(([placeholder, name]) => [placeholder, escapeMarkup(name)]),
    );
    const toast = await toasts.create({
      message: this.translateService.instant(messageKey, names) as string,
      duration: hideAfterMs ?? (delayedHide ? NotificationDisplayService.MESSAGE_HIDE_DELAY : undefined),
      position: 'bottom',
      cssClass: 'notification-message-panel',
      buttons: showClose
        ? [{ text: this.translateService.instant('global-common.ok') as string, side: 'end', role: 'cancel' }]
        : [],
    });
    if (this.current !== message) return toast.remove();
    message.toast = toast;
    placeToast(toast);
    // the buttons change if another page opens, if its data arrives or if the user rotates the phone
    const placing = this.zone.runOutsideAngular(() =>
      setInterval(() => afterFrame(() => placeToast(toast)), MobileNotificationDisplayService.PLACEMENT_PERIOD_MS),
    );
    try {
      await toast.present();
      await toast.onWillDismiss();
      this.logger.debug('Notification will be dismissed. Clearing current message content.');
    } finally {
      clearInterval(placing);
    }
  }

  private close() {
    return this.current?.toast?.dismiss().catch(() => undefined);
  }

  private forget() {
    this.current = undefined;
    this.notificationDismissed();
  }

  private async loadToasts() {
    return this.injector.get((await import('./toasts')).ToastController);
  }
}

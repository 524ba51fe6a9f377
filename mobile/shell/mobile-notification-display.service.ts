import { inject, Injectable, Injector, NgZone } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

import { NotificationContent, NotificationDisplayService } from '@common/backend/notification-display.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { escapeMarkup } from '@common/core/texts';

const BOTTOM_BARS = '.add-button, ion-content ~ footer, ion-tab-bar, [page-foot]';

/** Finds the topmost buttons or tabs at the bottom of the screen: messages appear above them. */
function findBottomBar(): HTMLElement | undefined {
  const bars = [...document.querySelectorAll<HTMLElement>(BOTTOM_BARS)];
  return bars.find(bar => {
    const { top, height } = bar.getBoundingClientRect();
    return (
      height > 0 &&
      top > window.innerHeight / 2 &&
      top < window.innerHeight &&
      !bar.matches(':is(.ion-page-hidden, .ion-page-invisible, [inert]) *')
    );
  });
}

/**
 * Keeps the toast above the buttons and tabs of the page that is open. Many messages appear just before a page closes,
 * and Ionic positions a toast only once. Returns a function that ends this.
 */
function followPages(toast: HTMLElement) {
  const findTop = () => findBottomBar()?.getBoundingClientRect().top ?? window.innerHeight;
  const initialTop = findTop();
  const move = () => (toast.style.translate = `0 ${findTop() - initialTop}px`);
  // these events don't bubble, but the document can capture them
  document.addEventListener('ionViewDidEnter', move, true);
  return () => document.removeEventListener('ionViewDidEnter', move, true);
}

/** A message. `toast` is undefined until the code for toasts has loaded. */
interface Message {
  toast?: { dismiss(): Promise<boolean> };
}

/** Shows messages as toasts at the bottom of the screen, one at a time. */
@Injectable({ providedIn: 'root' })
export class MobileNotificationDisplayService extends NotificationDisplayService {
  private static readonly WARM_UP_MS = 3_000;

  private readonly injector = inject(Injector);
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);
  private current?: Message;

  constructor() {
    super();
    // Load the code for toasts in advance: without a connection, it couldn't be loaded to report the lost connection.
    inject(NgZone).runOutsideAngular(() =>
      setTimeout(() => void this.loadToasts().catch(() => undefined), MobileNotificationDisplayService.WARM_UP_MS),
    );
  }

  protected override handleShowNotification(content: NotificationContent) {
    this.logger.debug(
      `Notification will be shown for "${content.messageKey}". Dismissing all previously shown notifications.`,
    );
    this.close();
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
    this.close();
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
      positionAnchor: findBottomBar(),
      cssClass: 'notification-message-panel',
      buttons: showClose
        ? [{ text: this.translateService.instant('global-common.ok') as string, side: 'end', role: 'cancel' }]
        : [],
    });
    if (this.current !== message) return toast.remove();
    message.toast = toast;
    const stopFollowing = followPages(toast);
    await toast.present();
    await toast.onWillDismiss();
    stopFollowing();
  }

  private close() {
    void this.current?.toast?.dismiss().catch(() => undefined);
  }

  private forget() {
    this.logger.debug('Notification dismissed. Clearing current message content.');
    this.current = undefined;
    this.notificationDismissed();
  }

  private async loadToasts() {
    return this.injector.get((await import('./toasts')).ToastController);
  }
}

import { Injectable } from '@angular/core';
import { deepEqual } from '@common/core/records';

export enum NotificationSeverityEnum {
  NONE = 'none',
  INFORMATION = 'information',
  SUCCESS = 'success',
  WARNING = 'warning',
  ERROR = 'error',
}

export interface NotificationContent {
  /** Translation key of the text. */
  messageKey: string;
  /** Fills the placeholders of the text. */
  templateReplaceMapping?: Record<string, string>;
  severity?: NotificationSeverityEnum;
  showClose?: boolean;
  delayedHide?: boolean;
  /** Hides the message after this time. Replaces `delayedHide`, which uses the default time. */
  hideAfterMs?: number;
  /**
   * Whether the message stays until `hideNotification` is called. Other messages can cover it for a while, then it
   * appears again.
   */
  isPersistent?: boolean;
}

/** The message that data couldn't be loaded. Use it if the page itself doesn't show the error. */
export const READ_FAILED_MESSAGE: NotificationContent = {
  messageKey: 'global-common.read-failed.title',
  delayedHide: true,
};

/** Returns the message that another user has deleted the record called `name`. */
export const entityDeletedMessage = (name: string): NotificationContent => ({
  messageKey: 'global-common-errors.entity-gone',
  templateReplaceMapping: { name },
  delayedHide: true,
});

/**
 * Shows one message at a time. This base class only selects the message: `MobileNotificationDisplayService` displays
 * it.
 */
@Injectable({ providedIn: 'root' })
export class NotificationDisplayService {
  static readonly DATA_REFRESH_DELAY = 2_000;
  static readonly FEEDBACK_PAGE_DELAY = 2_000;
  static readonly MESSAGE_HIDE_DELAY = 5_000;

  private latest?: NotificationContent;
  private persistent?: NotificationContent;

  showNotification(content: NotificationContent) {
    if (deepEqual(content, this.latest)) return;
    if (content.isPersistent) {
      this.persistent = content;
      if (this.latest?.delayedHide || this.latest?.hideAfterMs) return;
    }
    this.latest = content;
    this.handleShowNotification(content);
  }

  /** Whether the current message has this key. */
  isVisible(key: string): boolean {
    return this.latest?.messageKey === key;
  }

  /** Hides the current message. With a key, only if the message has this key. */
  hideNotification(key?: string) {
    const latestKey = this.latest?.messageKey;
    if (this.persistent?.messageKey === (key ?? latestKey)) this.persistent = undefined;
    if (!key || !latestKey || key === latestKey) this.handleHideNotification();
  }

  /**
   * Subclasses call this when a message has disappeared. A persistent message that it covered is then displayed again.
   */
  notificationDismissed() {
    const { latest, persistent } = this;
    this.latest = undefined;
    if (persistent && latest !== persistent) this.showNotification(persistent);
  }

  protected handleShowNotification(_content: NotificationContent) {}

  protected handleHideNotification() {}
}

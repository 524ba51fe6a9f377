import { Injectable, signal } from '@angular/core';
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
   * Whether the message stays until the user closes it or `hideNotification` is called. Other messages can cover it for
   * a while, then it appears again.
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

  /** The texts for screen readers. They aren't visible. */
  readonly announcements = signal<readonly NotificationContent[]>([]);

  private latest?: NotificationContent;
  /** The persistent messages that appear again when the current message has disappeared. */
  private covered: NotificationContent[] = [];
  /** The last error that isn't persistent, but stays until the user closes it. */
  private lastError?: NotificationContent;

  showNotification(content: NotificationContent): void {
    const { latest, covered } = this;
    if ([latest, ...covered].some(other => deepEqual(other, content))) return;
    if (content.isPersistent) {
      if (latest?.delayedHide || latest?.hideAfterMs) return void covered.push(content);
    } else if (content.showClose) {
      // each failed poll reports the same error: it may cover a persistent message only once
      if ((latest?.isPersistent || covered.length) && deepEqual(content, this.lastError)) return;
      this.lastError = content;
    }
    if (latest?.isPersistent) covered.push(latest);
    this.latest = content;
    this.handleShowNotification(content);
  }

  /** Lets screen readers read a text, without displaying it. */
  announce(content: NotificationContent) {
    this.announcements.update(texts => [...texts, content]);
    // remove the text when it has been read, so that users don't find it later at the end of the page
    setTimeout(
      () => this.announcements.update(texts => texts.filter(text => text !== content)),
      NotificationDisplayService.MESSAGE_HIDE_DELAY,
    );
  }

  /** Whether a message is visible. With a key, only a message with this key. */
  isVisible(key = this.latest?.messageKey): boolean {
    return !!this.latest && this.latest.messageKey === key;
  }

  /** Hides the current message. With a key, only messages with this key. */
  hideNotification(key = this.latest?.messageKey) {
    this.covered = this.covered.filter(({ messageKey }) => messageKey !== key);
    if (this.lastError?.messageKey === key) this.lastError = undefined;
    if (this.latest?.messageKey === key) this.handleHideNotification();
  }

  /**
   * Subclasses call this when a message has disappeared. A persistent message that it covered is then displayed again.
   */
  notificationDismissed() {
    this.latest = undefined;
    const next = this.covered.pop();
    if (next) this.showNotification(next);
  }

  protected handleShowNotification(_content: NotificationContent) {}

  protected handleHideNotification() {}
}

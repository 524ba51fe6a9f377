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
  /** For what is to be read in passing, in place of `delayedHide`. */
  hideAfterMs?: number;
  /** Holds until it is hidden: what goes by itself is read first, and whatever took its place gives it back. */
  isStanding?: boolean;
}

/** The message about a record that has been deleted elsewhere. */
export const entityGone = (name: string): NotificationContent => ({
  messageKey: 'global-common-errors.entity-gone',
  templateReplaceMapping: { name },
  delayedHide: true,
});

/** Shows one passing message at a time. By itself it draws nothing: the phone stands in with a variant that does. */
@Injectable({ providedIn: 'root' })
export class NotificationDisplayService {
  static readonly DATA_REFRESH_DELAY = 2_000;
  static readonly FEEDBACK_PAGE_DELAY = 2_000;
  static readonly MESSAGE_HIDE_DELAY = 5_000;

  private latest?: NotificationContent;
  private standing?: NotificationContent;

  showNotification(content: NotificationContent) {
    if (deepEqual(content, this.latest)) return;
    if (content.isStanding) {
      this.standing = content;
      if (this.latest?.delayedHide || this.latest?.hideAfterMs) return;
    }
    this.latest = content;
    this.handleShowNotification(content);
  }

  /** With a key, hides the message only when it is the one on show. */
  hideNotification(key?: string) {
    const latestKey = this.latest?.messageKey;
    if (this.standing?.messageKey === (key ?? latestKey)) this.standing = undefined;
    if (!key || !latestKey || key === latestKey) this.handleHideNotification();
  }

  /** A variant tells that its message has gone, so that the same one can be shown again. */
  notificationDismissed() {
    const { latest, standing } = this;
    this.latest = undefined;
    if (standing && latest !== standing) this.showNotification(standing);
  }

  protected handleShowNotification(_content: NotificationContent) {}

  protected handleHideNotification() {}
}

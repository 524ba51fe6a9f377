import { Injectable } from '@angular/core';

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
}

/** Shows one passing message at a time. By itself it draws nothing: the phone stands in with a variant that does. */
@Injectable({ providedIn: 'root' })
export class NotificationDisplayService {
  static readonly DATA_REFRESH_DELAY = 2_000;
  static readonly FEEDBACK_PAGE_DELAY = 2_000;
  static readonly MESSAGE_HIDE_DELAY = 5_000;

  private currentKey?: string;
  private currentContent?: string;

  showNotification(content: NotificationContent) {
    const text = JSON.stringify(content);
    if (text === this.currentContent) return;
    this.currentKey = content.messageKey;
    this.currentContent = text;
    this.handleShowNotification(content);
  }

  /** With a key, hides the message only when it is the one on show. */
  hideNotification(key?: string) {
    if (!key || !this.currentKey || key === this.currentKey) this.handleHideNotification();
  }

  /** A variant tells that its message has gone, so that the same one can be shown again. */
  notificationDismissed() {
    this.currentKey = undefined;
    this.currentContent = undefined;
  }

  protected handleShowNotification(_content: NotificationContent) {}

  protected handleHideNotification() {}
}

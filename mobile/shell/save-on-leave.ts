import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { bodyOf, copyToEdit, isChanged, originalBodyOf, Sendable } from '@common/backend/copy-to-edit';
import { includesChanges } from '@common/backend/merge-changes';
import { NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { deepEqual } from '@common/core/records';
import { TranslateService } from '@ngx-translate/core';
import { Observable } from 'rxjs';

import { injectUnsaved } from './unsaved-changes';

const NOT_SAVED = 'device-details.not-saved';

/**
 * Saves the changes of pages without a "Done" button. Create an instance in a field of the service that these pages
 * share. The instance calls `save` when the user leaves the site and when the service is destroyed, but never after
 * another site has been selected. After a failure, `resume` offers the changes again when the user returns.
 */
export class SaveOnLeave<T extends object> {
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly siteId = this.selectedSiteService.getSelectedId();
  /** `unsaved.value` is the copy that couldn't be saved, if there is one. */
  readonly unsaved: { value?: T };
  private readonly pendingSave: { value?: { copy: T; body: unknown } };
  /** The body of the last request. */
  private sentBody: unknown;
  private isDestroyed = false;

  /**
   * `title` is the translation key of the pages' title. `owner` identifies the record that the pages edit, if a site
   * has several such records.
   */
  constructor(
    private readonly title: string,
    private readonly save: () => void,
    owner = '',
  ) {
    this.unsaved = injectUnsaved(`${title} ${owner}`);
    this.pendingSave = injectUnsaved(`${title} ${owner} pending`);
    this.selectedSiteService
      .getLeavingObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.run());
    inject(DestroyRef).onDestroy(() => {
      this.isDestroyed = true;
      this.run();
    });
  }

  /** The copy that is being saved or couldn't be saved. */
  get latest(): T | undefined {
    return this.pendingSave.value?.copy ?? this.unsaved.value;
  }

  /**
   * Returns the copy to edit when the user opens the pages: `latest`, or `current` if another user has changed the
   * settings on these pages since, because old changes must not replace newer ones. `current` is a copy of the record.
   * Read it from the server first: cached data may lack the changes of other users.
   *
   * `keys` are the keys of the settings on these pages. By default, the pages show the whole record.
   */
  resume(current: T, keys?: readonly string[]): T {
    const { latest } = this;
    if (!latest) return current;
    const [stored, before] = [originalBodyOf(current), originalBodyOf(latest)] as Record<string, unknown>[];
    const isUntouched = (keys ?? Object.keys(before)).every(key => deepEqual(stored[key], before[key]));
    if (latest === this.unsaved.value) {
      if (!isUntouched) this.discardUnsaved();
      // the changes may have been saved after all, if only the response was lost
      if (!includesChanges(stored, before, bodyOf(latest))) this.reportUnsaved();
    }
    return isUntouched ? copyToEdit(latest) : current;
  }

  /**
   * Calls `save`, unless another site has been selected. Call this when the user goes from one of the pages to another.
   */
  run() {
    if (this.selectedSiteService.getSelectedId() === this.siteId) this.save();
  }

  /** Sends the copy if the user has changed it since the last save, even if that save is still in progress. */
  send(copy: T & Sendable, request: Observable<unknown>) {
    const body = bodyOf(copy);
    // `save` runs when the user leaves, and again when the pages are destroyed: don't repeat a request that has failed
    if (this.isDestroyed && deepEqual(body, this.sentBody)) return;
    const { value: pending } = this.pendingSave;
    if (pending ? deepEqual(body, pending.body) : !isChanged(copy)) {
      if (!pending) this.discardUnsaved();
      return;
    }
    const end = (settle: () => void) => {
      if (this.pendingSave.value?.body !== body) return;
      this.pendingSave.value = undefined;
      settle();
    };
    // remember the current state of the copy, because the user may continue to edit it
    const snapshot = copyToEdit(copy);
    this.pendingSave.value = { copy: snapshot, body };
    this.sentBody = body;
    request.subscribe({
      error: (error: unknown) => end(() => this.keep(snapshot, error)),
      complete: () => end(() => this.discardUnsaved()),
    });
  }

  /** Keeps the copy until the user returns to the pages. */
  keep(copy: T, error: unknown) {
    this.unsaved.value = copy;
    this.logger.error(`Failed to save ${this.title}: ${describeError(error)}`);
    if (!ConnectivityIssueService.hasOwnMessage(error)) this.reportUnsaved();
  }

  /** Call this when the changes have been saved or undone, or are outdated. */
  discardUnsaved() {
    if (this.unsaved.value) this.notificationDisplayService.hideNotification(NOT_SAVED);
    this.unsaved.value = undefined;
  }

  /** Shows a message with the title of the pages, because the user may have left them. */
  reportUnsaved() {
    const name = this.translateService.instant(this.title) as string;
    this.notificationDisplayService.showNotification({
      severity: NotificationSeverityEnum.ERROR,
      messageKey: NOT_SAVED,
      templateReplaceMapping: { name },
      delayedHide: true,
    });
  }
}

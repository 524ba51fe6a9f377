import { ElementRef, inject } from '@angular/core';
import { entityDeletedMessage, NotificationDisplayService } from '@common/backend/notification-display.service';

import { SubmitService } from './submit.service';

interface OpenRecord {
  /** Whether the latest response contains the record. */
  isListed: boolean;
  name: string;
  /** Whether the user has unsaved changes. If so, the page stays open. */
  hasChanges: boolean;
  /** The page to open if there is no previous one. */
  backTo: string;
}

/**
 * Notifies the user if the open record has been deleted elsewhere, and leaves the page unless it has unsaved changes.
 * Create an instance in a field of the editor's first page, and call `check` with each response.
 */
export class DeletedElsewhere {
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly submitService = inject(SubmitService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Whether the previous response contained the record. A new record may be missing from the first responses, which
   * doesn't mean that it has been deleted.
   */
  private wasListed = false;

  check({ isListed, name, hasChanges, backTo }: OpenRecord) {
    // ignore this response, because the user may be deleting the record; if the deletion fails, the next response shows
    // whether the record still exists
    if (this.submitService.isSubmitting(this.page)) return;
    const isDeleted = this.wasListed && !isListed;
    this.wasListed = isListed;
    if (!isDeleted) return;
    this.notificationDisplayService.showNotification(entityDeletedMessage(name));
    if (!hasChanges) void this.submitService.leave(backTo);
  }
}

import { inject } from '@angular/core';
import { entityGone, NotificationDisplayService } from '@common/backend/notification-display.service';

import { SubmitService } from './submit.service';

interface OpenRecord {
  /** Whether the latest response still has the record. */
  isListed: boolean;
  name: string;
  /** Keeps the page open: what the user has typed isn't lost. */
  hasChanges: boolean;
  /** The page to open if there is no previous one. */
  backTo: string;
}

/**
 * Notifies the user if the open record has been deleted elsewhere, and leaves the page unless it has unsaved changes.
 * The first page of an editor creates it in a field and calls `check` with each response.
 */
export class DeletedElsewhere {
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly submitService = inject(SubmitService);
  /** A record that has just been created may be missing in the next response. */
  private wasListed = false;

  check({ isListed, name, hasChanges, backTo }: OpenRecord) {
    const isDeleted = this.wasListed && !isListed;
    this.wasListed = isListed;
    // "Done" and "Delete" report the outcome themselves
    if (!isDeleted || this.submitService.isBusy) return;
    this.notificationDisplayService.showNotification(entityGone(name));
    if (!hasChanges) void this.submitService.leave(backTo);
  }
}

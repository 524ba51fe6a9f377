import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { bodyOf, copyToEdit, isChanged, Sendable } from '@common/backend/copy-to-edit';
import { NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { deepEqual } from '@common/core/records';
import { TranslateService } from '@ngx-translate/core';
import { Observable } from 'rxjs';

import { injectUnsaved } from './unsaved-changes';

/**
 * For pages without a button to save, and for the service that they share: `save` runs as the site is left, straight from
 * any of them, and as the service ends. By then another site can be selected, which gets nothing of it.
 */
export class SaveOnLeave<T> {
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly translateService = inject(TranslateService);
  private readonly siteId = this.selectedSiteService.getSelectedId();
  /** Its value is what could not be saved. */
  readonly unsaved: { value?: T };
  private readonly onItsWay: { value?: { copy: T; body: unknown } };

  /** `title` is the key of what the pages are called; `owner` tells what they belong to, where a site has several. */
  constructor(
    private readonly title: string,
    private readonly save: () => void,
    owner = '',
  ) {
    this.unsaved = injectUnsaved(`${title} ${owner}`);
    this.onItsWay = injectUnsaved(`${title} ${owner} on its way`);
    this.selectedSiteService
      .getLeavingObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.run());
    inject(DestroyRef).onDestroy(() => this.run());
  }

  /** What somebody who comes back goes on with, as long as the service doesn't tell of it. */
  get latest(): T | undefined {
    return this.onItsWay.value?.copy ?? this.unsaved.value;
  }

  /** Also for a page that is left for one of the same service. */
  run() {
    if (this.selectedSiteService.getSelectedId() === this.siteId) this.save();
  }

  /** Once for each state of the copy, however many pages are left with it. What is taken back goes out only after what was on its way. */
  send(copy: T & Sendable, request: Observable<unknown>) {
    const body = bodyOf(copy);
    const { value: underWay } = this.onItsWay;
    if (underWay ? deepEqual(body, underWay.body) : !isChanged(copy)) {
      if (!underWay) this.unsaved.value = undefined;
      return;
    }
    const end = (settle: () => void) => {
      if (this.onItsWay.value?.body !== body) return;
      this.onItsWay.value = undefined;
      settle();
    };
    // the pages may be open still, and go on with theirs
    const sent = copyToEdit(copy);
    this.onItsWay.value = { copy: sent, body };
    request.subscribe({
      error: (error: unknown) => end(() => this.keep(sent, error)),
      complete: () => end(() => (this.unsaved.value = undefined)),
    });
  }

  /** Says what could not be saved, as the person is elsewhere by now. */
  keep(copy: T, error: unknown) {
    this.unsaved.value = copy;
    if (ConnectivityIssueService.isTold(error)) return;
    const name = this.translateService.instant(this.title) as string;
    this.notificationDisplayService.showNotification({
      severity: NotificationSeverityEnum.ERROR,
      messageKey: 'device-details.not-saved',
      templateReplaceMapping: { name },
      delayedHide: true,
    });
  }
}

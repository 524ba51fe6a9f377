import { inject, Injectable } from '@angular/core';
import { defer, finalize, MonoTypeOperatorFunction, tap } from 'rxjs';

import { EntitySubscriberService } from './entity-subscriber.service';
import { NotificationDisplayService } from './notification-display.service';

/** Long enough for the focus to move when an editor closes: screen readers then stop reading. */
const DELAY_MS = 1_000;

/** Tells users of screen readers that their changes have been saved: once for all requests of a save. */
@Injectable({ providedIn: 'root' })
export class SaveAnnouncerService {
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly entitySubscriberService = inject(EntitySubscriberService);

  /** The number of requests and editors that are still busy with a save. */
  private running = 0;
  /** The site on which the user has saved something, until that is announced. */
  private saved?: { siteId?: string };
  private timer?: ReturnType<typeof setTimeout>;

  /** Returns an operator for a request that saves changes of the user. */
  monitor<R>(): MonoTypeOperatorFunction<R> {
    return save =>
      defer(() => {
        const siteId = this.entitySubscriberService.getSelectedId();
        const end = this.begin();
        return save.pipe(
          tap(() => (this.saved = { siteId })),
          finalize(end),
        );
      });
  }

  /** Delays the announcement until the returned function is called. */
  begin() {
    clearTimeout(this.timer);
    this.running++;
    return () => {
      if (!--this.running) this.timer = setTimeout(() => this.announce(), DELAY_MS);
    };
  }

  private announce() {
    const { saved } = this;
    this.saved = undefined;
    // the user has opened another site or signed out
    if (!saved || saved.siteId !== this.entitySubscriberService.getSelectedId()) return;
    // a visible message says more, for example that some of the changes couldn't be saved
    if (this.notificationDisplayService.isVisible()) return;
    this.notificationDisplayService.announce({ messageKey: 'input-field.saved' });
  }
}

import { DestroyRef, ElementRef, inject } from '@angular/core';
import type { ReadOptions, RestDatasource } from '@common/backend/rest.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { EMPTY, Observable, Subscription, TeardownLogic } from 'rxjs';

type Watchable = Pick<RestDatasource<unknown>, 'getReadFailedObservable' | 'forceRefresh'>;
type Readable<T> = Watchable & Pick<RestDatasource<T>, 'getPeriodicallyNonNull'>;

/** The state of a request. `app-pending-state` shows it until there is data. */
export interface LoadState {
  readonly hasFailed: boolean;
  /** Whether the request is repeated automatically after a failure. */
  readonly isPolled: boolean;
  retry(): void;
}

/** Combines the states of several requests, for a screen that needs all of them. */
export const allOf = (...readings: LoadState[]): LoadState => ({
  get hasFailed() {
    return readings.some(({ hasFailed }) => hasFailed);
  },
  isPolled: readings.every(({ isPolled }) => isPolled),
  retry: () => readings.forEach(loadState => loadState.retry()),
});

/**
 * Tracks whether a screen is visible. When a page is covered by another page, Ionic notifies only the covered page,
 * not the screens inside it. So each screen also listens to the events of the pages that contain the screen.
 *
 * A screen also counts as hidden when the user leaves its site. That happens just before the next site is selected, so
 * the screen can still save its changes to its own site.
 */
export class ScreenVisibility {
  private readonly logger = inject(Logger);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * The reasons why the screen is hidden. One is that another page covers the page with the screen, the other that the
   * user has left the site.
   */
  private readonly hidingReasons = new Set<unknown>();
  private readonly tasks = new Map<() => TeardownLogic, Subscription>();
  private isDestroyed = false;

  constructor() {
    const events = {
      ionViewWillEnter: (page: EventTarget) => this.hidingReasons.delete(page),
      ionViewWillLeave: (page: EventTarget) => this.hidingReasons.add(page),
    };
    const listeners = Object.entries(events).map(([name, take]) => {
      const listener = ({ target }: Event) => {
        if (!(target instanceof Node) || !target.contains(this.host)) return;
        take(target);
        this.update();
      };
      // capture the events, because they don't bubble
      document.addEventListener(name, listener, { capture: true });
      return () => document.removeEventListener(name, listener, { capture: true });
    });
    const subscription = this.watchSite();
    inject(DestroyRef).onDestroy(() => {
      this.isDestroyed = true;
      subscription.unsubscribe();
      listeners.forEach(end => end());
      this.update();
    });
  }

  /**
   * False while another page covers the screen, and after the screen is destroyed. Check this before you navigate after
   * a response, because the user may have left the screen.
   */
  get isVisible() {
    return !this.isDestroyed && !this.hidingReasons.size;
  }

  /**
   * Calls `start` whenever the screen becomes visible (now, if it already is), and ends the task when the screen is
   * hidden. Returns a function that restarts the task, for example after a failed request.
   */
  whileVisible(start: () => TeardownLogic) {
    this.tasks.set(start, Subscription.EMPTY);
    this.update();
    return () => {
      this.tasks.get(start)?.unsubscribe();
      this.update();
    };
  }

  /**
   * Polls while the screen is visible, and passes each response to `take`. If there is cached data, `take` is called
   * immediately. So declare the fields that `take` sets above the field that calls `read`: otherwise, their
   * initialisers would overwrite the data.
   */
  read<T>(source: Readable<T>, take: (reply: T) => void, options?: ReadOptions): LoadState {
    const loadState = this.watch(source, options);
    this.whileVisible(() => source.getPeriodicallyNonNull(options).subscribe(take));
    return loadState;
  }

  /** Returns the load state of data that the caller polls itself, for example together with other data. */
  watch(source: Watchable, options?: ReadOptions): LoadState {
    const loadState = {
      hasFailed: false,
      isPolled: true,
      retry: () => {
        loadState.hasFailed = false;
        source.forceRefresh(false);
      },
    };
    this.whileVisible(() => source.getReadFailedObservable(options).subscribe(() => (loadState.hasFailed = true)));
    return loadState;
  }

  /**
   * Reads the data when the screen becomes visible, but only until the first success: later data would overwrite the
   * user's edits.
   */
  readOnce<T>(request: () => Observable<T>, take: (reply: T) => void): LoadState {
    let isRead = false;
    return this.readOnEntry(
      () => (isRead ? EMPTY : request()),
      reply => {
        isRead = true;
        take(reply);
      },
    );
  }

  /** Reads the data each time the screen becomes visible. */
  readOnEntry<T>(request: () => Observable<T>, take: (reply: T) => void): LoadState {
    const loadState = { hasFailed: false, isPolled: false, retry: () => restart() };
    const restart = this.whileVisible(() => {
      loadState.hasFailed = false;
      return request().subscribe({
        next: take,
        error: (error: unknown) => {
          this.logger.error(describeError(error));
          loadState.hasFailed = true;
        },
      });
    });
    return loadState;
  }

  private watchSite() {
    const selectedSiteService = inject(SelectedSiteService);
    const siteId = selectedSiteService.getSelectedId();
    const subscription = new Subscription();
    if (!siteId) return subscription;
    const setHidden = (isHidden: boolean) => {
      this.hidingReasons[isHidden ? 'add' : 'delete'](selectedSiteService);
      this.update();
    };
    subscription.add(selectedSiteService.getLeavingObservable().subscribe(() => setHidden(true)));
    // if the next site can't be opened, this site is selected again, and the screen is visible again
    subscription.add(
      selectedSiteService.getSelectedOnIdChange().subscribe(site => site?.id === siteId && setHidden(false)),
    );
    return subscription;
  }

  private update() {
    for (const [start, running] of this.tasks) {
      if (this.isVisible === !running.closed) continue;
      running.unsubscribe();
      if (!this.isVisible) continue;
      const task = new Subscription();
      this.tasks.set(start, task);
      task.add(start());
    }
  }
}

/**
 * Returns the visibility of a page or component. Call it in a property initialiser of the class:
 * `private readonly screen = injectScreenVisibility();`
 */
export const injectScreenVisibility = () => new ScreenVisibility();

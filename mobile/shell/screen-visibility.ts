import { DestroyRef, ElementRef, inject } from '@angular/core';
import type { ReadOptions, RestDatasource } from '@common/backend/rest.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { EMPTY, Observable, Subscription, TeardownLogic } from 'rxjs';

type Watchable = Pick<RestDatasource<unknown>, 'getReadFailedObservable' | 'forceRefresh'>;
type Readable<T> = Watchable & Pick<RestDatasource<T>, 'getPeriodicallyNonNull'>;

/** What `app-pending-state` shows of a reading until there is something to show. */
export interface LoadState {
  readonly hasFailed: boolean;
  /** Whether it goes on by itself after a failure. */
  readonly isPolled: boolean;
  retry(): void;
}

/** For a screen that needs all of them. */
export const allOf = (...readings: LoadState[]): LoadState => ({
  get hasFailed() {
    return readings.some(({ hasFailed }) => hasFailed);
  },
  isPolled: readings.every(({ isPolled }) => isPolled),
  retry: () => readings.forEach(loadState => loadState.retry()),
});

/**
 * Whether a screen is in sight. The control kit tells a page of a page that covers it, but not the pages within it: a
 * screen of a site would go on under the account menu. So each listens for itself and for all that it lies in.
 *
 * A screen also gives way when another site is selected than the one that it was opened on. That happens before the next
 * screen is there; what the old one saves as it ends still goes to its own site.
 */
export class ScreenVisibility {
  private readonly logger = inject(Logger);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** By whom: pages, or another site. */
  private readonly covered = new Set<unknown>();
  private readonly tasks = new Map<() => TeardownLogic, Subscription>();
  private isDestroyed = false;

  constructor() {
    const events = {
      ionViewWillEnter: (page: EventTarget) => this.covered.delete(page),
      ionViewWillLeave: (page: EventTarget) => this.covered.add(page),
    };
    const listeners = Object.entries(events).map(([name, take]) => {
      const listener = ({ target }: Event) => {
        if (!(target instanceof Node) || !target.contains(this.host)) return;
        take(target);
        this.update();
      };
      // they don't bubble
      document.addEventListener(name, listener, { capture: true });
      return () => document.removeEventListener(name, listener, { capture: true });
    });
    const following = this.followSite();
    inject(DestroyRef).onDestroy(() => {
      this.isDestroyed = true;
      following.unsubscribe();
      listeners.forEach(end => end());
      this.update();
    });
  }

  /** False once another page covers the screen, and for good once it is gone: then an answer that comes late leads nobody away. */
  get isVisible() {
    return !this.isDestroyed && !this.covered.size;
  }

  /**
   * Starts a task each time that the screen comes into sight, at once if it is, and ends what the task returns when the
   * screen is covered or left. Gives what begins it anew, such as a reading that has failed.
   */
  whileVisible(start: () => TeardownLogic) {
    this.tasks.set(start, Subscription.EMPTY);
    this.update();
    return () => {
      this.tasks.get(start)?.unsubscribe();
      this.update();
    };
  }

  /** Polls while the screen is shown. A reply can come at once: the field stands after what it fills. */
  read<T>(source: Readable<T>, take: (reply: T) => void, options?: ReadOptions): LoadState {
    const loadState = this.watch(source, options);
    this.whileVisible(() => source.getPeriodicallyNonNull(options).subscribe(take));
    return loadState;
  }

  /** For what is polled elsewhere, or together with something else. */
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

  /** Asks until there is an answer. What a person changes then, no later one takes back. */
  readOnce<T>(ask: () => Observable<T>, take: (reply: T) => void): LoadState {
    let isRead = false;
    return this.readOnEntry(
      () => (isRead ? EMPTY : ask()),
      reply => {
        isRead = true;
        take(reply);
      },
    );
  }

  /** Asks each time that the screen comes into sight. */
  readOnEntry<T>(ask: () => Observable<T>, take: (reply: T) => void): LoadState {
    const loadState = { hasFailed: false, isPolled: false, retry: () => askAnew() };
    const askAnew = this.whileVisible(() => {
      loadState.hasFailed = false;
      return ask().subscribe({
        next: take,
        error: (error: unknown) => {
          this.logger.error(describeError(error));
          loadState.hasFailed = true;
        },
      });
    });
    return loadState;
  }

  private followSite() {
    const selectedSiteService = inject(SelectedSiteService);
    const siteId = selectedSiteService.getSelectedId();
    const following = new Subscription();
    if (!siteId) return following;
    const cover = (isCovered: boolean) => {
      this.covered[isCovered ? 'add' : 'delete'](selectedSiteService);
      this.update();
    };
    following.add(selectedSiteService.getLeavingObservable().subscribe(() => cover(true)));
    // a way into another site that came to nothing
    following.add(selectedSiteService.getSelectedOnIdChange().subscribe(site => site?.id === siteId && cover(false)));
    return following;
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

/** For a field of a page, or of a block within one: `private readonly screen = injectScreenVisibility();` */
export const injectScreenVisibility = () => new ScreenVisibility();

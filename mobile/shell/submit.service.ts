import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { ConnectivityService } from '@common/backend/connectivity.service';
import { HttpConstants } from '@common/backend/http-constants';
import { InterruptedWritesService } from '@common/backend/interrupted-writes.service';
import {
  NotificationDisplayService,
  NotificationSeverityEnum,
  READ_FAILED_MESSAGE,
} from '@common/backend/notification-display.service';
import { SaveAnnouncerService } from '@common/backend/save-announcer.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, first, firstValueFrom, Observable, of, timeout } from 'rxjs';

import { LoadingSpinnerService } from './loading-spinner.service';
import { getNavigationOutcome } from './navigation-outcome';

interface RequestOptions {
  request: Observable<unknown>;
  /** The name of the record that is saved or deleted. */
  name: string;
  /**
   * Translation key of the error message. The message must make sense on every page, because the user may have left
   * this one.
   */
  failure?: string;
  /** The beginning of the log entry after a failure. The default is the key of the error message. */
  logText?: string;
  /** Whether to leave the page also after a failure, because the previous page shows the result. */
  goesBackOnFailure?: boolean;
  /** Key of the text next to the spinner. */
  message?: string;
  /** Reloads the data of the previous pages, so that they show the change. */
  reload?: () => Observable<unknown>;
}

interface GoBackOptions {
  /** The page to open if there is no previous one, as after a reload. */
  backTo: string;
}

interface CloseWizardOptions {
  /** Called instead of going back one page. A wizard uses this to close all of its steps. */
  leave: () => unknown;
}

interface StayOpenOptions {
  /** Doesn't leave the page, because the page shows the result of the action. */
  staysOpen: true;
}

export type SubmitOptions = RequestOptions & (GoBackOptions | CloseWizardOptions | StayOpenOptions);

/** A request that is in progress, and the page on which the user has started it. */
interface PendingRequest {
  readonly page?: HTMLElement;
  readonly path: string;
  readonly siteId?: string;
  /**
   * Whether the user has left the page. Stays true if the user opens the same URL again, because that creates a new
   * page.
   */
  hasLeftPage: boolean;
  /** Whether the connection was lost before the response, so that the result is still unknown. */
  isInterrupted?: boolean;
}

const FAILED_ON_PAGE_KEY = 'network-overview.save-failed';
const FAILED_AFTER_LEAVING_KEY = 'device-details.not-saved';
const LOCKED_CLASS = 'awaits-result';

/**
 * Handles "Done" and "Delete" of an editor: sends the request, reloads the data of the previous pages and leaves the
 * page. After a failure, the page stays open with all input. If the user opens another page in the meantime, that page
 * stays open.
 *
 * If the connection is lost before the response, the user can leave the page, but not edit it until the result is
 * known.
 */
@Injectable({ providedIn: 'root' })
export class SubmitService {
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly connectivityService = inject(ConnectivityService);
  private readonly interruptedWritesService = inject(InterruptedWritesService);
  private readonly saveAnnouncerService = inject(SaveAnnouncerService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly logger = inject(Logger);
  /** The requests that are in progress. */
  private readonly pendingRequests = new Set<PendingRequest>();
  /**
   * The pages that are about to close because their request is done. A page that is covered by another page closes when
   * the user returns to it.
   */
  private readonly closingPages = new WeakSet<HTMLElement>();

  /** Whether a request of the page is in progress, or the page is about to close because its request is done. */
  isSubmitting(page: HTMLElement) {
    return this.closingPages.has(page) || [...this.pendingRequests].some(pending => pending.page === page);
  }

  /** Resolves to whether the request succeeded. Does nothing while another request of the page is in progress. */
  async submitAndGoBack(options: SubmitOptions): Promise<boolean> {
    const isSaved = await this.runOncePerPage('leave' in options, async pending => {
      const isSaved = await this.send(options, pending);
      if (isSaved || options.goesBackOnFailure) await this.closePage(options, pending);
      return isSaved;
    });
    return !!isSaved;
  }

  /** Loads data that a dialog or an action needs. Resolves to undefined if that fails or the user has left the page. */
  loadWithSpinner<T>(reading: Observable<T>): Promise<T | undefined> {
    return this.runOncePerPage(false, async pending => {
      try {
        const request = reading.pipe(
          timeout(HttpConstants.REQUEST_TIMEOUT_MS),
          this.connectivityService.whileConnected(),
        );
        const data = await this.withSpinner(pending, undefined, () =>
          firstValueFrom(request, { defaultValue: undefined }),
        );
        return pending.hasLeftPage ? undefined : data;
      } catch (error) {
        this.logger.error(describeError(error));
        if (!pending.hasLeftPage) this.notificationDisplayService.showNotification(READ_FAILED_MESSAGE);
        return undefined;
      }
    });
  }

  /** Goes back one page, or to `backTo` if there is no previous page. */
  async leave(backTo?: string) {
    if (!(await this.navController.pop()) && backTo) await this.navController.navigateBack(backTo);
  }

  /** Leaves the page. If the user has opened another page, waits until they return to this one. */
  private async closePage(options: SubmitOptions, pending: PendingRequest) {
    if ('staysOpen' in options) return;
    const { page, path } = pending;
    if (page) this.closingPages.add(page);
    // closing the page now would cancel a running navigation, for example to the alert of a tapped notification
    while (this.router.currentNavigation()) await firstValueFrom(getNavigationOutcome(this.router));
    // also compare the URL, because a page that the user is leaving stays visible until the transition ends
    const hasReturned = page && page === findVisiblePage() && withoutQuery(this.router.url) === path;
    const leave = () => ('leave' in options ? options.leave() : this.leave(options.backTo));
    if (!pending.hasLeftPage || hasReturned) await leave();
    else page?.addEventListener('ionViewDidEnter', () => void leave(), { once: true });
  }

  /**
   * Calls `run`, unless another request of the current page is in progress. Records in `pending` whether the user leaves
   * the page meanwhile. In a wizard, all steps count as the same page.
   */
  private async runOncePerPage<T>(
    isWizard: boolean,
    run: (pending: PendingRequest) => Promise<T>,
  ): Promise<T | undefined> {
    const page = findVisiblePage();
    const running = [...this.pendingRequests].find(other => !other.hasLeftPage || (page && other.page === page));
    if (running) {
      if (running.isInterrupted) this.interruptedWritesService.reportWaiting();
      return undefined;
    }
    const currentPath = withoutQuery(this.router.url);
    const siteId = this.selectedSiteService.getSelectedId();
    const pending: PendingRequest = { page, path: currentPath, siteId, hasLeftPage: false };
    const wizardPath = currentPath.slice(0, currentPath.lastIndexOf('/') + 1);
    const isSamePage = (url: string) => (isWizard ? url.startsWith(wizardPath) : withoutQuery(url) === currentPath);
    const leaving = this.router.events
      .pipe(first(event => event instanceof NavigationStart && !isSamePage(event.url)))
      .subscribe(() => (pending.hasLeftPage = true));
    this.pendingRequests.add(pending);
    const endSave = this.saveAnnouncerService.begin();
    try {
      return await run(pending);
    } finally {
      endSave();
      leaving.unsubscribe();
      this.pendingRequests.delete(pending);
    }
  }

  private async withSpinner<T>(
    pending: PendingRequest,
    message = 'global-common.loading',
    work: () => Promise<T>,
  ): Promise<T> {
    try {
      await this.loadingSpinnerService.present(message, 0);
      return await work();
    } finally {
      // don't close the spinner if the user has left the page: it may belong to another request
      if (!pending.hasLeftPage) await this.loadingSpinnerService.dismiss();
    }
  }

  private async send(options: SubmitOptions, pending: PendingRequest): Promise<boolean> {
    // hide the error message of the previous attempt
    this.notificationDisplayService.hideNotification(options.failure ?? FAILED_ON_PAGE_KEY);
    const unlock = this.lockWhenInterrupted(options, pending);
    return this.withSpinner(pending, options.message, async () => {
      try {
        await firstValueFrom(options.request, { defaultValue: undefined });
        await this.reloadPreviousPages(options, pending);
        return true;
      } catch (error) {
        // an outage closes the page
        const isPageClosed = pending.hasLeftPage || ConnectivityIssueService.isServiceUnavailable(error);
        const { name, failure: messageKey = isPageClosed ? FAILED_AFTER_LEAVING_KEY : FAILED_ON_PAGE_KEY } = options;
        this.logger.error(`${options.logText ?? messageKey}: ${describeError(error)}`);
        // show this message at once, because it replaces the less specific message of the repository
        if (!ConnectivityIssueService.hasOwnMessage(error))
          this.notificationDisplayService.showNotification({
            severity: NotificationSeverityEnum.ERROR,
            delayedHide: true,
            messageKey,
            templateReplaceMapping: { name, entityName: name },
          });
        return false;
      } finally {
        unlock();
      }
    });
  }

  /** Reloads the data of the previous pages, unless the user has opened another site, which doesn't show the change. */
  private async reloadPreviousPages({ reload }: SubmitOptions, { siteId }: PendingRequest) {
    if (!reload || siteId !== this.selectedSiteService.getSelectedId()) return;
    const reading = reload().pipe(
      timeout(HttpConstants.REQUEST_SHORT_TIMEOUT_MS),
      catchError(() => of(undefined)),
    );
    await firstValueFrom(reading, { defaultValue: undefined });
  }

  /**
   * Disables the page when the connection is lost before the response. The request may have succeeded: then the page
   * closes, and further edits would be lost. Returns a function that enables the page again.
   */
  private lockWhenInterrupted(options: SubmitOptions, pending: PendingRequest) {
    const locked: Element[] = [];
    const interruption = this.interruptedWritesService.interruption.pipe(first()).subscribe(() => {
      pending.isInterrupted = true;
      if ('staysOpen' in options) return;
      locked.push(...(pending.page?.querySelectorAll('ion-content > :not([inert])') ?? []));
      for (const part of locked) part.setAttribute('inert', '');
      pending.page?.classList.add(LOCKED_CLASS);
    });
    return () => {
      interruption.unsubscribe();
      for (const part of locked) part.removeAttribute('inert');
      pending.page?.classList.remove(LOCKED_CLASS);
    };
  }
}

const withoutQuery = (url: string) => url.split(/[?#]/)[0];

const findVisiblePage = () =>
  [...document.querySelectorAll<HTMLElement>('ion-router-outlet > .ion-page:not(.ion-page-hidden)')].at(-1);

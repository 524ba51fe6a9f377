import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { ConnectivityService } from '@common/backend/connectivity.service';
import { HttpConstants } from '@common/backend/http-constants';
import { InterruptedWritesService } from '@common/backend/interrupted-writes.service';
import { NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, first, firstValueFrom, Observable, of, timeout } from 'rxjs';

import { LoadingSpinnerService } from './loading-spinner.service';

interface Request {
  request: Observable<unknown>;
  /** Of what is saved or deleted. */
  name: string;
  /** Key of the text that reports a failure. It has to be true wherever the user reads it. */
  failure?: string;
  /** How the log begins to report a failure, if not with the key. */
  logText?: string;
  /** Leaves the page after a failure too: the page below shows the result. */
  goesBackOnFailure?: boolean;
  /** Key of the text that the user reads meanwhile. */
  message?: string;
  /** Reads what the pages below show, with the change in it. */
  readAnew?: () => Observable<unknown>;
}

interface WayOut {
  /** Where to go if no page lies below this one, as after a reload. */
  backTo: string;
}

interface WayOutOfWizard {
  /** Replaces going one page back, as for a wizard, which ends with all of its steps. */
  leave: () => unknown;
}

interface Stay {
  /** For an action on a page that shows its result. */
  staysOpen: true;
}

export type Sending = Request & (WayOut | WayOutOfWizard | Stay);

/** The page on which the user tapped. */
interface Place {
  readonly page?: HTMLElement;
  readonly siteId?: string;
  /** For good: a page that is opened again at the same address is another one. */
  isLeft: boolean;
  /** Whether the result is known only once the connection is back. */
  isInterrupted?: boolean;
}

const STILL_HERE = 'network-overview.save-failed';
const NOT_SAVED = 'device-details.not-saved';
const LOCKED_CLASS = 'awaits-result';

/**
 * What the button "Done" of an editor does, and its "Delete": it sends, reads anew and leaves the page. After a failure the page
 * stays open with everything that was typed. If the user goes elsewhere meanwhile, they are neither held up there nor led away.
 *
 * If the connection is lost before the response, the user may leave the page, but not change it until the result is known.
 */
@Injectable({ providedIn: 'root' })
export class SubmitService {
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly connectivityService = inject(ConnectivityService);
  private readonly interruptedWritesService = inject(InterruptedWritesService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly logger = inject(Logger);
  /** The pages that wait for a result. */
  private readonly busy = new Set<Place>();

  /** Whether a request of the current page is in progress. */
  get isBusy() {
    return [...this.busy].some(({ isLeft }) => !isLeft);
  }

  /** Returns whether it was saved, once that is known. A second tap meanwhile does nothing. */
  async submitAndGoBack(sending: Sending): Promise<boolean> {
    const isSaved = await this.stay('leave' in sending, async here => {
      const isSaved = await this.send(sending, here);
      if (isSaved || sending.goesBackOnFailure) await this.goOn(sending, here);
      return isSaved;
    });
    return !!isSaved;
  }

  /** Reads what a question or an action needs first. Returns nothing if that fails, or if the user has left the page. */
  readFirst<T>(reading: Observable<T>): Promise<T | undefined> {
    return this.stay(false, async here => {
      try {
        const request = reading.pipe(
          timeout(HttpConstants.REQUEST_TIMEOUT_MS),
          this.connectivityService.whileConnected(),
        );
        const known = await this.withSpinner(here, undefined, () =>
          firstValueFrom(request, { defaultValue: undefined }),
        );
        return here.isLeft ? undefined : known;
      } catch (error) {
        this.logger.error(describeError(error));
        if (!here.isLeft)
          this.notificationDisplayService.showNotification({
            messageKey: 'global-common.read-failed.title',
            delayedHide: true,
          });
        return undefined;
      }
    });
  }

  /** One page back, to where the person came from. */
  async leave(backTo?: string) {
    if (!(await this.navController.pop()) && backTo) await this.navController.navigateBack(backTo);
  }

  /** A page that was saved while the user was elsewhere is left when they return to it. */
  private async goOn(sending: Sending, { isLeft, page }: Place) {
    const isElsewhere = isLeft && !(page && page === findShownPage());
    if (isElsewhere)
      page?.addEventListener('ionViewDidEnter', () => void this.goOn(sending, { isLeft: false }), { once: true });
    else if ('leave' in sending) await sending.leave();
    else if ('backTo' in sending) await this.leave(sending.backTo);
  }

  /** Does one thing at a time, for as long as the user is on the page. */
  private async stay<T>(isWizard: boolean, run: (here: Place) => Promise<T>): Promise<T | undefined> {
    const page = findShownPage();
    const busy = [...this.busy].find(place => !place.isLeft || (page && place.page === page));
    if (busy) {
      if (busy.isInterrupted) this.interruptedWritesService.tellWaiting();
      return undefined;
    }
    const address = withoutQuery(this.router.url);
    const here: Place = { page, siteId: this.selectedSiteService.getSelectedId(), isLeft: false };
    const steps = address.slice(0, address.lastIndexOf('/') + 1);
    const isHere = (url: string) => (isWizard ? url.startsWith(steps) : withoutQuery(url) === address);
    const leaving = this.router.events
      .pipe(first(event => event instanceof NavigationStart && !isHere(event.url)))
      .subscribe(() => (here.isLeft = true));
    this.busy.add(here);
    try {
      return await run(here);
    } finally {
      leaving.unsubscribe();
      this.busy.delete(here);
    }
  }

  private async withSpinner<T>(here: Place, message = 'global-common.loading', work: () => Promise<T>): Promise<T> {
    try {
      await this.loadingSpinnerService.present(message, 0);
      return await work();
    } finally {
      // elsewhere another one may be shown by now
      if (!here.isLeft) await this.loadingSpinnerService.dismiss();
    }
  }

  private async send(sending: Sending, here: Place): Promise<boolean> {
    // what it says of the attempt before is no longer true
    this.notificationDisplayService.hideNotification(sending.failure ?? STILL_HERE);
    const unlock = this.lockWhenInterrupted(sending, here);
    return this.withSpinner(here, sending.message, async () => {
      try {
        await firstValueFrom(sending.request, { defaultValue: undefined });
        await this.readAnew(sending, here);
        return true;
      } catch (error) {
        const { name, failure: messageKey = here.isLeft ? NOT_SAVED : STILL_HERE } = sending;
        this.logger.error(`${sending.logText ?? messageKey}: ${describeError(error)}`);
        // before the spinner goes: the repository has told less, which would be read until then
        if (!ConnectivityIssueService.isTold(error))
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

  /** The lists of another site don't show the change. */
  private async readAnew({ readAnew }: Sending, { siteId }: Place) {
    if (!readAnew || siteId !== this.selectedSiteService.getSelectedId()) return;
    const reading = readAnew().pipe(
      timeout(HttpConstants.REQUEST_SHORT_TIMEOUT_MS),
      catchError(() => of(undefined)),
    );
    await firstValueFrom(reading, { defaultValue: undefined });
  }

  /** Protects what may be saved already from changes that would get lost. */
  private lockWhenInterrupted(sending: Sending, here: Place) {
    const locked: Element[] = [];
    const interruption = this.interruptedWritesService.interruption.pipe(first()).subscribe(() => {
      here.isInterrupted = true;
      if ('staysOpen' in sending) return;
      locked.push(...(here.page?.querySelectorAll('ion-content > :not([inert])') ?? []));
      for (const part of locked) part.setAttribute('inert', '');
      here.page?.classList.add(LOCKED_CLASS);
    });
    return () => {
      interruption.unsubscribe();
      for (const part of locked) part.removeAttribute('inert');
      here.page?.classList.remove(LOCKED_CLASS);
    };
  }
}

const withoutQuery = (url: string) => url.split(/[?#]/)[0];

const findShownPage = () =>
  [...document.querySelectorAll<HTMLElement>('ion-router-outlet > .ion-page:not(.ion-page-hidden)')].at(-1);

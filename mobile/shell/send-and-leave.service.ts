import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { ConnectivityService } from '@common/backend/connectivity.service';
import { HttpConstants } from '@common/backend/http-constants';
import { hasLostAnswer } from '@common/backend/lost-answer';
import { NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, first, firstValueFrom, Observable, of, timeout } from 'rxjs';

import { LoadingSpinnerService } from './loading-spinner.service';

interface Request<Latest> {
  request: Observable<unknown>;
  /** Of what is saved or deleted. */
  name: string;
  /** Key of the text that tells what failed with it. It has to be true wherever the person reads it. */
  failure?: string;
  /** How the log begins to tell of a failure, where that isn't the key. */
  logText?: string;
  /** Whatever comes of it: the page below shows that. */
  isLeftAnyway?: boolean;
  /** Key of what the person reads meanwhile. */
  message?: string;
  /** What the pages below show, with the change in it. */
  readAnew?: () => Observable<Latest>;
  /** Whether the request has been carried out, by what was read anew: its answer may have been lost. */
  isDone?: (latest: Latest) => boolean;
}

interface WayOut {
  /** Where to when no page lies below this one, as after a reload. */
  backTo: string;
}

interface WayOutOfWizard {
  /** In place of going one page back, as for a wizard, which ends with all of its steps. */
  leave: () => unknown;
}

interface Stay {
  /** For what is done on a page that shows what comes of it. */
  staysOpen: true;
}

export type Sending<Latest = unknown> = Request<Latest> & (WayOut | WayOutOfWizard | Stay);

/** Where a person stood as they tapped. */
interface Place {
  readonly address: string;
  readonly siteId?: string;
  /** For good: a page that is opened again at the same address is another one. */
  isLeft: boolean;
}

const STILL_HERE = 'network-overview.save-failed';
const NOT_SAVED = 'device-details.not-saved';

/**
 * What the button "Done" of an editor does, and its "Delete": send, read anew, leave. A failure leaves the page open with all that
 * was typed. Whoever has gone elsewhere meanwhile, as by a notification, is neither held up there nor led away.
 */
@Injectable({ providedIn: 'root' })
export class SendAndLeaveService {
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly connectivityService = inject(ConnectivityService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly logger = inject(Logger);
  /** Where something is under way. */
  private busy?: Place;
  /** Where nobody knows yet whether the last request has been carried out. */
  private uncertainPage?: string;

  /** Whether a request of the current page is in progress. */
  get isBusy() {
    return !!this.busy;
  }

  /** Tells whether it was sent. A second tap while the first is on its way does nothing. */
  async sendAndLeave<Latest>(sending: Sending<Latest>): Promise<boolean> {
    const isSent = await this.stay('leave' in sending, async here => {
      const isSent = await this.trySending(sending, here);
      if (here.isLeft || !(isSent || sending.isLeftAnyway)) return isSent;
      if ('leave' in sending) await sending.leave();
      if ('backTo' in sending) await this.leave(sending.backTo);
      return isSent;
    });
    return !!isSent;
  }

  /** What has to be known before a question or a deed. Nothing comes of it where it can't be read, or the page has been left by then. */
  readFirst<T>(reading: Observable<T>): Promise<T | undefined> {
    return this.stay(false, async here => {
      try {
        const known = await this.withSpinner(here, undefined, () =>
          firstValueFrom(reading.pipe(timeout(HttpConstants.REQUEST_TIMEOUT_MS)), { defaultValue: undefined }),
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

  /** Does one thing at a time, for as long as the person is where they tapped. */
  private async stay<T>(isWizard: boolean, run: (here: Place) => Promise<T>): Promise<T | undefined> {
    if (this.busy) return undefined;
    const address = withoutQuery(this.router.url);
    const here: Place = { address, siteId: this.selectedSiteService.getSelectedId(), isLeft: false };
    const steps = address.slice(0, address.lastIndexOf('/') + 1);
    const isHere = (url: string) => (isWizard ? url.startsWith(steps) : withoutQuery(url) === address);
    const leaving = this.router.events
      .pipe(first(event => event instanceof NavigationStart && !isHere(event.url)))
      .subscribe(() => {
        here.isLeft = true;
        this.busy = undefined;
      });
    this.busy = here;
    try {
      return await run(here);
    } finally {
      leaving.unsubscribe();
      if (this.busy === here) this.busy = undefined;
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

  private trySending<Latest>(sending: Sending<Latest>, here: Place): Promise<boolean> {
    // what it tells of the attempt before is no longer true
    this.notificationDisplayService.hideNotification(sending.failure ?? STILL_HERE);
    return this.withSpinner(here, sending.message, async () => {
      try {
        await this.send(sending, here);
        return true;
      } catch (error) {
        const { name, failure: messageKey = here.isLeft ? NOT_SAVED : STILL_HERE } = sending;
        this.logger.error(`${sending.logText ?? messageKey}: ${describeError(error)}`);
        // without a connection nobody knows yet whether it has failed
        if (this.uncertainPage === here.address && this.connectivityService.isOffline())
          this.connectivityService.showConnectivityLostNotification();
        // before the spinner goes: the repository has told less, which would be read until then
        else if (!ConnectivityIssueService.isTold(error))
          this.notificationDisplayService.showNotification({
            severity: NotificationSeverityEnum.ERROR,
            delayedHide: true,
            messageKey,
            templateReplaceMapping: { name, entityName: name },
          });
        return false;
      }
    });
  }

  private async send<Latest>({ request, readAnew, isDone }: Sending<Latest>, { address, siteId }: Place) {
    const read = async (longest: number = HttpConstants.REQUEST_SHORT_TIMEOUT_MS) => {
      // the lists of another site don't tell what has become of it
      if (!readAnew || siteId !== this.selectedSiteService.getSelectedId()) return undefined;
      return firstValueFrom(
        readAnew().pipe(
          timeout(longest),
          catchError(() => of(undefined)),
        ),
        { defaultValue: undefined },
      );
    };
    const hasHappened = async () => {
      // the connection may be gone for a moment
      const latest = await read(HttpConstants.REQUEST_TIMEOUT_MS);
      this.uncertainPage = latest === undefined ? address : undefined;
      if (latest === undefined || !isDone!(latest)) return false;
      // the repository has told that it failed
      this.notificationDisplayService.hideNotification();
      return true;
    };
    if (isDone && this.uncertainPage === address) {
      if (await hasHappened()) return;
      if (this.uncertainPage)
        throw new Error('The request before may have been carried out: a second one could do it twice');
    }
    try {
      await firstValueFrom(request, { defaultValue: undefined });
    } catch (error) {
      const isLost = hasLostAnswer(error);
      // the repository has told of a failure, which may be none
      if (isDone && isLost) this.notificationDisplayService.hideNotification();
      // what is gone need not be deleted any more
      if (isDone && (isLost || ConnectivityIssueService.isGoneError(error)) && (await hasHappened())) return;
      throw error;
    }
    await read();
  }
}

const withoutQuery = (url: string) => url.split(/[?#]/)[0];

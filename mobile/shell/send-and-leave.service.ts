import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { hasLostAnswer } from '@common/backend/lost-answer';
import { NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, firstValueFrom, Observable, of, timeout } from 'rxjs';

import { LoadingSpinnerService } from './loading-spinner.service';

export interface Sending<Latest = unknown> {
  request: Observable<unknown>;
  /** Of what is saved or deleted. */
  name: string;
  /** Key of the text that tells what failed with it. */
  failure?: string;
  /** Key of what the person reads meanwhile. */
  message?: string;
  /** What the pages below show, with the change in it. */
  readAnew?: () => Observable<Latest>;
  /** Whether the request has been carried out, by what was read anew: its answer may have been lost. */
  isDone?: (latest: Latest) => boolean;
  /** Where to when no page lies below this one, as after a reload. */
  backTo?: string;
  /** In place of going one page back, as for a wizard, which ends with all of its steps. */
  leave?: () => unknown;
}

const LONGEST_READING_MS = 5_000;

/** What the button "Done" of an editor does, and its "Delete": send, read anew, leave. A failure leaves the page open with all that was typed. */
@Injectable({ providedIn: 'root' })
export class SendAndLeaveService {
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly logger = inject(Logger);
  private isSending = false;
  /** Where nobody knows yet whether the last request has been carried out. */
  private uncertainPage?: string;

  /** Tells whether it was sent. A second tap while the first is on its way does nothing. */
  async sendAndLeave<Latest>(sending: Sending<Latest>): Promise<boolean> {
    if (this.isSending) return false;
    this.isSending = true;
    const { url } = this.router;
    const { name, message = 'global-common.loading', failure: messageKey = 'network-overview.save-failed' } = sending;
    // what it tells of the attempt before is no longer true
    this.notificationDisplayService.hideNotification(messageKey);
    try {
      await this.loadingSpinnerService.present(message, 0);
      await this.send(sending, url);
    } catch (error) {
      this.logger.error(`${messageKey}: ${describeError(error)}`);
      // that somebody else has removed it says more
      if (!ConnectivityIssueService.isGoneError(error)) this.notificationDisplayService.showNotification({ severity: NotificationSeverityEnum.ERROR, delayedHide: true, messageKey, templateReplaceMapping: { name, entityName: name } });
      return false;
    } finally {
      await this.loadingSpinnerService.dismiss();
      this.isSending = false;
    }
    // whoever has gone elsewhere meanwhile stays there
    if (this.router.url === url) await (sending.leave ? sending.leave() : this.leave(sending.backTo));
    return true;
  }

  /** One page back, to where the person came from. */
  async leave(backTo?: string) {
    if (!(await this.navController.pop()) && backTo) await this.navController.navigateBack(backTo);
  }

  private async send<Latest>({ request, readAnew, isDone }: Sending<Latest>, page: string) {
    const read = async () => readAnew && firstValueFrom(readAnew().pipe(timeout(LONGEST_READING_MS), catchError(() => of(undefined))), { defaultValue: undefined });
    const hasHappened = async () => {
      const latest = await read();
      this.uncertainPage = latest === undefined ? page : undefined;
      if (latest === undefined || !isDone!(latest)) return false;
      // the repository has told that it failed
      this.notificationDisplayService.hideNotification();
      return true;
    };
    if (isDone && this.uncertainPage === page) {
      if (await hasHappened()) return;
      if (this.uncertainPage) throw new Error('The request before may have been carried out: a second one could do it twice');
    }
    try {
      await firstValueFrom(request, { defaultValue: undefined });
    } catch (error) {
      // what is gone need not be deleted any more
      if (isDone && (hasLostAnswer(error) || ConnectivityIssueService.isGoneError(error)) && (await hasHappened())) return;
      throw error;
    }
    await read();
  }
}

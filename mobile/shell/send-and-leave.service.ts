import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { hasLostAnswer } from '@common/backend/lost-answer';
import { NotificationContent, NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, firstValueFrom, Observable, of, timeout } from 'rxjs';

import { LoadingSpinnerService } from './loading-spinner.service';

export interface Sending {
  request: Observable<unknown>;
  /** Key of what the person reads meanwhile. */
  message?: string;
  /** What the pages below show, with the change in it. */
  readAnew?: () => Observable<unknown>;
  /** By the new reading: whether a request whose answer was lost has been carried out. */
  isDone?: () => boolean;
  /** Tells what failed. */
  failure: Omit<NotificationContent, 'severity'>;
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

  /** Tells whether it was sent. A second tap while the first is on its way does nothing. */
  async sendAndLeave(sending: Sending): Promise<boolean> {
    if (this.isSending) return false;
    this.isSending = true;
    const { url } = this.router;
    try {
      await this.loadingSpinnerService.present(sending.message, 0);
      await this.send(sending);
    } catch (error) {
      this.logger.error(`${sending.failure.messageKey}: ${describeError(error)}`);
      // that somebody else has removed it says more
      if (!ConnectivityIssueService.isGoneError(error)) this.notificationDisplayService.showNotification({ severity: NotificationSeverityEnum.ERROR, delayedHide: true, ...sending.failure });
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

  private async send({ request, readAnew = () => of(undefined), isDone }: Sending) {
    const read = () => firstValueFrom(readAnew().pipe(timeout(LONGEST_READING_MS), catchError(() => of(undefined))), { defaultValue: undefined });
    try {
      await firstValueFrom(request, { defaultValue: undefined });
    } catch (error) {
      // what is gone need not be deleted any more
      if (!isDone || !(hasLostAnswer(error) || ConnectivityIssueService.isGoneError(error))) throw error;
      await read();
      if (isDone()) return;
      throw error;
    }
    await read();
  }
}

import { inject } from '@angular/core';
import { ConnectivityIssueService, RequestErrorEnum } from '@common/backend/connectivity-issue.service';
import { ConnectivityService } from '@common/backend/connectivity.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { RequestDeniedError } from '@common/backend/request-denied-error';
import { UserSession } from '@common/backend/user-session';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { catchError, EMPTY, firstValueFrom, MonoTypeOperatorFunction, Observable, Subject } from 'rxjs';

import { injectScreenVisibility } from './screen-visibility';
import { injectUnsaved } from './unsaved-changes';

interface Options<T> {
  /**
   * Reads the value again after a failure. Needed if a change takes several requests, because some may have succeeded.
   */
  reload?: () => Observable<T>;
  /** Limits the requests for a value that changes rapidly, for example `throttleTime(…)`. */
  rateLimit?: MonoTypeOperatorFunction<void>;
}

/**
 * Saves a setting as soon as the user changes it, and shows the new value at once. After a failure, shows the server's
 * value again; the repository reports the error. If the user makes several changes during a request, only the last one
 * is sent. Create an instance in a field of the page.
 *
 *     readonly lights = new SaveOnChange(isOn => this.datasource.update({ isOn }, { siteId }).pipe(map(reply => reply.isOn)));
 *     // for each response
 *     this.lights.stored = reply.isOn;
 *     // in the template
 *     <app-toggle-block [checked]="lights.value" (change)="lights.change($event)" />
 *
 * If the value is a record that the page edits in place, the page keeps the changed settings after a failure and sends
 * them with the next change.
 */
export class SaveOnChange<T> {
  private readonly connectivityService = inject(ConnectivityService);
  private readonly connectivityIssueService = inject(ConnectivityIssueService);
  private readonly logger = inject(Logger);
  private displayedValue?: T;
  /** The last value that was sent or is waiting to be sent. */
  private latestValue?: T;
  private serverValue?: T;
  private changeCount = 0;
  /** The number of changes whose result is known. If it is lower than `changeCount`, a change is still being saved. */
  private completedCount = 0;
  private isSaveDue = false;
  isSaving = false;
  /** Whether the service has refused a change. The instance then saves nothing more. */
  isDenied = false;
  private delayedSaves?: Subject<void>;

  /**
   * `send` gets the new value and the server's current value. It returns the server's value after the change, or
   * nothing if the server has stored the new value.
   */
  constructor(
    private readonly send: (value: T, serverValue?: T) => Observable<T | undefined | void>,
    private readonly options: Options<T> = {},
  ) {
    const { rateLimit } = options;
    if (!rateLimit) return;
    injectScreenVisibility().whileVisible(() => {
      const delayedSaves = (this.delayedSaves = new Subject<void>());
      delayedSaves.pipe(rateLimit).subscribe(() => this.saveNow());
      return () => {
        this.delayedSaves = undefined;
        // completing the stream sends a change that `rateLimit` still delays
        delayedSaves.complete();
      };
    });
  }

  /** The value to display. Undefined until the first response. */
  get value(): T | undefined {
    return this.displayedValue;
  }

  /** The value in the latest response. Ignored while a change is being saved, because the response may be older. */
  set stored(value: T) {
    if (this.changeCount !== this.completedCount) return;
    this.displayedValue = this.serverValue = value;
  }

  change(value: T) {
    // the connection was lost while the previous change was being saved: refuse new changes until its result is known
    if (this.isSaving && this.connectivityService.isOffline()) return void this.rejectChange(value);
    this.displayedValue = this.latestValue = value;
    this.changeCount++;
    if (this.delayedSaves) this.delayedSaves.next();
    else this.saveNow();
  }

  private saveNow() {
    this.isSaveDue = true;
    if (!this.isSaving) void this.save();
  }

  private async save() {
    this.isSaving = true;
    while (this.isSaveDue) {
      this.isSaveDue = false;
      const { changeCount } = this;
      const value = this.latestValue as T;
      try {
        this.serverValue = (await firstValueFrom(this.send(value, this.serverValue))) ?? value;
      } catch (error) {
        // stop saving: the user has been redirected, for example to the login page, and another user may sign in before
        // the next change is sent
        if (error instanceof RequestDeniedError) return void (this.isDenied = true);
        this.logger.error(`Failed to save a setting: ${describeError(error)}`);
        await errorMessageRead();
        if (changeCount === this.changeCount) await this.restoreServerValue();
      }
      if (changeCount !== this.changeCount) continue;
      this.displayedValue = this.serverValue;
      this.completedCount = changeCount;
    }
    this.isSaving = false;
  }

  private async rejectChange(value: T) {
    const { completedCount } = this;
    this.displayedValue = value;
    this.connectivityIssueService.connectivityIssueDetected(RequestErrorEnum.OFFLINE);
    await errorMessageRead();
    if (completedCount === this.completedCount) this.displayedValue = this.latestValue;
  }

  private async restoreServerValue() {
    // show the previous value first, because reading the current one takes long without a connection
    this.displayedValue = this.latestValue = this.serverValue;
    const reading = this.options.reload?.() ?? EMPTY;
    this.serverValue = await firstValueFrom(reading.pipe(catchError(() => EMPTY)), { defaultValue: this.serverValue });
  }
}

/**
 * Returns the instance that is still saving this setting for a page that the user has closed, or else a new one. A new
 * instance would show the old value until a response contains the new one, so use this if the page reads the setting
 * only once.
 */
export function reuseWhileSaving<S extends { isSaving: boolean; isDenied?: boolean }>(
  name: string,
  create: () => S,
): S {
  // the weak reference doesn't keep closed pages in memory: only a running save does
  const last = injectUnsaved<{ setting: WeakRef<S>; session?: object }>(`${name} being saved`);
  // if the user signs out during a save, it may never end. Read the session last, because `injectUnsaved` can start it
  const { current: session } = inject(UserSession);
  const saving = last.value?.setting.deref();
  if (saving?.isSaving && !saving.isDenied && last.value?.session === session) return saving;
  const setting = create();
  last.value = { setting: new WeakRef(setting), session };
  return setting;
}

/** Gives the user time to read the error message before the setting changes back. */
const errorMessageRead = () =>
  new Promise(resolve => setTimeout(resolve, NotificationDisplayService.DATA_REFRESH_DELAY));

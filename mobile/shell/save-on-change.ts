import { inject } from '@angular/core';
import { ConnectivityIssueService, RequestErrorEnum } from '@common/backend/connectivity-issue.service';
import { ConnectivityService } from '@common/backend/connectivity.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { RequestDeniedError } from '@common/backend/request-denied-error';
import { catchError, EMPTY, firstValueFrom, MonoTypeOperatorFunction, Observable, Subject } from 'rxjs';

import { injectScreenVisibility } from './screen-visibility';

interface Options<T> {
  /** For what takes several requests, of which some may have been carried out before one failed. */
  readAnew?: () => Observable<T>;
  /** For what is changed many times in a row: tells at which changes a request goes out. To be made where the page injects. */
  pace?: MonoTypeOperatorFunction<void>;
}

/**
 * A setting that is saved as soon as it is changed. It shows at once what the person chose, and after a failure, which the
 * repository tells of, again what the service holds. Of several changes in a row the last one is what holds. To be made where the
 * page injects.
 *
 *     readonly lights = new SaveOnChange(isOn => this.datasource.update({ isOn }, { siteId }).pipe(map(reply => reply.isOn)));
 *     // on each reading
 *     this.lights.stored = reply.isOn;
 *     // in the template
 *     <app-toggle-block [checked]="lights.value" (change)="lights.change($event)" />
 *
 * A page that holds its settings itself makes one of `void`: they stay after a failure, and go out with the next change.
 */
export class SaveOnChange<T> {
  private readonly connectivityService = inject(ConnectivityService);
  private readonly connectivityIssueService = inject(ConnectivityIssueService);
  private shown?: T;
  /** The last one that was sent, or waits for its turn. */
  private chosen?: T;
  private held?: T;
  private changes = 0;
  /** The change that has been answered last. */
  private answered = 0;
  private isDue = false;
  private isSaving = false;
  private paced?: Subject<void>;

  /** `send` gives what the service holds afterwards, or nothing where that is what was sent. It is told what the service holds before. */
  constructor(
    private readonly send: (value: T, held?: T) => Observable<T | undefined | void>,
    private readonly options: Options<T> = {},
  ) {
    const { pace } = options;
    if (!pace) return;
    injectScreenVisibility().whileVisible(() => {
      const paced = (this.paced = new Subject<void>());
      paced.pipe(pace).subscribe(() => this.saveNow());
      return () => {
        this.paced = undefined;
        // what still waits goes out
        paced.complete();
      };
    });
  }

  /** Undefined until it has been read. */
  get value(): T | undefined {
    return this.shown;
  }

  /** What is read while a change is on its way may be older than that. */
  set stored(value: T) {
    if (this.changes !== this.answered) return;
    this.shown = this.held = value;
  }

  change(value: T) {
    // the change before may be saved or not, which is known only with a connection
    if (this.isSaving && this.connectivityService.isOffline()) return void this.refuse(value);
    this.shown = this.chosen = value;
    this.changes++;
    if (this.paced) this.paced.next();
    else this.saveNow();
  }

  private saveNow() {
    this.isDue = true;
    if (!this.isSaving) void this.save();
  }

  private async save() {
    this.isSaving = true;
    while (this.isDue) {
      this.isDue = false;
      const { changes } = this;
      const value = this.chosen as T;
      try {
        this.held = (await firstValueFrom(this.send(value, this.held))) ?? value;
      } catch (error) {
        // the person has been led away, and somebody else may be signed in before the next change goes out
        if (error instanceof RequestDeniedError) return;
        await messageSeen();
        if (changes === this.changes) await this.takeBack();
      }
      if (changes !== this.changes) continue;
      this.shown = this.held;
      this.answered = changes;
    }
    this.isSaving = false;
  }

  private async refuse(value: T) {
    const { answered } = this;
    this.shown = value;
    this.connectivityIssueService.connectivityIssueDetected(RequestErrorEnum.OFFLINE);
    await messageSeen();
    if (answered === this.answered) this.shown = this.chosen;
  }

  private async takeBack() {
    // without a connection the reading takes long
    this.shown = this.held;
    const reading = this.options.readAnew?.() ?? EMPTY;
    this.held = await firstValueFrom(reading.pipe(catchError(() => EMPTY)), { defaultValue: this.held });
  }
}

/** The switch goes back because of the message, so it waits until that can be read. */
const messageSeen = () => new Promise(resolve => setTimeout(resolve, NotificationDisplayService.DATA_REFRESH_DELAY));

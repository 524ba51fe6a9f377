import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { catchError, EMPTY, firstValueFrom, Observable } from 'rxjs';

/**
 * A setting that is saved as soon as it is changed. It shows at once what the person chose, and after a failure, which the
 * repository tells of, again what the service holds. Of several changes in a row the last one is what holds.
 *
 *     readonly lights = new SavedAtOnce(isOn => this.datasource.update({ isOn }).pipe(map(reply => reply.isOn)));
 *     // on each reading
 *     this.lights.stored = reply.isOn;
 *     // in the template
 *     <app-toggle-block [checked]="lights.value" (change)="lights.change($event)" />
 */
export class SavedAtOnce<T> {
  private shown?: T;
  private held?: T;
  private changes = 0;
  private isSaving = false;

  /**
   * `send` gives what the service holds afterwards, or nothing where that is what was sent. `readAnew` is for what takes
   * several requests, of which some may have been carried out before one failed.
   */
  constructor(
    private readonly send: (value: T) => Observable<T | undefined | void>,
    private readonly readAnew: () => Observable<T> = () => EMPTY,
  ) {}

  /** Undefined until it has been read. */
  get value(): T | undefined {
    return this.shown;
  }

  /** What is read while a change is on its way may be older than that. */
  set stored(value: T) {
    if (this.isSaving) return;
    this.shown = this.held = value;
  }

  change(value: T) {
    this.shown = value;
    this.changes++;
    if (!this.isSaving) void this.save();
  }

  private async save() {
    this.isSaving = true;
    let change;
    do {
      change = this.changes;
      const value = this.shown as T;
      try {
        this.held = (await firstValueFrom(this.send(value), { defaultValue: undefined })) ?? value;
      } catch {
        // long enough to be seen: the switch goes back because of the message
        await new Promise(resolve => setTimeout(resolve, NotificationDisplayService.DATA_REFRESH_DELAY));
        if (change === this.changes) await this.takeBack();
      }
    } while (change !== this.changes);
    this.shown = this.held;
    this.isSaving = false;
  }

  private async takeBack() {
    // without a connection the reading takes long
    this.shown = this.held;
    this.held = await firstValueFrom(this.readAnew().pipe(catchError(() => EMPTY)), { defaultValue: this.held });
  }
}

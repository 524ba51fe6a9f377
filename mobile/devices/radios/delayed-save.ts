import { injectShownScreen } from '@mobile/shell/shown-screen';
import { Observable } from 'rxjs';

/**
 * For a page that saves by itself: some time after the last change, and at once when the page is covered or left. To be
 * made where the page injects.
 */
export class DelayedSave {
  private timer?: ReturnType<typeof setTimeout>;

  /** A failure is reported by the repository: what failed goes out with the next change. */
  constructor(
    private readonly delayMs: number,
    private readonly save: () => Observable<unknown>,
  ) {
    injectShownScreen().whileShown(() => () => this.timer && this.saveNow());
  }

  request() {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.saveNow(), this.delayMs);
  }

  private saveNow() {
    clearTimeout(this.timer);
    this.timer = undefined;
    this.save().subscribe({ error: () => undefined });
  }
}

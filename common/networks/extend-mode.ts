import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import {
  catchError,
  concat,
  EMPTY,
  ignoreElements,
  merge,
  Observable,
  retry,
  shareReplay,
  tap,
  throwError,
  timer,
} from 'rxjs';

import type { AllowList } from './allow-list';

const [RETRIES, RETRY_DELAY_MS] = [5, 5_000];

/** Opens a restricted network or port to every client while the user searches for new ones. */
export class ExtendMode {
  private beginning: Observable<AllowList> = EMPTY;
  private isBeginning = false;
  private isOver = false;

  /** Both requests are prepared before the search: at its end, another site may be selected. */
  constructor(
    private readonly on: Observable<AllowList>,
    private readonly off: Observable<AllowList>,
  ) {}

  /** Unsubscribing doesn't cancel the request: `end` has to be sent after it. */
  begin() {
    const settle = () => (this.isBeginning = false);
    this.isBeginning = true;
    return (this.beginning = this.on.pipe(tap({ next: settle, error: settle }), shareReplay(1)));
  }

  /** Has an effect only once. Fails after several retries: then the network or port is still open to every client. */
  end(): Observable<never> {
    if (this.isOver) return EMPTY;
    this.isOver = true;
    const delay = (error: unknown) =>
      ConnectivityIssueService.isNotFoundError(error) ? throwError(() => error) : timer(RETRY_DELAY_MS);
    const begun = this.beginning.pipe(catchError(() => EMPTY));
    // if the response to `on` is late, the network or port is probably open already
    const atOnce = this.isBeginning ? this.off.pipe(catchError(() => EMPTY)) : EMPTY;
    return merge(atOnce, concat(begun, this.off.pipe(retry({ count: RETRIES, delay })))).pipe(ignoreElements());
  }
}

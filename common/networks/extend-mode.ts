import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { catchError, concat, EMPTY, ignoreElements, Observable, retry, shareReplay, throwError, timer } from 'rxjs';

import type { AllowList } from './allow-list';

const [RETRIES, RETRY_DELAY_MS] = [5, 5_000];

/** The time in which a restricted network or port lets everybody in, because somebody searches for newcomers. */
export class ExtendMode {
  private beginning: Observable<AllowList> = EMPTY;
  private isOver = false;

  /** Both requests are prepared before the search: at its end another site may be open. */
  constructor(
    private readonly on: Observable<AllowList>,
    private readonly off: Observable<AllowList>,
  ) {}

  /** Goes on when the search is given up meanwhile, for the end has to come after it. */
  begin() {
    return (this.beginning = this.on.pipe(shareReplay(1)));
  }

  /** Does nothing the second time. Fails only after several tries: then the network or port is still open to everybody. */
  end(): Observable<never> {
    if (this.isOver) return EMPTY;
    this.isOver = true;
    const delay = (error: unknown) =>
      ConnectivityIssueService.isNotFoundError(error) ? throwError(() => error) : timer(RETRY_DELAY_MS);
    const begun = this.beginning.pipe(catchError(() => EMPTY));
    return concat(begun, this.off.pipe(retry({ count: RETRIES, delay }))).pipe(ignoreElements());
  }
}

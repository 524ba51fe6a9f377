import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { isUnreachable, mayHaveSucceeded } from '@common/backend/lost-response';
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

/**
 * While the user searches for clients to add to an allow list, the network or port has to accept every client: otherwise,
 * new clients couldn't connect and be found. This state is called the extend mode.
 */
export class ExtendMode {
  private startResponse: Observable<AllowList> = EMPTY;
  private isStartPending = false;

  /** `off` ends the extend mode. It can be sent after the user has opened another site. */
  constructor(private readonly off: Observable<AllowList>) {}

  /**
   * Starts the extend mode by the request `on` when the caller subscribes. Unsubscribing doesn't cancel the request,
   * because `end` has to wait for its response.
   */
  begin(on: Observable<AllowList>) {
    const settle = () => (this.isStartPending = false);
    this.isStartPending = true;
    return (this.startResponse = on.pipe(tap({ next: settle, error: settle }), shareReplay(1)));
  }

  /**
   * Ends the extend mode, and completes when it has ended. The network or port stays open to every client until a request
   * succeeds. So this method retries until the server responds, however long that takes, even in the background and
   * during an outage. If the server refuses the request, it retries several times.
   */
  end(): Observable<never> {
    const retryWithoutResponse = retry<AllowList>({
      delay: (error: unknown) =>
        mayHaveSucceeded(error) || isUnreachable(error) ? timer(RETRY_DELAY_MS) : throwError(() => error),
    });
    const retryAfterRefusal = retry<AllowList>({
      count: RETRIES,
      // a deleted network or port is no longer open
      delay: (error: unknown) => (ConnectivityIssueService.isNotFoundError(error) ? EMPTY : timer(RETRY_DELAY_MS)),
    });
    const afterStart = this.startResponse.pipe(catchError(() => EMPTY));
    // if the response to `on` is still missing, the network or port may already accept every client: send `off`
    // immediately. Send it again after the response, because `on` may have reached the server after the first `off`
    const immediateEnd = this.isStartPending ? this.off.pipe(catchError(() => EMPTY)) : EMPTY;
    const end = this.off.pipe(retryWithoutResponse, retryAfterRefusal);
    return merge(immediateEnd, concat(afterStart, end)).pipe(ignoreElements());
  }
}

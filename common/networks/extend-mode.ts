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

/**
 * While the user searches for clients to add to an allow list, the network or port has to accept every client: otherwise,
 * new clients couldn't connect and be found. This state is called the extend mode.
 */
export class ExtendMode {
  private startResponse: Observable<AllowList> = EMPTY;
  private isStartPending = false;
  private hasEnded = false;

  /**
   * `on` and `off` are the requests that start and end the extend mode. Create both when the search begins, so that `off`
   * goes to the same site as `on`, even if the user has opened another site meanwhile.
   */
  constructor(
    private readonly on: Observable<AllowList>,
    private readonly off: Observable<AllowList>,
  ) {}

  /**
   * Starts the extend mode when the caller subscribes. Unsubscribing doesn't cancel the request, because `end` has to
   * wait for its response.
   */
  begin() {
    const settle = () => (this.isStartPending = false);
    this.isStartPending = true;
    return (this.startResponse = this.on.pipe(tap({ next: settle, error: settle }), shareReplay(1)));
  }

  /**
   * Ends the extend mode. Only the first call has an effect. Retries several times, because the network or port stays
   * open to every client until a request succeeds.
   */
  end(): Observable<never> {
    if (this.hasEnded) return EMPTY;
    this.hasEnded = true;
    const delay = (error: unknown) =>
      ConnectivityIssueService.isNotFoundError(error) ? throwError(() => error) : timer(RETRY_DELAY_MS);
    const afterStart = this.startResponse.pipe(catchError(() => EMPTY));
    // if the response to `on` is still missing, the network or port may already accept every client: send `off`
    // immediately. Send it again after the response, because `on` may have reached the server after the first `off`
    const immediateEnd = this.isStartPending ? this.off.pipe(catchError(() => EMPTY)) : EMPTY;
    return merge(immediateEnd, concat(afterStart, this.off.pipe(retry({ count: RETRIES, delay })))).pipe(
      ignoreElements(),
    );
  }
}

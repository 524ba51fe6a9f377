import { debounce, of, timer } from 'rxjs';

/** Responses that arrive within this time are processed together. */
const DEBOUNCE_MS = 20;

/**
 * Returns an operator for values that combine the responses of several requests. If several responses arrive at about
 * the same time, it emits only the latest value. If `isAwaited` returns true, a page is waiting for the value, so the
 * operator emits it at once.
 */
export const debounceReplies = <T>(isAwaited: (latest: T) => boolean) =>
  debounce<T>(latest => (isAwaited(latest) ? of(0) : timer(DEBOUNCE_MS)));

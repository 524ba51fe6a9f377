import { debounce, of, timer } from 'rxjs';

/** Responses that arrive within this time are processed together. */
const DEBOUNCE_MS = 20;

/**
 * Returns an operator that waits briefly before it emits, so that several responses that arrive at about the same time
 * cause only one update. If `isAwaited` returns true, a page is waiting for the value, and the operator emits it at
 * once.
 */
export const debounceReplies = <T>(isAwaited: (latest: T) => boolean) =>
  debounce<T>(latest => (isAwaited(latest) ? of(0) : timer(DEBOUNCE_MS)));

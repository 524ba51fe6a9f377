import { debounce, of, timer } from 'rxjs';

/** Responses that arrive within this time are processed together. */
const DEBOUNCE_MS = 20;

/**
 * For values that combine the responses of several requests. Waits until the related responses have arrived, then emits
 * only the latest value. If `isAwaited` returns true, a page is waiting for the value, so it is emitted at once.
 */
export const debounceReplies = <T>(isAwaited: (latest: T) => boolean) =>
  debounce<T>(latest => (isAwaited(latest) ? of(0) : timer(DEBOUNCE_MS)));

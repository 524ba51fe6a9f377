import { debounce, of, timer } from 'rxjs';

/** Replies that arrive within this time are processed together. */
const TOGETHER_MS = 20;

/** Waits for related replies, then emits only the latest value. Emits at once if `isAwaited` returns true. */
export const debounceReplies = <T>(isAwaited: (latest: T) => boolean) =>
  debounce<T>(latest => (isAwaited(latest) ? of(0) : timer(TOGETHER_MS)));

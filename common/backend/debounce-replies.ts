import { debounce, of, timer } from 'rxjs';

/** Two replies that come within this time make one reading. */
const TOGETHER_MS = 20;

/** Holds a reply back until the others of its reading have come. One for which somebody waits goes on at once. */
export const debounceReplies = <T>(isAwaited: (latest: T) => boolean) =>
  debounce<T>(latest => (isAwaited(latest) ? of(0) : timer(TOGETHER_MS)));

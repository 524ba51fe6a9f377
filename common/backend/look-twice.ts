import { MonoTypeOperatorFunction, retry, timeout } from 'rxjs';

const LONGEST_READING_MS = 5_000;
const LOOK_AGAIN_MS = 2_000;

/** For a look at whether something was done whose answer was lost. It fails where it wasn't; after a second look the person has waited long enough. */
export function lookTwice<T>(): MonoTypeOperatorFunction<T> {
  return look => look.pipe(timeout(LONGEST_READING_MS), retry({ count: 1, delay: LOOK_AGAIN_MS }));
}

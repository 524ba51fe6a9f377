import { BehaviorSubject } from 'rxjs';

/** Whether the application is in the background, where it sends no automatic requests. */
export const appIsPaused = new BehaviorSubject(false);

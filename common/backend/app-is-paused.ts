import { BehaviorSubject } from 'rxjs';

/** Whether the application is in the background. While it is, it sends no automatic requests. */
export const appIsPaused = new BehaviorSubject(false);

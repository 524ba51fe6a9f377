import { BehaviorSubject } from 'rxjs';

/** Whether the application is in the background, where it sends nothing by itself. */
export const appIsPaused = new BehaviorSubject(false);

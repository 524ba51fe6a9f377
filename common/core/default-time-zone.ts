import { BehaviorSubject } from 'rxjs';

/**
 * The time zone in which times are displayed: that of the selected site. If undefined, the phone's time zone is used.
 * Defined outside `dates.ts`, because a site can be selected before Moment.js is loaded.
 */
export const defaultTimeZone = new BehaviorSubject<string | undefined>(undefined);

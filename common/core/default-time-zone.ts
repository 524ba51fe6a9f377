import { BehaviorSubject } from 'rxjs';

/**
 * The displayed time zone: that of the selected site, or undefined for that of the phone. Defined outside `dates.ts`,
 * because a site can be selected before Moment.js is loaded.
 */
export const defaultTimeZone = new BehaviorSubject<string | undefined>(undefined);

import { BehaviorSubject } from 'rxjs';

/**
 * The zone in which times are shown: that of the selected site, the phone's own without one. It lies outside the date
 * library, which loads later than the first selection can happen.
 */
export const defaultTimeZone = new BehaviorSubject<string | undefined>(undefined);

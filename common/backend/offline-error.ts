import { NeverArrivedError } from './foreign-answer';

/** Takes the place of a write while there is no connection: nothing was sent. */
export class OfflineError extends NeverArrivedError {}

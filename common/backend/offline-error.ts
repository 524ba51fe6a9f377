import { RequestNotSentError } from './captive-portal-response';

/** Takes the place of a write while there is no connection: nothing was sent. */
export class OfflineError extends RequestNotSentError {}

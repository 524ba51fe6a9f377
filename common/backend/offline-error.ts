import { RequestNotSentError } from './captive-portal-response';

/** A write was not sent, because there is no connection. */
export class OfflineError extends RequestNotSentError {}

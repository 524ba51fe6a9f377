import { RequestDeniedError } from './request-denied-error';

/** By now somebody else is signed in, whom a request of the former person doesn't concern, whatever came of it. */
export class UserChangedError extends RequestDeniedError {}

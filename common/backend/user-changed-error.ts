import { RequestDeniedError } from './request-denied-error';

/** Another user has signed in since the request was made, and must not see its result. */
export class UserChangedError extends RequestDeniedError {
  constructor() {
    super('The user has signed out since the request was made');
  }
}

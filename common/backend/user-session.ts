import { Injectable } from '@angular/core';
import { catchError, defer, EMPTY, Observable, tap, throwError } from 'rxjs';

import { UserChangedError } from './user-changed-error';

/** The session of the signed-in user. */
@Injectable({ providedIn: 'root' })
export class UserSession {
  /** Identifies the session: a new object for each user, undefined while no user is signed in. */
  current?: object;

  /**
   * Returns an operator that binds an observable to the current user. After this user has signed out, the observable no
   * longer starts, and the next user never gets its result.
   */
  bindToSession() {
    const { current } = this;
    // requests that a page sends at start, before the user is known, aren't bound to a user
    const isSameUser = () => !current || current === this.current;
    const end = () => (this.current ? throwError(() => new UserChangedError()) : EMPTY);
    return <T>(work: Observable<T>): Observable<T> =>
      defer(() => (isSameUser() ? work : end())).pipe(
        tap(() => {
          if (this.current && !isSameUser()) throw new UserChangedError();
        }),
        catchError((error: unknown) => (isSameUser() ? throwError(() => error) : end())),
      );
  }
}

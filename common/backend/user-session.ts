import { Injectable } from '@angular/core';
import { catchError, defer, EMPTY, Observable, tap, throwError } from 'rxjs';

import { UserChangedError } from './user-changed-error';

/** Whoever is signed in. */
@Injectable({ providedIn: 'root' })
export class UserSession {
  /** Another one for each person, none while nobody is signed in. */
  current?: object;

  /**
   * Keeps work to whoever is signed in now, however late it begins, how often or how long it takes: once they have left it doesn't
   * begin any more, and the next person hears nothing of it.
   */
  bind() {
    const { current } = this;
    // as the application starts, a page can ask before it is known who is here
    const isHere = () => !current || current === this.current;
    const end = () => (this.current ? throwError(() => new UserChangedError()) : EMPTY);
    return <T>(work: Observable<T>): Observable<T> =>
      defer(() => (isHere() ? work : end())).pipe(
        tap(() => {
          if (this.current && !isHere()) throw new UserChangedError();
        }),
        catchError((error: unknown) => (isHere() ? throwError(() => error) : end())),
      );
  }
}

import { Injectable } from '@angular/core';

/** What the steps of the set-up hand on. It stands in no address, no history and no storage, and goes with the last step. */
@Injectable({ providedIn: 'root' })
export class MfaSetUpService {
  authenticatorKey = '';
  recoveryEmail = '';

  clear() {
    this.authenticatorKey = '';
    this.recoveryEmail = '';
  }
}

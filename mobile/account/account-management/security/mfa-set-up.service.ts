import { Injectable } from '@angular/core';
import { sharedByPages } from '@mobile/site/shared-by-pages';

/** What the steps of the set-up hand on. It stands in no address, no history and no storage, and goes with the last step. */
@Injectable()
export class MfaSetUpService {
  authenticatorKey = '';
  recoveryEmail = '';
}

export const MFA_SET_UP = sharedByPages(MfaSetUpService);

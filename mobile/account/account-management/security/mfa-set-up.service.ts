import { Injectable } from '@angular/core';
import { sharedByPages } from '@mobile/site/shared-by-pages';

/**
 * Data shared by the steps of setting up multi-factor authentication. It is never written to a URL, the history or
 * storage, and is discarded after the last step.
 */
@Injectable()
export class MfaSetUpService {
  authenticatorKey = '';
  recoveryEmail = '';
}

export const MFA_SET_UP = sharedByPages(MfaSetUpService);

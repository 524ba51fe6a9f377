import { Injectable } from '@angular/core';
import { sharedByPages } from '@mobile/site/shared-by-pages';

/**
 * The data that the steps of the set-up share. It is never written to a URL, the history or storage, and is discarded
 * after the last step.
 */
@Injectable()
export class MfaSetUpService {
  authenticatorKey = '';
  recoveryEmail = '';
}

export const MFA_SET_UP = sharedByPages(MfaSetUpService);

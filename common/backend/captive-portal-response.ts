import { HttpErrorResponse } from '@angular/common/http';

import { HttpConstants } from './http-constants';

/** As without a connection, but it is certain that nothing has been done. */
export class RequestNotSentError extends HttpErrorResponse {
  constructor(url?: string) {
    super({ status: HttpConstants.HTTP_STATUS_NO_RESPONSE, url });
  }
}

/**
 * Whether somebody answers in the service's place, as the Wi-Fi of a hotel does until one has signed in there: with a page. The
 * service may refuse in a plain sentence, or without a word; only what has broken down shows pages.
 */
export function isCaptivePortalResponse(error: unknown): boolean {
  if (!(error instanceof HttpErrorResponse)) return false;
  const { status, error: body } = error;
  if (status === HttpConstants.HTTP_STATUS_NETWORK_AUTHENTICATION_REQUIRED) return true;
  if (status < HttpConstants.HTTP_STATUS_OK || status >= HttpConstants.HTTP_STATUS_INTERNAL_SERVER_ERROR) return false;
  // of a success it means that it couldn't be read
  return status < HttpConstants.HTTP_STATUS_BAD_REQUEST || (typeof body === 'string' && /^\s*</.test(body));
}

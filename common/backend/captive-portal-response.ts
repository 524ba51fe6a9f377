import { HttpErrorResponse } from '@angular/common/http';

import { HttpConstants } from './http-constants';

/**
 * The error of a request that the server certainly hasn't executed, for example because the login page of a Wi-Fi
 * network answered instead of the server.
 */
export class RequestNotSentError extends HttpErrorResponse {
  constructor(url?: string) {
    super({ status: HttpConstants.HTTP_STATUS_NO_RESPONSE, url });
  }
}

/**
 * Whether the response comes from a captive portal, such as the login page of a hotel's Wi-Fi. The service itself sends
 * HTML only with server errors (5xx).
 */
export function isCaptivePortalResponse(error: unknown): boolean {
  if (!(error instanceof HttpErrorResponse)) return false;
  const { status, error: body } = error;
  if (status === HttpConstants.HTTP_STATUS_NETWORK_AUTHENTICATION_REQUIRED) return true;
  if (status < HttpConstants.HTTP_STATUS_OK || status >= HttpConstants.HTTP_STATUS_INTERNAL_SERVER_ERROR) return false;
  // an error with a success status means that the body isn't valid JSON. The service always sends JSON, so another
  // server has responded.
  return status < HttpConstants.HTTP_STATUS_BAD_REQUEST || (typeof body === 'string' && /^\s*</.test(body));
}

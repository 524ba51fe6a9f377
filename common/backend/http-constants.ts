import { HttpContext, HttpContextToken } from '@angular/common/http';

export const HttpConstants = {
  REQUEST_TIMEOUT_MS: 20_000,
  REQUEST_SHORT_TIMEOUT_MS: 5_000,
  HTTP_STATUS_NO_RESPONSE: 0,
  HTTP_STATUS_OK: 200,
  HTTP_STATUS_CREATED: 201,
  HTTP_STATUS_BAD_REQUEST: 400,
  HTTP_STATUS_UNAUTHORIZED: 401,
  HTTP_STATUS_FORBIDDEN: 403,
  HTTP_STATUS_NOT_FOUND: 404,
  HTTP_STATUS_TIMEOUT: 408,
  HTTP_STATUS_CONFLICT: 409,
  HTTP_STATUS_TOO_MANY_REQUESTS: 429,
  HTTP_STATUS_INTERNAL_SERVER_ERROR: 500,
  HTTP_STATUS_SERVICE_UNAVAILABLE: 503,
  HTTP_STATUS_NETWORK_AUTHENTICATION_REQUIRED: 511,
  HTTP_STATUS_NETWORK_ERROR: 599,
} as const;

/** How often a request is sent again. 0 stands for the usual: once if the service can't be reached, never after a time-out. */
export const RETRY_COUNT = new HttpContextToken(() => 0);
export const RETRY_DELAY_MS = new HttpContextToken(() => 2_000);
export const REQUEST_TIMEOUT = new HttpContextToken<number>(() => HttpConstants.REQUEST_TIMEOUT_MS);
/** Fails at once and tells nobody: the health check, which the others' failures start. */
export const NO_RETRY = new HttpContextToken(() => false);
/** Fails at once, since a lost reply doesn't tell whether the work was done: sending it again could do it twice. */
export const NOT_IDEMPOTENT = new HttpContextToken(() => false);
export const notIdempotent = () => new HttpContext().set(NOT_IDEMPOTENT, true);
/** Set where the person's token was added: what is sent again takes the one that this person has by then. */
export const HAS_ACCESS_TOKEN = new HttpContextToken(() => false);
/** A refusal (403) ends the request without a value, and doesn't lead the user away from the page. */
export const IS_BACKGROUND = new HttpContextToken(() => false);
/** The name of what is read, where the reply can take megabytes. */
export const LARGE_RESOURCE = new HttpContextToken(() => '');

export enum ApiHeaderEnum {
  apiVersion = 'X-CVN-API-VERSION',
  clientPlatform = 'X-CVN-CLIENT-PLATFORM',
  clientType = 'X-CVN-CLIENT-TYPE',
}

export enum ApiPathEnum {
  API = '/api',
  API_NEXT = '/api/next',
  TECH_SUPPORT_API = '/techSupportApi',
  PUBLIC = '/public',
  YORB_API = '/yorbApi',
}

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
  HTTP_STATUS_GATEWAY_TIMEOUT: 504,
  HTTP_STATUS_NETWORK_AUTHENTICATION_REQUIRED: 511,
  HTTP_STATUS_NETWORK_ERROR: 599,
} as const;

/**
 * The number of retries if the server can't be reached or a time-out occurs. If not set (0), the request is retried
 * once, and only if the server can't be reached.
 */
export const RETRY_COUNT = new HttpContextToken(() => 0);
export const RETRY_DELAY_MS = new HttpContextToken(() => 2_000);
export const REQUEST_TIMEOUT = new HttpContextToken<number>(() => HttpConstants.REQUEST_TIMEOUT_MS);
/**
 * If true, the request isn't retried, and an unreachable server isn't reported. Only the health check sets this option,
 * because reporting an unreachable server starts a health check.
 */
export const NO_RETRY = new HttpContextToken(() => false);
/** If true, the request isn't retried: the server may have executed it although the response was lost. */
export const NOT_IDEMPOTENT = new HttpContextToken(() => false);
export const notIdempotent = () => new HttpContext().set(NOT_IDEMPOTENT, true);
/** Whether the user's access token was added. A retry then gets the current token. */
export const HAS_ACCESS_TOKEN = new HttpContextToken(() => false);
/** If true and access is denied (403), the request completes without a value and the user isn't redirected. */
export const IS_BACKGROUND = new HttpContextToken(() => false);
/**
 * The name of a resource whose response can take megabytes: `LargeReplyInterceptor` loads it in a worker. Otherwise
 * empty.
 */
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

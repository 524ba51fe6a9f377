/**
 * The user has no permission for the request, or has signed out. The user has already been notified and redirected, so
 * the caller must not navigate.
 */
export class RequestDeniedError extends Error {}

/**
 * Describes an error for the log: a failed request by its status, error code and path, any other error by its message
 * and stack.
 */
export function describeError(error: unknown): string {
  if (isHttpError(error)) {
    const code = errorCode(error.error);
    return [`HTTP ${error.status}`, code, pathOf(error.url)].filter(Boolean).join(' ');
  }
  if (error instanceof Error) {
    const { name, message, stack = '' } = error;
    const summary = `${name}: ${message}`;
    // add the message if the stack doesn't contain it, as in Safari and in errors of Capacitor plugins
    return stack.startsWith(summary) ? stack : `${summary}\n${stack}`.trimEnd();
  }
  return typeof error === 'string' ? error : 'unknown error';
}

interface HttpErrorLike {
  name: 'HttpErrorResponse';
  status: number;
  url?: string | null;
  error?: unknown;
}

function isHttpError(error: unknown): error is HttpErrorLike {
  return (error as HttpErrorLike | undefined)?.name === 'HttpErrorResponse';
}

function errorCode(body: unknown): string {
  const record = body as { errorCode?: unknown; error?: unknown; code?: unknown } | undefined;
  const code = record?.errorCode ?? record?.code ?? record?.error;
  return typeof code === 'string' || typeof code === 'number' ? String(code) : '';
}

function pathOf(url?: string | null): string {
  return url ? url.replace(/^[a-z]+:\/\/[^/]*/i, '').replace(/[?#].*$/, '') : '';
}

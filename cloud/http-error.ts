/** An error response. Throw it anywhere in a handler to send its status and body. */
export class HttpError extends Error {
  constructor(
    readonly status: number,
    reason: string,
    readonly body: object = { message: reason },
  ) {
    super(reason);
  }
}

export const badRequest = (reason: string, body?: object) => new HttpError(400, reason, body);
export const unauthorized = (reason: string) => new HttpError(401, reason);
export const forbidden = (reason: string) => new HttpError(403, reason);
export const notFound = (what: string) => new HttpError(404, `${what} not found`);
export const conflict = (reason: string, body?: object) => new HttpError(409, reason, body);

/** Throws a conflict if another entity of the same kind has this name. */
export function requireUniqueName(name: string | null | undefined, names: (string | null | undefined)[]): void {
  if (name && names.includes(name)) throw conflict(`The name "${name}" is already in use`);
}

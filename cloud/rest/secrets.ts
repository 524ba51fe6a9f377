import { SECRETS } from '@common/wire/secrets';
import { badRequest } from '../http-error';

type JsonRecord = Record<string, unknown>;
const isRecord = (value: unknown): value is JsonRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export function withoutSecrets<T extends object>(record: T): T {
  const visible = Object.entries(record).filter(([key, value]) => !SECRETS.includes(key) || !value);
  return Object.fromEntries(visible.map(([key, value]) => [key, isRecord(value) ? withoutSecrets(value) : value])) as T;
}

/** Returns the body to be stored. Secrets that were not sent keep their stored values. */
export function withStoredSecrets<T>(body: T, stored: unknown): T {
  if (!isRecord(body)) return body;
  const previous = isRecord(stored) ? stored : {};
  const complete: JsonRecord = Object.fromEntries(
    Object.entries(body).map(([key, value]) => [key, withStoredSecrets(value, previous[key])]),
  );
  for (const secret of SECRETS) if (previous[secret]) complete[secret] ??= previous[secret];
  if ('serverHost' in complete && 'retryCount' in complete && !complete['sharedSecret'])
    throw badRequest('The RADIUS server needs a shared secret');
  return complete as T;
}

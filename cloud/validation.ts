import Type, { type Static, type TSchema } from 'typebox';
import { Compile } from 'typebox/compile';
import { Clean } from 'typebox/value';
import { HttpError } from './http-error';

/**
 * A request whose body or query is invalid. This is a bug of the application: it is logged, and the end-to-end test
 * fails.
 */
export class InvalidRequest extends HttpError {}

const validators = new WeakMap<
  TSchema,
  { Check(value: unknown): boolean; Errors(value: unknown): { instancePath: string; message: string }[] }
>();

/** Validates a value and returns it without unknown properties. Throws `InvalidRequest` if it is invalid. */
export function validate<S extends TSchema>(schema: S, value: unknown): Static<S> {
  let validator = validators.get(schema);
  if (!validator) validators.set(schema, (validator = Compile(schema)));
  if (validator.Check(value)) return Clean(schema, value) as Static<S>;
  const [first] = validator.Errors(value);
  // the message leaves out the value, which may be a password
  throw new InvalidRequest(
    400,
    `Invalid request: ${first?.instancePath || 'the value'} ${first?.message ?? 'is invalid'}`,
  );
}

/**
 * Returns a schema for the members of an enum or list. Replaces the type of `Type.Enum`, which TypeScript checks very
 * slowly for long enums.
 */
export function oneOf<const W extends string | number>(members: Record<string, W> | readonly W[]) {
  return Type.Unsafe<W>(Type.Enum(Object.values(members) as string[]));
}

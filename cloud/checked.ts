import Type, { type Static, type TSchema } from 'typebox';
import { Compile } from 'typebox/compile';
import { Clean } from 'typebox/value';
import { Refusal } from './refusal';

/** A body or query that breaks the contract: the application's mistake, so the cloud's log and the journeys hear of it. */
export class BrokenRequest extends Refusal {}

const validators = new WeakMap<
  TSchema,
  { Check(value: unknown): boolean; Errors(value: unknown): { instancePath: string; message: string }[] }
>();

/** The value, if it has the schema's form and without what the schema does not name; its type follows from the schema. */
export function checked<S extends TSchema>(schema: S, value: unknown): Static<S> {
  let validator = validators.get(schema);
  if (!validator) validators.set(schema, (validator = Compile(schema)));
  if (validator.Check(value)) return Clean(schema, value) as Static<S>;
  const [first] = validator.Errors(value);
  // The value itself stays out of it: it may be a password.
  throw new BrokenRequest(
    400,
    `Broken request: ${first?.instancePath || 'it'} ${first?.message ?? 'has another form'}`,
  );
}

/** One of the words of the wire, or of a list. (`Type.Enum` of a long enumeration alone costs the compiler half a minute.) */
export function wordOf<const W extends string | number>(words: Record<string, W> | readonly W[]) {
  return Type.Unsafe<W>(Type.Enum(Object.values(words) as string[]));
}

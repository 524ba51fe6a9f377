type ReplyClass<Body extends unknown[], Members> = new (...body: Body) => Members;

/**
 * Base class of a response that consists of one record. `name` is the name of the property that contains the model of
 * the record, here `dnsServer`:
 *
 *     export class DnsServerRecord extends replyOf(
 *       'dnsServer',
 *       (body?: DnsSettingsReply | null) => new DnsSettings(body),
 *     ) {}
 */
export function replyOf<Name extends string, Body extends unknown[], Model>(
  name: Name,
  read: (...body: Body) => Model,
) {
  return class {
    constructor(...body: Body) {
      Object.assign(this, { [name]: read(...body) });
    }
  } as ReplyClass<Body, Readonly<Record<Name, Model>>>;
}

/**
 * Creates the base class of a response that is a list. `read` creates the entities from the response body, and `name` is
 * the property that contains them. `getEntity` finds an entity by its ID.
 */
export function listOf<Name extends string, Body extends unknown[], Entity extends { readonly id?: string }>(
  name: Name,
  read: (...body: Body) => Entity[],
) {
  class List extends (replyOf(name, read) as ReplyClass<Body, object>) {
    getSortedEntities() {
      return (this as unknown as Record<Name, Entity[]>)[name];
    }

    getEntity(id: string) {
      return this.getSortedEntities().find(entity => entity.id === id);
    }
  }
  return List as ReplyClass<Body, List & Readonly<Record<Name, Entity[]>>>;
}

/** Base class of a response with simple values. Missing values get their default. */
export function withDefaults<Values extends object>(fallback: Values) {
  return class {
    constructor(reply?: Partial<Values>) {
      Object.assign(
        this,
        Object.fromEntries(
          Object.entries(fallback).map(([name, value]) => [name, reply?.[name as keyof Values] ?? value]),
        ),
      );
    }
  } as ReplyClass<[reply?: Partial<Values>], Readonly<Values>>;
}

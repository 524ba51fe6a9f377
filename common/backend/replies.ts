type ReplyClass<Body extends unknown[], Members> = new (...body: Body) => Members;

/**
 * Base of a reply that is one record, which the class holds under its name:
 *
 *     export class DnsServerRecord extends replyOf('dnsServer', (body?: DnsSettingsReply | null) => new DnsSettings(body)) {}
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

/** Base of a reply that is a list, whose entities are found by their id. */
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

/** Base of a reply whose values each have a usual one, which holds where the service says nothing. */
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

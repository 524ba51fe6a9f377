import {
  catchError,
  defer,
  EMPTY,
  endWith,
  filter,
  finalize,
  map,
  MonoTypeOperatorFunction,
  Observable,
  of,
  ReplaySubject,
  switchMap,
  tap,
  throwError,
} from 'rxjs';

import { RequestNotSentError } from './captive-portal-response';
import { bodyOf, markAsSaved, Sendable, originalBodyOf } from './copy-to-edit';
import { hasNoResponse, recoverLostResponse } from './lost-response';

export type StoredRecord = Record<string, unknown>;

interface StoredReply {
  /** As it came. */
  readonly body: unknown;
  /** How much had been written when it was asked for. */
  readonly writes: number;
}

interface SavedResource {
  /** Reads it anew, once. */
  read: (address: string) => Observable<unknown>;
  /** The same, as soon as there is a connection again. */
  look: (address: string) => Observable<unknown>;
  /** The body of a write: what was changed from `before` to `after`, on the record as the service holds it. */
  mergeChanges(stored: StoredRecord | undefined, before: unknown, after: unknown): unknown;
  /** Whether that change stands in the record as the service holds it. */
  includesChanges(stored: StoredRecord, before: unknown, after: unknown): boolean;
  /** Keeps work to whoever is signed in now. */
  bind(): <T>(work: Observable<T>) => Observable<T>;
  /** Fails when the connection is lost: nothing has been sent yet. */
  whileConnected<T>(): MonoTypeOperatorFunction<T>;
}

/**
 * Saves what a person has changed on a copy of a record, and nothing else: the changes are laid on the record as the service
 * holds it by then. For that it keeps the last replies of the resource as they came, by the address at which they were read.
 */
export class RecordSaver {
  private readonly replies = new Map<string, StoredReply>();
  /** The last save of each record. */
  private readonly saves = new Map<string, Observable<never>>();
  private writes = 0;

  constructor(private readonly resource: SavedResource) {}

  /** To be called before a reading that `keep` takes. */
  ask() {
    return this.writes;
  }

  /** One that was asked for before a write may lack it. */
  keep(address: string, body: unknown, writes: number) {
    if (writes === this.writes || !this.replies.has(address)) this.replies.set(address, { writes, body });
  }

  /** Something else was written, of which the replies don't tell. */
  outdate() {
    this.writes++;
  }

  clear() {
    this.replies.clear();
  }

  /**
   * `send` puts the record in its place; it may be sent once only where the service has been silent just before. Yields its
   * answer, and the reply of the resource as it reads now, if it has been read.
   */
  save<R>(
    copy: Sendable,
    address: string,
    id: string | undefined,
    send: (address: string, body: unknown, isOnce: boolean) => Observable<R>,
  ): Observable<{ answer: R; reply?: unknown }> {
    return defer(() => {
      // a person may go on with the copy
      const changed = bodyOf(copy);
      const known = this.replies.get(address);
      return this.inTurn(address, id, () =>
        this.readStored(address, known).pipe(
          this.resource.whileConnected(),
          switchMap(({ reply, isOld }) => {
            const before = originalBodyOf(copy);
            const body = this.resource.mergeChanges(findRecord(reply, id), before, changed);
            return send(address, body, isOld).pipe(
              this.unlessSaved(address, id, before, changed),
              map(answer => {
                markAsSaved(copy, changed);
                return { answer, reply: this.takeIn(address, id, Object.assign({}, body, answer)) };
              }),
            );
          }),
        ),
      );
    });
  }

  /** Replaces a lost response by the stored record if that contains the changes. Other users may have changed the rest. */
  unlessSaved<R>(address: string, id: string | undefined, before: unknown, after: unknown) {
    const bound = this.resource.bind();
    return recoverLostResponse<R>(() =>
      bound(
        this.read(address, this.resource.look).pipe(
          map(reply => findRecord(reply, id)),
          filter(record => !!record && this.resource.includesChanges(record, before, after)),
          map(record => record as R),
        ),
      ),
    );
  }

  /** Returns a check whether a later reply contains the new record: one with its name that wasn't there before. Undefined without a name. */
  findsNew(address: string, body: unknown, nameKey: string): ((reply: unknown) => boolean) | undefined {
    const name = (body as StoredRecord)[nameKey];
    if (!name) return undefined;
    const known = new Set(elementsOf(this.replies.get(address)?.body)?.map(({ id }) => id));
    return reply => !!elementsOf(reply)?.some(record => record?.[nameKey] === name && !known.has(record['id']));
  }

  /** What is changed next is laid on what has been saved before. */
  inTurn<R>(address: string, id: string | undefined, save: () => Observable<R>): Observable<R> {
    const record = `${address} ${id}`;
    const former = this.saves.get(record) ?? EMPTY;
    const end = new ReplaySubject<never>();
    const bound = this.resource.bind();
    this.saves.set(record, end);
    // one that is given up while it waits doesn't let the next one pass the former
    return former.pipe(
      endWith(undefined),
      this.resource.whileConnected(),
      switchMap(() => bound(defer(save))),
      finalize(() => former.subscribe({ complete: () => end.complete() })),
    );
  }

  /** Where the service is silent, what is known has to do. Without that nobody knows what a save would take back. */
  private readStored(address: string, known?: StoredReply): Observable<{ reply: unknown; isOld: boolean }> {
    return this.read(address).pipe(
      map(reply => ({ reply, isOld: false })),
      catchError((error: unknown) => {
        const last = this.replies.get(address) ?? known;
        if (last) return of({ reply: last.body, isOld: true });
        // nothing was sent, so there is no result to check
        return throwError(() => (hasNoResponse(error) ? new RequestNotSentError() : error));
      }),
    );
  }

  private read(address: string, read = this.resource.read) {
    const writes = this.ask();
    return read(address).pipe(tap(body => this.keep(address, body, writes)));
  }

  private takeIn(address: string, id: string | undefined, saved: StoredRecord) {
    const last = this.replies.get(address);
    const former = findRecord(last?.body, id);
    const isRecent = last?.writes === this.writes;
    this.writes++;
    if (!last || !former) return undefined;
    const record = { ...former, ...saved };
    const body =
      former === last.body
        ? record
        : {
            ...(last.body as StoredRecord),
            elements: elementsOf(last.body)!.map(one => (one === former ? record : one)),
          };
    this.replies.set(address, { ...last, body, writes: isRecent ? this.writes : last.writes });
    return body;
  }
}

/** In a list, or the reply itself. */
function findRecord(reply: unknown, id?: string): StoredRecord | undefined {
  const elements = id ? elementsOf(reply) : undefined;
  return elements ? elements.find(record => record?.['id'] === id) : ((reply as StoredRecord | null) ?? undefined);
}

export function elementsOf(reply: unknown) {
  const { elements } = (reply ?? {}) as { elements?: StoredRecord[] };
  return Array.isArray(elements) ? elements : undefined;
}

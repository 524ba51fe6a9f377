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
  /** The response body, not yet wrapped in a model. */
  readonly body: unknown;
  /** The number of writes when the request was sent. If more writes have followed, the response may be stale. */
  readonly writes: number;
}

interface SavedResource {
  read: (url: string) => Observable<unknown>;
  /** Reads the resource after a lost response. Retries several times, because the connection may still be lost. */
  readWhenOnline: (url: string) => Observable<unknown>;
  /** Returns the request body: the server record with the changes from `before` to `after`. */
  mergeChanges(stored: StoredRecord | undefined, before: unknown, after: unknown): unknown;
  /** Whether the server record contains the changes from `before` to `after`. */
  includesChanges(stored: StoredRecord, before: unknown, after: unknown): boolean;
  /** Returns an operator that drops the result of a request if another user has signed in meanwhile. */
  bindToSession(): <T>(work: Observable<T>) => Observable<T>;
  /** Returns an operator that fails if the connection is lost before the record is sent. */
  whileConnected<T>(): MonoTypeOperatorFunction<T>;
}

/**
 * Saves the user's changes to a copy of a record. Merges them into the current server record, so that the changes of
 * other users are kept. To do so, it caches the latest response of each URL.
 */
export class RecordSaver {
  private readonly replies = new Map<string, StoredReply>();
  /** For each record, an observable that completes when its last save has ended. */
  private readonly saves = new Map<string, Observable<never>>();
  private writes = 0;

  constructor(private readonly resource: SavedResource) {}

  /** Returns the number of writes so far. Call it before a read, and pass the result to `cacheReply`. */
  countWrites() {
    return this.writes;
  }

  /**
   * Caches a response. If a write has followed since the response was requested, the response may be stale. It is then
   * cached only if no other response is cached for the URL.
   */
  cacheReply(url: string, body: unknown, writes: number) {
    if (writes === this.writes || !this.replies.has(url)) this.replies.set(url, { writes, body });
  }

  /** Marks the cached responses as stale after a write that didn't update them. */
  invalidateReplies() {
    this.writes++;
  }

  clear() {
    this.replies.clear();
  }

  /**
   * Reads the server record, merges the user's changes into it and passes the result to `send`. `isSingleAttempt` is
   * true if the read has failed: the connection is probably lost, so `send` should make only one short attempt.
   *
   * Emits the result of `send` as `answer`. `reply` is the updated cache entry of the URL, which now contains the saved
   * record. It is undefined if nothing was cached for the URL.
   */
  save<R>(
    copy: Sendable,
    url: string,
    id: string | undefined,
    send: (url: string, body: unknown, isSingleAttempt: boolean) => Observable<R>,
  ): Observable<{ answer: R; reply?: unknown }> {
    return defer(() => {
      // take the changes now, because the user may continue to edit the copy
      const changed = bodyOf(copy);
      const cached = this.replies.get(url);
      return this.enqueueSave(url, id, () =>
        this.readStored(url, cached).pipe(
          this.resource.whileConnected(),
          switchMap(({ reply, isFromCache }) => {
            const before = originalBodyOf(copy);
            const body = this.resource.mergeChanges(findRecord(reply, id), before, changed);
            return send(url, body, isFromCache).pipe(
              this.recoverLostSave(url, id, before, changed),
              map(answer => {
                markAsSaved(copy, changed);
                return { answer, reply: this.updateCachedReply(url, id, Object.assign({}, body, answer)) };
              }),
            );
          }),
        ),
      );
    });
  }

  /**
   * After a lost response, reads the record. If it contains the user's changes, the save succeeded, and the record is
   * emitted as the response.
   */
  recoverLostSave<R>(url: string, id: string | undefined, before: unknown, after: unknown) {
    const bound = this.resource.bindToSession();
    return recoverLostResponse<R>(() =>
      bound(
        this.read(url, this.resource.readWhenOnline).pipe(
          map(reply => findRecord(reply, id)),
          filter(record => !!record && this.resource.includesChanges(record, before, after)),
          map(record => record as R),
        ),
      ),
    );
  }

  /**
   * Call this before sending a new record. If the response is lost, the returned function checks whether the record was
   * created: it looks for a record with the same name and an ID that isn't in the cached response. Returns undefined if
   * the new record has no name.
   */
  createNewRecordCheck(url: string, body: unknown, nameKey: string): ((reply: unknown) => boolean) | undefined {
    const name = (body as StoredRecord)[nameKey];
    if (!name) return undefined;
    const knownIds = new Set(elementsOf(this.replies.get(url)?.body)?.map(({ id }) => id));
    return reply => !!elementsOf(reply)?.some(record => record?.[nameKey] === name && !knownIds.has(record['id']));
  }

  /** Saves after the previous save of the same record has ended, so that the merge includes its result. */
  enqueueSave<R>(url: string, id: string | undefined, save: () => Observable<R>): Observable<R> {
    const record = `${url} ${id}`;
    const former = this.saves.get(record) ?? EMPTY;
    const end = new ReplaySubject<never>();
    const bound = this.resource.bindToSession();
    this.saves.set(record, end);
    return former.pipe(
      endWith(undefined),
      this.resource.whileConnected(),
      switchMap(() => bound(defer(save))),
      // the next save starts when `end` completes. If this save is cancelled while it waits for the former save, the
      // next save must wait for the former save, too.
      finalize(() => former.subscribe({ complete: () => end.complete() })),
    );
  }

  /**
   * Reads the resource. If that fails, uses the cached response. If none is cached, the save fails, because it could
   * overwrite the changes of other users.
   */
  private readStored(url: string, cached?: StoredReply): Observable<{ reply: unknown; isFromCache: boolean }> {
    return this.read(url).pipe(
      map(reply => ({ reply, isFromCache: false })),
      catchError((error: unknown) => {
        const last = this.replies.get(url) ?? cached;
        if (last) return of({ reply: last.body, isFromCache: true });
        // the record hasn't been sent yet, so there is no result to check
        return throwError(() => (hasNoResponse(error) ? new RequestNotSentError() : error));
      }),
    );
  }

  private read(url: string, read = this.resource.read) {
    const writes = this.countWrites();
    return read(url).pipe(tap(body => this.cacheReply(url, body, writes)));
  }

  private updateCachedReply(url: string, id: string | undefined, saved: StoredRecord) {
    const last = this.replies.get(url);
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
    this.replies.set(url, { ...last, body, writes: isRecent ? this.writes : last.writes });
    return body;
  }
}

/** Finds the record in a list by its ID. If the response isn't a list, it is the record itself. */
function findRecord(reply: unknown, id?: string): StoredRecord | undefined {
  const elements = id ? elementsOf(reply) : undefined;
  return elements ? elements.find(record => record?.['id'] === id) : ((reply as StoredRecord | null) ?? undefined);
}

export function elementsOf(reply: unknown) {
  const { elements } = (reply ?? {}) as { elements?: StoredRecord[] };
  return Array.isArray(elements) ? elements : undefined;
}

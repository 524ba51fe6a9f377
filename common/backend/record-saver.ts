import { catchError, concat, defer, EMPTY, finalize, map, Observable, of, ReplaySubject, switchMap, tap, timeout } from 'rxjs';

import { bodyOf, rememberAsSaved, Sendable, unchangedBodyOf } from './copy-to-edit';

/** How long a save waits to hear what others have changed; less where the last reply is recent. */
const READING_LIMIT_MS = 3_000;
const RECENT_READING_LIMIT_MS = 1_000;

export type StoredRecord = Record<string, unknown>;

/** When a reply was asked for. */
interface Asking {
  readonly time: number;
  readonly writes: number;
}

interface StoredReply extends Asking {
  /** As it came. */
  readonly body: unknown;
}

interface SavedResource {
  /** Reads it anew, once. */
  read(address: string): Observable<unknown>;
  /** For so long a reply is recent. */
  periodMs(): number;
  /** The body of a write: what was changed from `before` to `after`, on the record as the service holds it. */
  layOn(stored: StoredRecord | undefined, before: unknown, after: unknown): unknown;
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
  ask(): Asking {
    return { time: Date.now(), writes: this.writes };
  }

  /** One that was asked for before a write may lack it. */
  keep(address: string, body: unknown, asking: Asking) {
    if (asking.writes === this.writes || !this.replies.has(address)) this.replies.set(address, { ...asking, body });
  }

  /** Something else was written, of which the replies don't tell. */
  outdate() {
    this.writes++;
  }

  clear() {
    this.replies.clear();
  }

  /** `send` puts the record in its place. Yields its answer, and the reply of the resource as it reads now, if it has been read. */
  save<R>(copy: Sendable, address: string, id: string | undefined, send: (body: unknown) => Observable<R>): Observable<{ answer: R; reply?: unknown }> {
    return defer(() => {
      // a person may go on with the copy
      const changed = bodyOf(copy);
      const known = this.replies.get(address);
      return this.inTurn(`${address} ${id}`, () =>
        this.readStored(address, known).pipe(
          map(reply => this.resource.layOn(findRecord(reply, id), unchangedBodyOf(copy), changed)),
          switchMap(body =>
            send(body).pipe(
              map(answer => {
                rememberAsSaved(copy, changed);
                return { answer, reply: this.takeIn(address, id, Object.assign({}, body, answer)) };
              }),
            ),
          ),
        ),
      );
    });
  }

  /** What is changed next is laid on what has been saved before. */
  private inTurn<R>(record: string, save: () => Observable<R>): Observable<R> {
    const former = this.saves.get(record) ?? EMPTY;
    const end = new ReplaySubject<never>();
    this.saves.set(record, end);
    // one that is given up while it waits doesn't let the next one pass the former
    return concat(former, defer(save)).pipe(finalize(() => former.subscribe({ complete: () => end.complete() })));
  }

  private readStored(address: string, known?: StoredReply): Observable<unknown> {
    const last = this.replies.get(address) ?? known;
    const isRecent = last?.writes === this.writes && Date.now() - last.time < this.resource.periodMs();
    const asking = this.ask();
    return this.resource.read(address).pipe(
      tap(body => this.keep(address, body, asking)),
      timeout(isRecent ? RECENT_READING_LIMIT_MS : READING_LIMIT_MS),
      catchError(() => of(last?.body)),
    );
  }

  private takeIn(address: string, id: string | undefined, saved: StoredRecord) {
    const last = this.replies.get(address);
    const former = findRecord(last?.body, id);
    const isRecent = last?.writes === this.writes;
    this.writes++;
    if (!last || !former) return undefined;
    const record = { ...former, ...saved };
    const body = former === last.body ? record : { ...(last.body as StoredRecord), elements: elementsOf(last.body)!.map(one => (one === former ? record : one)) };
    this.replies.set(address, { ...last, body, writes: isRecent ? this.writes : last.writes });
    return body;
  }
}

/** In a list, or the reply itself. */
function findRecord(reply: unknown, id?: string): StoredRecord | undefined {
  const elements = id ? elementsOf(reply) : undefined;
  return elements ? elements.find(record => record?.['id'] === id) : ((reply as StoredRecord | null) ?? undefined);
}

function elementsOf(reply: unknown) {
  const { elements } = (reply ?? {}) as { elements?: StoredRecord[] };
  return Array.isArray(elements) ? elements : undefined;
}

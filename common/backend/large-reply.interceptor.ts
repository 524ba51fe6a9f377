import {
  HttpErrorResponse,
  HttpEvent,
  HttpHandler,
  HttpInterceptor,
  HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { dropNullEntries } from '@common/core/null-entries';
import { defer, finalize, from, Observable, of, switchMap, tap } from 'rxjs';

import { applyChange } from './changes';
import { LARGE_RESOURCE } from './http-constants';
import type { LargeReply, LargeRequest } from './large-reply.worker';

const STOP_WORKER_AFTER_MS = 60_000;

interface Reading extends Pick<LargeReply, 'status' | 'isRead' | 'error'> {
  body: unknown;
}

/**
 * Loads large responses in a worker, so that scrolling stays smooth: polling a large site transfers megabytes every few
 * seconds, most of them unchanged. The worker parses the responses and passes only the changes to the page.
 */
@Injectable()
export class LargeReplyInterceptor implements HttpInterceptor {
  private readonly logger = inject(Logger);
  private worker?: Worker;
  private hasWorkerFailed = false;
  private lastId = 0;
  private stopTimer?: ReturnType<typeof setTimeout>;
  /** The latest content of each resource. The worker has the same data, so that it can send only the changes. */
  private readonly contents = new Map<string, unknown>();
  /**
   * The `resolve` functions of the pending requests, by ID. The messages of the worker arrive outside Angular's zone,
   * where they don't trigger change detection. Promises solve this: code that waits for a promise continues in the zone
   * in which it started.
   */
  private readonly pendingRequests = new Map<number, (reading?: Reading) => void>();
  /** Responses that have arrived, but haven't been passed on yet. */
  private arrivedResponses: [id: number, reading: Reading][] = [];

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const resource = request.context.get(LARGE_RESOURCE);
    if (!resource) return next.handle(request);
    return defer(() => (this.hasWorkerFailed ? of(undefined) : this.readInWorker(resource, request))).pipe(
      switchMap(reading => (reading ? of(toResponse(reading, request.urlWithParams)) : this.readInPage(request, next))),
    );
  }

  private readInPage(request: HttpRequest<unknown>, next: HttpHandler) {
    return next.handle(request).pipe(tap(event => event instanceof HttpResponse && dropNullEntries(event.body)));
  }

  /** Lets the worker send the request. Emits `undefined` if the worker fails. */
  private readInWorker(
    resource: string,
    { urlWithParams, headers }: HttpRequest<unknown>,
  ): Observable<Reading | undefined> {
    clearTimeout(this.stopTimer);
    this.stopTimer = setTimeout(() => this.stopWorker(), STOP_WORKER_AFTER_MS);
    try {
      this.worker ??= this.startWorker();
    } catch (error) {
      this.disableWorker(describeError(error));
      return of(undefined);
    }
    const id = ++this.lastId;
    const { href: url } = new URL(urlWithParams, document.baseURI);
    this.worker.postMessage({
      id,
      resource,
      url,
      headers: headers.keys().map(name => [name, headers.get(name)!]),
    } satisfies LargeRequest);
    return from(new Promise<Reading | undefined>(resolve => this.pendingRequests.set(id, resolve))).pipe(
      finalize(
        () => this.pendingRequests.delete(id) && this.worker?.postMessage({ id, resource } satisfies LargeRequest),
      ),
    );
  }

  private startWorker() {
    const worker = new Worker(new URL('./large-reply.worker', import.meta.url), { type: 'module' });
    worker.onmessage = ({ data: { id, resource, change, ...reply } }: MessageEvent<LargeReply>) => {
      const body = applyChange(this.contents.get(resource), change);
      this.contents.set(resource, body);
      this.arrivedResponses.push([id, { ...reply, body }]);
      // pass on simultaneous responses together, so that the page renders only once
      if (this.arrivedResponses.length < this.pendingRequests.size) setTimeout(() => this.emitResponses());
      else this.emitResponses();
    };
    worker.onerror = ({ message }) => this.disableWorker(message);
    return worker;
  }

  private disableWorker(reason: string) {
    this.logger.warning(`Large responses are now loaded without a worker: ${reason}`);
    this.hasWorkerFailed = true;
    this.stopWorker();
  }

  private emitResponses() {
    for (const [id, reading] of this.arrivedResponses.splice(0)) this.resolveRequest(id, reading);
  }

  private resolveRequest(id: number, reading?: Reading) {
    const resolve = this.pendingRequests.get(id);
    this.pendingRequests.delete(id);
    resolve?.(reading);
  }

  /** Stops the worker. Pending requests are sent again, without a worker. */
  private stopWorker() {
    this.worker?.terminate();
    this.worker = undefined;
    this.contents.clear();
    for (const id of this.pendingRequests.keys()) this.resolveRequest(id);
  }
}

function toResponse({ status, isRead, error, body }: Reading, url: string) {
  if (!isRead) throw new HttpErrorResponse({ status, error, url });
  return new HttpResponse({ status, url, body });
}

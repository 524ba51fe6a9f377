import { HttpErrorResponse, HttpEvent, HttpHandler, HttpInterceptor, HttpRequest, HttpResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { concatMap, first, map, Observable, of, Subject } from 'rxjs';

import { applyChange } from './changes';
import { LARGE_RESOURCE } from './http-constants';
import type { LargeReply, ReadReply } from './large-reply.worker';

const FORGET_AFTER_MS = 60_000;

/**
 * What is read about a large site takes megabytes every few seconds, and little of it is new. The browser keeps such a reply
 * out of the page until a worker has read it, and the page takes over what has changed: no scrolling waits for a poll.
 */
@Injectable()
export class LargeReplyInterceptor implements HttpInterceptor {
  private worker?: Worker;
  private lastId = 0;
  private forgetting?: ReturnType<typeof setTimeout>;
  /** The last content of each resource. The worker has the same. */
  private readonly contents = new Map<string, unknown>();
  private readonly answers = new Subject<ReadReply>();

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const resource = request.context.get(LARGE_RESOURCE);
    if (!resource) return next.handle(request);
    return next
      .handle(request.clone({ responseType: 'blob' }))
      .pipe(concatMap(event => (event instanceof HttpResponse && event.body instanceof Blob ? this.read(resource, event) : of(event))));
  }

  private read(resource: string, response: HttpResponse<Blob>) {
    const id = ++this.lastId;
    this.worker ??= this.startWorker();
    this.worker.postMessage({ id, resource, reply: response.body! } satisfies LargeReply);
    clearTimeout(this.forgetting);
    this.forgetting = setTimeout(() => this.stopWorker(), FORGET_AFTER_MS);
    return this.answers.pipe(
      first(answer => answer.id === id),
      map(({ isBroken }) => {
        if (isBroken) throw new HttpErrorResponse({ status: response.status, statusText: 'Unreadable reply', url: response.url ?? undefined });
        return response.clone({ body: this.contents.get(resource) });
      }),
    );
  }

  private startWorker() {
    const worker = new Worker(new URL('./large-reply.worker', import.meta.url), { type: 'module' });
    worker.onmessage = ({ data }: MessageEvent<ReadReply>) => {
      this.contents.set(data.resource, applyChange(this.contents.get(data.resource), data.change));
      this.answers.next(data);
    };
    // the next reading tries again
    worker.onerror = () => this.stopWorker();
    return worker;
  }

  private stopWorker() {
    this.worker?.terminate();
    this.worker = undefined;
    this.contents.clear();
  }
}

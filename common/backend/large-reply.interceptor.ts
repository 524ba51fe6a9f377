import { HttpErrorResponse, HttpEvent, HttpHandler, HttpInterceptor, HttpRequest, HttpResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Logger } from '@common/core/logger';
import { catchError, concatMap, Observable } from 'rxjs';

import { applyChange } from './changes';
import { LARGE_RESOURCE } from './http-constants';
import type { LargeReply, ReadReply } from './large-reply.worker';
import { readJson } from './read-json';

const FORGET_AFTER_MS = 60_000;

interface Reading {
  resource: string;
  resolve(content: unknown): void;
  reject(): void;
}

/**
 * What is read about a large site takes megabytes every few seconds, and little of it is new. The browser keeps such a reply
 * out of the page until a worker has read it, and the page takes over what has changed: no scrolling waits for a poll.
 */
@Injectable()
export class LargeReplyInterceptor implements HttpInterceptor {
  private readonly logger = inject(Logger);
  private worker?: Worker;
  private hasWorkerFailed = false;
  private lastId = 0;
  private forgetting?: ReturnType<typeof setTimeout>;
  /** The last content of each resource. The worker has the same. */
  private readonly contents = new Map<string, unknown>();
  /** Each goes on by its promise, and so in the zone that it began in: the worker answers outside of them all. */
  private readonly readings = new Map<number, Reading>();

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const resource = request.context.get(LARGE_RESOURCE);
    if (!resource) return next.handle(request);
    return next.handle(request.clone({ responseType: 'blob' })).pipe(
      concatMap(async event => (event instanceof HttpResponse && event.body instanceof Blob ? this.read(resource, event, event.body) : event)),
      catchError(async (error: unknown) => {
        throw error instanceof HttpErrorResponse && error.error instanceof Blob ? await withReason(error, error.error) : error;
      }),
    );
  }

  private async read(resource: string, response: HttpResponse<unknown>, body: Blob) {
    try {
      const content = this.hasWorkerFailed ? readJson(body) : this.readInWorker(resource, body).catch(() => readJson(body));
      return response.clone({ body: await content });
    } catch {
      throw new HttpErrorResponse({ status: response.status, statusText: 'Unreadable reply', url: response.url ?? undefined });
    }
  }

  private async readInWorker(resource: string, reply: Blob): Promise<unknown> {
    clearTimeout(this.forgetting);
    this.forgetting = setTimeout(() => this.stopWorker(), FORGET_AFTER_MS);
    this.worker ??= this.startWorker();
    const id = ++this.lastId;
    this.worker.postMessage({ id, resource, reply } satisfies LargeReply);
    return new Promise((resolve, reject) => this.readings.set(id, { resource, resolve, reject }));
  }

  private startWorker() {
    const worker = new Worker(new URL('./large-reply.worker', import.meta.url), { type: 'module' });
    worker.onmessage = ({ data: { id, change, isBroken } }: MessageEvent<ReadReply>) => {
      const reading = this.readings.get(id);
      this.readings.delete(id);
      if (!reading || isBroken) return reading?.reject();
      const content = applyChange(this.contents.get(reading.resource), change);
      this.contents.set(reading.resource, content);
      reading.resolve(content);
    };
    worker.onerror = ({ message }) => {
      this.logger.warning(`Large replies are read in the page from now on: ${message}`);
      this.hasWorkerFailed = true;
      this.stopWorker();
    };
    return worker;
  }

  /** What it hasn't answered yet the page reads itself. */
  private stopWorker() {
    this.worker?.terminate();
    this.worker = undefined;
    this.contents.clear();
    for (const { reject } of this.readings.values()) reject();
    this.readings.clear();
  }
}

/** The service says in JSON why it refuses. */
async function withReason(error: HttpErrorResponse, body: Blob) {
  const reason = await readJson(body).catch(() => null);
  return new HttpErrorResponse({ ...error, url: error.url ?? undefined, error: reason });
}

import { HTTP_INTERCEPTORS, HttpClient, HttpContext, HttpErrorResponse, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { NgZone, provideZoneChangeDetection } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Logger } from '@common/core/logger';
import { Blob } from 'node:buffer';
import { firstValueFrom, map } from 'rxjs';

import { LARGE_RESOURCE } from './http-constants';
import { LargeReplyInterceptor } from './large-reply.interceptor';

/** Runs what the worker runs, in the test's own thread, and answers outside the framework's zone, as the browser does. */
class NearWorker {
  onmessage?: (event: { data: unknown }) => void;
  private readonly started: Promise<(event: { data: unknown }) => void>;

  constructor() {
    this.started = new Promise(resolve => {
      vi.stubGlobal('addEventListener', (_: string, listener: (event: { data: unknown }) => void) => resolve(listener));
      vi.stubGlobal('postMessage', (data: unknown) => TestBed.inject(NgZone).runOutsideAngular(() => this.onmessage?.({ data: structuredClone(data) })));
      vi.resetModules();
      void import('./large-reply.worker');
    });
  }

  async postMessage(data: unknown) {
    (await this.started)({ data });
  }

  terminate() {}
}

class FailingWorker {
  onerror?: (event: { message: string }) => void;

  postMessage() {
    setTimeout(() => this.onerror?.({ message: 'no script' }));
  }

  terminate() {}
}

describe('LargeReplyInterceptor', () => {
  let http: HttpTestingController;

  beforeEach(() => {
    vi.stubGlobal('Worker', NearWorker);
    // the one of the test's page cannot be read
    vi.stubGlobal('Blob', Blob);
    TestBed.configureTestingModule({
      providers: [provideZoneChangeDetection(), provideHttpClient(withInterceptorsFromDi()), provideHttpClientTesting(), { provide: HTTP_INTERCEPTORS, useClass: LargeReplyInterceptor, multi: true }],
    });
    http = TestBed.inject(HttpTestingController);
  });

  afterEach(() => vi.unstubAllGlobals());

  const read = (resource: string, text: string, status = 200, look = (reply: unknown) => reply) => {
    const reply = firstValueFrom(TestBed.inject(HttpClient).get('/things', { context: new HttpContext().set(LARGE_RESOURCE, resource) }).pipe(map(look)));
    http.expectOne('/things').flush(new Blob([text]) as globalThis.Blob, { status, statusText: 'Status' });
    return reply;
  };

  it('gives each reader the whole reply, whatever was read before and beside it', async () => {
    const first = await read('a', '{"elements":[{"id":1,"up":1},{"id":2,"up":1}]}');
    const replies = [read('a', '{"elements":[{"id":1,"up":1},{"id":2,"up":5}]}'), read('b', '{"nodes":[]}'), read('a', ''), read('a', '{"elements":[]}')];
    expect(await Promise.all(replies)).toEqual([{ elements: [{ id: 1, up: 1 }, { id: 2, up: 5 }] }, { nodes: [] }, null, { elements: [] }]);
    expect(first).toEqual({ elements: [{ id: 1, up: 1 }, { id: 2, up: 1 }] });
  });

  it('fails for a reply that is no JSON and for an error of the service, and reads on', async () => {
    await expect(read('a', '{"elements":[')).rejects.toBeInstanceOf(HttpErrorResponse);
    await expect(read('a', '{"errorCode":"BUSY"}', 503)).rejects.toMatchObject({ status: 503, error: { errorCode: 'BUSY' } });
    expect(await read('a', '{"elements":[1]}')).toEqual({ elements: [1] });
  });

  it('goes on in the zone of the reader, so that what is read is drawn', async () => {
    expect(await TestBed.inject(NgZone).run(() => read('a', '{}', 200, () => NgZone.isInAngularZone()))).toBe(true);
  });

  it('reads in the page where no worker starts, and says so once', async () => {
    vi.stubGlobal('Worker', FailingWorker);
    const warning = vi.spyOn(TestBed.inject(Logger), 'warning').mockImplementation(() => undefined);
    expect([...(await Promise.all([read('a', '[1]'), read('b', '[2]')])), await read('a', '[3]')]).toEqual([[1], [2], [3]]);
    expect(warning).toHaveBeenCalledTimes(1);
  });
});

import {
  HTTP_INTERCEPTORS,
  HttpClient,
  HttpContext,
  HttpErrorResponse,
  provideHttpClient,
  withInterceptorsFromDi,
} from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { NgZone, provideZoneChangeDetection } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Logger } from '@common/core/logger';
import { firstValueFrom, map } from 'rxjs';

import { LARGE_RESOURCE } from './http-constants';
import { LargeReplyInterceptor } from './large-reply.interceptor';

/** Runs the worker's code in the thread of the test. Responds outside Angular's zone, as in a browser. */
class NearWorker {
  onmessage?: (event: { data: unknown }) => void;
  private readonly started: Promise<(event: { data: unknown }) => void>;

  constructor() {
    this.started = new Promise(resolve => {
      vi.stubGlobal('addEventListener', (_: string, listener: (event: { data: unknown }) => void) => resolve(listener));
      vi.stubGlobal('postMessage', (data: unknown) =>
        TestBed.inject(NgZone).runOutsideAngular(() => this.onmessage?.({ data: structuredClone(data) })),
      );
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

  constructor() {
    setTimeout(() => this.onerror?.({ message: 'no script' }));
  }

  postMessage() {}

  terminate() {}
}

/** Simulates a browser that allows no workers for the URL of the page. */
class ForbiddenWorker {
  constructor() {
    throw new DOMException('no worker here', 'SecurityError');
  }
}

describe('LargeReplyInterceptor', () => {
  const fetched =
    vi.fn<(url: string, options: { headers: [string, string][]; signal: AbortSignal }) => Promise<unknown>>();

  beforeEach(() => {
    vi.stubGlobal('Worker', NearWorker);
    vi.stubGlobal('fetch', fetched);
    TestBed.configureTestingModule({
      providers: [
        provideZoneChangeDetection(),
        provideHttpClient(withInterceptorsFromDi()),
        provideHttpClientTesting(),
        { provide: HTTP_INTERCEPTORS, useClass: LargeReplyInterceptor, multi: true },
      ],
    });
  });

  afterEach(() => {
    vi.unstubAllGlobals();
    fetched.mockReset();
  });

  const get = (resource: string) =>
    TestBed.inject(HttpClient).get('/things', {
      context: new HttpContext().set(LARGE_RESOURCE, resource),
      headers: { Authorization: 'Bearer t' },
      params: { all: true },
    });
  const read = (resource: string, text: string, status = 200, look = (reply: unknown) => reply) => {
    fetched.mockResolvedValueOnce({ ok: status < 300, status, text: () => Promise.resolve(text) });
    return firstValueFrom(get(resource).pipe(map(look)));
  };

  it('gives each caller the whole response, also with earlier and simultaneous requests', async () => {
    const first = await read('a', '{"elements":[{"id":1,"up":1},{"id":2,"up":1}]}');
    const replies = [
      read('a', '{"elements":[{"id":1,"up":1},{"id":2,"up":5}]}'),
      read('b', '{"nodes":[]}'),
      read('a', ''),
      read('a', '{"elements":[]}'),
    ];
    expect(await Promise.all(replies)).toEqual([
      {
        elements: [
          { id: 1, up: 1 },
          { id: 2, up: 5 },
        ],
      },
      { nodes: [] },
      null,
      { elements: [] },
    ]);
    expect(first).toEqual({
      elements: [
        { id: 1, up: 1 },
        { id: 2, up: 1 },
      ],
    });
    expect(fetched.mock.lastCall).toMatchObject([
      `${location.origin}/things?all=true`,
      { headers: [['Authorization', 'Bearer t']] },
    ]);
  });

  it('fails for invalid JSON, for an error of the service and without a network, and continues afterwards', async () => {
    await expect(read('a', '{"elements":[')).rejects.toBeInstanceOf(HttpErrorResponse);
    await expect(read('a', '{"errorCode":"BUSY"}', 503)).rejects.toMatchObject({
      status: 503,
      url: '/things?all=true',
      error: { errorCode: 'BUSY' },
    });
    fetched.mockRejectedValueOnce(new TypeError('Failed to fetch'));
    await expect(firstValueFrom(get('a'))).rejects.toMatchObject({ status: 0 });
    expect(await read('a', '{"elements":[1]}')).toEqual({ elements: [1] });
  });

  it('cancels a request without subscribers', async () => {
    fetched.mockReturnValueOnce(new Promise(() => undefined));
    const reading = get('a').subscribe();
    const { signal } = await vi.waitUntil(() => fetched.mock.lastCall?.[1]);
    reading.unsubscribe();
    await vi.waitUntil(() => signal.aborted);
  });

  it('continues in the zone of the caller, so that the page is rendered', async () => {
    expect(await TestBed.inject(NgZone).run(() => read('a', '{}', 200, () => NgZone.isInAngularZone()))).toBe(true);
  });

  it.each([FailingWorker, ForbiddenWorker])(
    'sends the requests from the page if no worker starts, and logs that once (%o)',
    async worker => {
      vi.stubGlobal('Worker', worker);
      const warning = vi.spyOn(TestBed.inject(Logger), 'warning').mockImplementation(() => undefined);
      const http = TestBed.inject(HttpTestingController);
      const readings = Promise.all([firstValueFrom(get('a')), firstValueFrom(get('b'))]);
      const requests = await vi.waitUntil(() => warning.mock.calls.length && http.match(() => true));
      requests.forEach((request, index) => request.flush([index]));
      expect(await readings).toEqual([[0], [1]]);
      const next = firstValueFrom(get('a'));
      http.expectOne(() => true).flush([{ id: 2 }, null]);
      expect(await next).toEqual([{ id: 2 }]);
      expect(warning).toHaveBeenCalledTimes(1);
    },
  );
});

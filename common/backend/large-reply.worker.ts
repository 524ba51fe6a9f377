import { dropNullEntries } from '@common/core/null-entries';

import { Change, findChange } from './changes';

/** A request to the worker. Without a URL, cancels the earlier request with the same ID. */
export interface LargeRequest {
  id: number;
  resource: string;
  url?: string;
  headers?: [name: string, value: string][];
}

export interface LargeReply {
  id: number;
  resource: string;
  /** 0 if the service can't be reached. */
  status: number;
  isRead: boolean;
  /** The changes since the last successful response for this resource. */
  change?: Change;
  /** The body of an error response, or the text of a response that isn't valid JSON. */
  error?: unknown;
}

const contents = new Map<string, unknown>();
const running = new Map<number, AbortController>();

addEventListener('message', ({ data: request }: MessageEvent<LargeRequest>) => {
  if (request.url) void read(request, request.url);
  else running.get(request.id)?.abort();
});

async function read({ id, resource, headers }: LargeRequest, url: string) {
  const answer = (reply: Omit<LargeReply, 'id' | 'resource'>) =>
    postMessage({ id, resource, ...reply } satisfies LargeReply);
  const controller = new AbortController();
  running.set(id, controller);
  let status = 0;
  let text: string | undefined;
  try {
    const response = await fetch(url, { headers, signal: controller.signal, cache: 'no-store' });
    text = await response.text();
    status = response.status;
    // like `HttpClient`, treat an empty body as `null`
    const content: unknown = text ? JSON.parse(text) : null;
    if (!response.ok) return answer({ status, isRead: false, error: content });
    dropNullEntries(content);
    answer({ status, isRead: true, change: findChange(contents.get(resource), content) });
    contents.set(resource, content);
  } catch {
    answer({ status, isRead: false, error: text });
  } finally {
    running.delete(id);
  }
}

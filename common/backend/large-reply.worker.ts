import { dropNullEntries } from '@common/core/null-entries';

import { Change, findChange } from './changes';

/** Something to fetch; without an address, nobody waits for it any more. */
export interface LargeRequest {
  id: number;
  resource: string;
  url?: string;
  headers?: [name: string, value: string][];
}

export interface LargeReply {
  id: number;
  resource: string;
  /** 0 where the service can't be reached. */
  status: number;
  isRead: boolean;
  /** Since the last reply of the resource that was read. */
  change?: Change;
  /** Why the service refuses, or what can't be read. */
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
    // as the framework reads it: nothing where the reply is empty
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

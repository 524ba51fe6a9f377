import { Change, findChange } from './changes';

export interface LargeReply {
  id: number;
  resource: string;
  reply: Blob;
}

export interface ReadReply {
  id: number;
  resource: string;
  /** Since the last reply of the resource. */
  change?: Change;
  isBroken?: boolean;
}

const contents = new Map<string, unknown>();

addEventListener('message', async ({ data: { id, resource, reply } }: MessageEvent<LargeReply>) => {
  const answer = (result: Omit<ReadReply, 'id' | 'resource'>) => postMessage({ id, resource, ...result } satisfies ReadReply);
  try {
    const text = await reply.text();
    const content: unknown = text ? JSON.parse(text) : null;
    answer({ change: findChange(contents.get(resource), content) });
    contents.set(resource, content);
  } catch {
    answer({ isBroken: true });
  }
});

import { Change, findChange } from './changes';
import { readJson } from './read-json';

export interface LargeReply {
  id: number;
  resource: string;
  reply: Blob;
}

export interface ReadReply {
  id: number;
  /** Since the last reply of the resource. */
  change?: Change;
  isBroken?: boolean;
}

const contents = new Map<string, unknown>();

addEventListener('message', async ({ data: { id, resource, reply } }: MessageEvent<LargeReply>) => {
  const answer = (result: Omit<ReadReply, 'id'>) => postMessage({ id, ...result } satisfies ReadReply);
  try {
    const content = await readJson(reply);
    answer({ change: findChange(contents.get(resource), content) });
    contents.set(resource, content);
  } catch {
    answer({ isBroken: true });
  }
});

import { mkdirSync, watch } from 'node:fs';
import { resolve } from 'node:path';
import type { ServerResponse } from 'node:http';
import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { openStream } from './event-stream';

export const RELOAD_SCRIPT = `<script>new EventSource('/demo/reload').onmessage = () => location.reload();</script>`;

/** Reloads open pages after a build, and serves texts and pictures directly from their source folders. */
export async function liveReload(app: FastifyInstance, application: string): Promise<void> {
  const pages = new Set<ServerResponse>();
  app.get('/demo/reload', (_, reply) => {
    const page = openStream(reply);
    pages.add(page);
    page.on('close', () => pages.delete(page));
  });

  let pause: NodeJS.Timeout | undefined;
  const reload = () => {
    clearTimeout(pause);
    pause = setTimeout(() => pages.forEach(page => page.write('data: reload\n\n')), 300);
  };
  for (const folder of [application, 'dist/assets', 'assets/pictures']) {
    mkdirSync(folder, { recursive: true });
    const watcher = watch(folder, { recursive: true }, reload);
    app.addHook('onClose', async () => watcher.close());
  }
  await app.register(fastifyStatic, {
    root: resolve('assets/pictures'),
    prefix: '/assets/img/',
    decorateReply: false,
    cacheControl: false,
  });
  await app.register(fastifyStatic, {
    root: resolve('dist/assets'),
    prefix: '/assets/',
    decorateReply: false,
    cacheControl: false,
  });
}

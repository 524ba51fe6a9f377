import type { ServerResponse } from 'node:http';
import type { FastifyReply } from 'fastify';

/** Keeps the answer open for server-sent events. */
export function openStream(reply: FastifyReply): ServerResponse {
  reply.hijack();
  reply.raw.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-cache' });
  // Headers alone are held back until something follows.
  reply.raw.write(':\n\n');
  return reply.raw;
}

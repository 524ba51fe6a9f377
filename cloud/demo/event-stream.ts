import type { ServerResponse } from 'node:http';
import type { FastifyReply } from 'fastify';

/** Keeps the response open for server-sent events. */
export function openStream(reply: FastifyReply): ServerResponse {
  reply.hijack();
  reply.raw.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-cache' });
  // write an empty comment, because the headers are only sent together with the first part of the body
  reply.raw.write(':\n\n');
  return reply.raw;
}

import type { ServerResponse } from 'node:http';
import { setTimeout } from 'node:timers/promises';
import type { FastifyReply, FastifyRequest } from 'fastify';
import Type, { type Static } from 'typebox';
import { oneOf } from '../validation';
import { page } from './html';

export const Fault = Type.Object({
  /** The fault applies to requests whose path contains this text. Empty: to all requests. */
  path: Type.String(),
  method: Type.Optional(oneOf(['GET', 'POST', 'PUT', 'DELETE'])),
  /**
   * `slow` delays the response, `lost` drops the request, `lostResponse` processes the request and drops the response,
   * `failing` responds with an error status, `captivePortal` responds with the login page of a captive portal.
   */
  kind: oneOf(['slow', 'lost', 'lostResponse', 'failing', 'captivePortal']),
  delayMs: Type.Optional(Type.Integer({ minimum: 0 })),
  status: Type.Optional(Type.Integer({ minimum: 200, maximum: 599 })),
  /** Number of requests to which the fault applies. Default: all, until the fault is switched off. */
  times: Type.Optional(Type.Integer({ minimum: 1 })),
});
export type Fault = Static<typeof Fault>;

export const Outage = Type.Object({ messages: Type.Optional(Type.Record(Type.String(), Type.Array(Type.String()))) });
export type Outage = Static<typeof Outage>;

export const OUTAGE: Outage = {
  messages: {
    en: ['Vantrel is being maintained.', 'Your networks keep working. Please come back in an hour.'],
    de: ['Vantrel wird gerade gewartet.', 'Ihre Netzwerke laufen weiter. Bitte kommen Sie in einer Stunde wieder.'],
  },
};

/** The faults that are switched on. */
export class Faults {
  list: Fault[] = [];
  outage?: Outage;

  /**
   * Applies the fault that matches the request, if any. While the phone is offline, drops every request. Returns true
   * if the request must not be processed.
   */
  async apply(request: FastifyRequest, reply: FastifyReply, isOnline: boolean): Promise<boolean> {
    if (!isOnline) return dropRequest(reply);
    const path = request.url.split('?')[0];
    const fault = this.list.find(one => path.includes(one.path) && (one.method ?? request.method) === request.method);
    if (fault) {
      if (fault.times !== undefined && --fault.times <= 0) this.list = this.list.filter(one => one !== fault);
      if (fault.kind === 'lost') return dropRequest(reply);
      if (fault.kind === 'lostResponse') return dropResponse(reply);
      if (fault.kind === 'failing') return sendError(reply, fault.status ?? 500);
      if (fault.kind === 'captivePortal') return sendLoginPage(reply, fault.status ?? 200);
      await setTimeout(fault.delayMs ?? 3000);
    }
    return this.outage && !path.startsWith('/health') && !path.startsWith('/sso/') ? sendError(reply, 503) : false;
  }
}

function sendError(reply: FastifyReply, status: number): boolean {
  reply.code(status).send({ message: 'This fault is switched on at the control page' });
  return true;
}

function sendLoginPage(reply: FastifyReply, status: number): boolean {
  reply.code(status).type('text/html').send(page('Welcome to our Wi-Fi', '<p>Enter your room number.</p>'));
  return true;
}

function dropRequest(reply: FastifyReply): boolean {
  reply.hijack();
  dropConnection(reply.raw);
  return true;
}

/** Lets the request be processed, but closes the connection instead of sending the response. */
function dropResponse({ raw }: FastifyReply): boolean {
  const { writeHead } = raw;
  const end = () => {
    dropConnection(Object.assign(raw, { writeHead }));
    return raw;
  };
  Object.assign(raw, { writeHead: () => raw, end });
  return false;
}

/**
 * Closes the connection after the headers and the first byte of a response. If it closed the connection earlier,
 * browsers would silently retry the request.
 */
function dropConnection(response: ServerResponse): void {
  response.writeHead(200, { 'Content-Length': '1000', 'Access-Control-Allow-Origin': '*' });
  response.write(' ', () => response.destroy());
}

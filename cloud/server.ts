import { InvalidRequest } from './validation';
import { Cloud } from './cloud';
import { controlPage } from './demo/control-page';
import { page } from './demo/html';
import { liveReload, RELOAD_SCRIPT } from './demo/live-reload';
import { HttpError } from './http-error';
import { RESOURCES } from './rest/resources';
import { Rest } from './rest/rest';
import { type CloudSettings, DEFAULT_SETTINGS } from './settings';
import { accountService } from './sso/account-service';
import { pages } from './sso/pages';
import { signOn } from './sso/sign-on';
import fastifyStatic from '@fastify/static';
import Fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify';
import { existsSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';

const SERVICE_PATHS = /^\/(api|yorbApi|techSupportApi|public|health|sso|signed-in)\b/;

const HEADERS = {
  // responses contain network passwords
  'Cache-Control': 'no-store',
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
  'Access-Control-Allow-Headers':
    'Authorization, Content-Type, Accept, Accept-Language, Cache-Control, X-CVN-API-VERSION, X-CVN-CLIENT-PLATFORM, X-CVN-CLIENT-TYPE',
  'Access-Control-Max-Age': '600',
};

/** Origins of the application on Android and on iPhone. */
const PHONE_ORIGINS = ['https://localhost', 'capacitor://localhost'];

export interface RunningCloud {
  cloud: Cloud;
  url: string;
  stop(): Promise<void>;
}

/** Starts the application, the sign-on service, the REST service and the control page on one port. */
export async function startCloud(settings: Partial<CloudSettings> = {}): Promise<RunningCloud> {
  const cloud = new Cloud({ ...DEFAULT_SETTINGS, ...settings });
  const app = Fastify({
    rewriteUrl: request => routeByHost(request.headers.host, request.url ?? '/'),
    forceCloseConnections: true,
    routerOptions: { ignoreTrailingSlash: true },
  });
  addBodyParsers(app);
  addHooks(app, cloud);
  const rest = new Rest(app, cloud);
  for (const register of RESOURCES) register(rest);
  await app.register(
    async sso => {
      signOn(sso, cloud);
      accountService(sso, cloud);
      pages(sso, cloud);
    },
    { prefix: '/sso' },
  );
  app.get('/health', () =>
    cloud.faults.outage ? { status: 'maintenance', ...cloud.faults.outage } : { status: 'ok' },
  );
  app.get('/signed-in', (_, reply) =>
    reply.type('text/html').send(page('You are signed in', '<p>Go back to the application.</p>')),
  );
  controlPage(app, cloud);
  await serveApplication(app, cloud);

  await app.listen({ port: cloud.settings.port, host: 'localhost' });
  const address = app.server.address();
  if (address && typeof address === 'object') cloud.settings.port = address.port;
  return { cloud, url: cloud.addresses().restApiUrl, stop: () => app.close() };
}

/**
 * Adds the prefix `/sso` to the paths of requests to the sign-on service. This service shares its port with the REST
 * service, and is recognised by its host name.
 */
function routeByHost(host: string | undefined, url: string): string {
  return host?.startsWith('sso.') ? `/sso${url}` : url;
}

/**
 * Whether a request comes from the application or the control page, not from another web page in the same browser.
 * Checking the host as well prevents DNS rebinding.
 */
function isTrustedRequest({ headers: { host = '', origin } }: FastifyRequest): boolean {
  return (
    /^(localhost|127\.0\.0\.1)(:\d+)?$/.test(host) && (!origin || [`http://${host}`, ...PHONE_ORIGINS].includes(origin))
  );
}

/**
 * Parses forms, which only the sign-on service receives. All other bodies are parsed as JSON, regardless of their
 * content type.
 */
function addBodyParsers(app: FastifyInstance): void {
  app.removeAllContentTypeParsers();
  app.addContentTypeParser('application/x-www-form-urlencoded', { parseAs: 'string' }, (_, body, done) =>
    done(null, Object.fromEntries(new URLSearchParams(String(body)))),
  );
  app.addContentTypeParser('*', { parseAs: 'string' }, (_, body, done) => {
    try {
      done(null, body ? JSON.parse(String(body)) : undefined);
    } catch {
      done(new InvalidRequest(400, 'Invalid request: the body is not valid JSON'));
    }
  });
}

function addHooks(app: FastifyInstance, cloud: Cloud): void {
  const report = (request: FastifyRequest, reason: string) =>
    cloud.reportProblem({ method: request.method, path: request.url.split('?')[0], reason });

  app.addHook('onRequest', async (request, reply) => {
    // checks the route, because the URL can be encoded
    if (request.routeOptions.url?.startsWith('/demo') && !isTrustedRequest(request))
      return reply.code(403).send({ message: 'Only the application and the control page may use this' });
    if (!SERVICE_PATHS.test(request.url)) return undefined;
    reply.headers(HEADERS);
    // preflight requests come from the browser, not from the application: faults don't apply to them
    if (request.method === 'OPTIONS' && cloud.phone.state.isOnline) return reply.code(204).send();
    if (await cloud.faults.apply(request, reply, cloud.phone.state.isOnline)) return reply;
    if (/^\/(api|yorbApi|public)\//.test(request.url) && request.headers['x-cvn-api-version'] !== '18')
      report(request, 'the header X-CVN-API-VERSION is missing or wrong');
    return undefined;
  });

  app.setErrorHandler((error, request, reply) => {
    if (error instanceof InvalidRequest) report(request, error.message);
    if (error instanceof HttpError) return reply.code(error.status).send(error.body);
    report(request, error instanceof Error ? (error.stack ?? error.message) : String(error));
    return reply.code(500).send({ message: 'The simulated cloud failed. See its log.' });
  });

  app.setNotFoundHandler((request, reply) => {
    const path = request.url.split('?')[0];
    const isScreen =
      request.method === 'GET' &&
      !SERVICE_PATHS.test(path) &&
      !path.startsWith('/demo') &&
      (request.headers.accept?.includes('text/html') || !/\.\w+$/.test(path));
    if (isScreen) return sendIndex(reply, cloud);
    report(request, 'unknown path');
    return reply.code(404).send({ message: 'Unknown path' });
  });
}

/** Sends the application's index page, which opens the screen of the URL. */
function sendIndex(reply: FastifyReply, { settings, phone }: Cloud) {
  const file = resolve(settings.application, 'index.html');
  if (!existsSync(file))
    return reply.code(503).type('text/html').send(page('Still building', '<p>The application is not built yet.</p>'));
  const state = JSON.stringify(phone.state).replaceAll('<', '\\u003c');
  const index = readFileSync(file, 'utf8').replace(
    '</head>',
    () => `<script type="application/json" id="demo-phone">${state}</script></head>`,
  );
  return reply
    .header('Cache-Control', 'no-cache')
    .type('text/html')
    .send(settings.hasLiveReload ? index.replace('</body>', `${RELOAD_SCRIPT}</body>`) : index);
}

async function serveApplication(app: FastifyInstance, cloud: Cloud): Promise<void> {
  app.get('/', (_, reply) => sendIndex(reply, cloud));
  app.get('/favicon.ico', (_, reply) => reply.code(204).send());
  app.get('/assets/secrets.json', () => ({ administrativeToken: cloud.settings.administrativeToken }));
  if (cloud.settings.hasLiveReload) await liveReload(app, cloud.settings.application);
  const root = resolve(cloud.settings.application);
  if (!existsSync(root)) return;
  await app.register(fastifyStatic, {
    root,
    index: false,
    cacheControl: false,
    setHeaders: (response, path) =>
      response.setHeader(
        'Cache-Control',
        /-[\w-]{8}\.(js|css)$/.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache',
      ),
  });
}

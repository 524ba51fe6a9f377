import type { FastifyInstance, FastifyRequest, HTTPMethods } from 'fastify';
import type { Static, TSchema, TUnknown } from 'typebox';
import type { ApiSitePermission } from '@common/wire/access';
import { InvalidRequest, validate } from '../validation';
import type { Cloud } from '../cloud';
import type { Account } from '../model/accounts';
import type { Domain } from '../model/domains';
import type { Model } from '../model/model';
import { permissionsOf, roleOf, type Site } from '../model/sites';
import { forbidden, notFound, unauthorized } from '../http-error';
import { bearerOf } from '../sso/sign-on';
import { prepareEvent } from './logged-requests';
import { sparse } from './sparse';

/** The context of a request, as handlers get it. */
export interface Call {
  cloud: Cloud;
  model: Model;
  /** Decoded path parameters. */
  params: Record<string, string>;
  query: Record<string, string>;
}
export interface AccountCall extends Call {
  account: Account;
}
export interface SiteCall extends AccountCall {
  site: Site;
}
export interface DomainCall extends AccountCall {
  domain: Domain;
}

interface WriteOptions<B extends TSchema> {
  /** Schema of the body. Invalid bodies get 400. */
  body?: B;
  /** Permission that the user needs on the site. Without it the response is 403. */
  permission?: ApiSitePermission;
}

type Handler<C extends Call, B = unknown> = (call: C & { body: B }) => unknown;

/**
 * A set of routes below the same base path, with the same access check. A handler's return value is sent as JSON,
 * `undefined` as `{}`. To send an error, a handler throws a `HttpError`.
 */
class RouteGroup<C extends Call> {
  constructor(
    private readonly rest: Rest,
    private readonly basePaths: string[],
    private readonly authorize: (call: Call, request: FastifyRequest, permission?: ApiSitePermission) => C,
    /**
     * Called before a request is handled. Returns a callback that logs the request once there is a response, or
     * undefined if the request isn't logged.
     */
    private readonly prepareEvent?: (
      call: C,
      request: string,
      body: unknown,
    ) => ((response: unknown) => void) | undefined,
  ) {}

  get(path: string, handler: Handler<C>): void {
    this.register('GET', path, {}, handler);
  }

  post<B extends TSchema = TUnknown>(path: string, options: WriteOptions<B>, handler: Handler<C, Static<B>>): void {
    this.register('POST', path, options, handler as Handler<C>);
  }

  put<B extends TSchema = TUnknown>(path: string, options: WriteOptions<B>, handler: Handler<C, Static<B>>): void {
    this.register('PUT', path, options, handler as Handler<C>);
  }

  delete(
    path: string,
    { action, ...options }: Pick<WriteOptions<TSchema>, 'permission'> & { action?: string },
    handler: Handler<C>,
  ): void {
    this.register('DELETE', path, options, handler, action);
  }

  /** Registers a handler for `POST path?action=name`. */
  action<B extends TSchema = TUnknown>(
    path: string,
    name: string,
    options: WriteOptions<B>,
    handler: Handler<C, Static<B>>,
  ): void {
    this.register('POST', path, options, handler as Handler<C>, name);
  }

  private register(
    method: HTTPMethods,
    path: string,
    { body, permission }: WriteOptions<TSchema>,
    handler: Handler<C>,
    action = '',
  ): void {
    const handle: RouteHandler = (call, request) => {
      const authorized = this.authorize(call, request, permission);
      const validBody = body ? validate(body, request.body) : request.body;
      const route = `${String(method)} ${path}${action && `?${action}`}`;
      const logEvent = this.prepareEvent?.(authorized, route, validBody);
      const response = handler({ ...authorized, body: validBody } as C & { body: unknown });
      logEvent?.(response);
      return response;
    };
    for (const basePath of this.basePaths) this.rest.add(method, basePath + path, action, handle);
  }
}

type RouteHandler = (call: Call, request: FastifyRequest) => unknown;

/** The REST interface: authenticates requests and passes them to the handlers of the resources. */
export class Rest {
  /** Routes without authentication. */
  readonly anonymous = new RouteGroup(this, ['/public/'], call => call);

  /** Routes for any signed-in user. */
  readonly account = new RouteGroup(this, ['/api/'], (call, request) => ({
    ...call,
    account: this.accountOf(request),
  }));

  /** Routes about the organisation that manages the sites of its customers. */
  readonly organisation = new RouteGroup(this, ['/yorbApi/'], (call, request) => ({
    ...call,
    account: this.accountOf(request),
  }));

  /** Routes of a site. Paths are relative to `sites/{siteId}/`. */
  readonly site = new RouteGroup<SiteCall>(
    this,
    ['/api/sites/:siteId/', '/yorbApi/siteTemplates/:siteId/', '/yorbApi/customers/:customerId/sites/:siteId/'],
    (call, request, permission): SiteCall => {
      const account = this.accountOf(request);
      const site = call.model.sites.find(call.params['siteId']);
      // users without access get the same response as for a missing site, so they can't find out that the site exists
      if (!site || !roleOf(account, site)) throw notFound('Site');
      if (permission && !permissionsOf(account, site).includes(permission))
        throw forbidden(`${account.email} needs the permission ${permission}`);
      return { ...call, account, site };
    },
    prepareEvent,
  );

  /** Routes of a domain. Paths are relative to `domains/{domainId}/`. */
  readonly domain = new RouteGroup(
    this,
    ['/api/domains/:domainId/', '/yorbApi/customers/:customerId/domains/:domainId/'],
    (call, request): DomainCall => {
      const account = this.accountOf(request);
      const domain = call.model.domains.of(account).find(({ id }) => id === call.params['domainId']);
      if (!domain) throw notFound('Domain');
      return { ...call, account, domain };
    },
  );

  private readonly routes = new Map<string, Map<string, RouteHandler>>();

  constructor(
    private readonly app: FastifyInstance,
    private readonly cloud: Cloud,
  ) {}

  add(method: HTTPMethods, url: string, action: string, run: RouteHandler): void {
    const key = `${method} ${url}`;
    const existing = this.routes.get(key);
    if (existing?.has(action)) throw new Error(`${key} ${action} is registered twice`);
    if (existing) existing.set(action, run);
    else {
      const actions = new Map([[action, run]]);
      this.routes.set(key, actions);
      this.app.route({ method, url, handler: async request => (await this.handle(request, actions)) ?? {} });
    }
  }

  private handle(request: FastifyRequest, actions: Map<string, RouteHandler>): unknown {
    const query = request.query as Record<string, string>;
    const run = actions.get(query['action'] ?? '');
    if (!run) throw new InvalidRequest(404, `Unknown action ${query['action'] ?? '(none)'}`);
    const response = run(
      { cloud: this.cloud, model: this.cloud.model, params: request.params as Record<string, string>, query },
      request,
    );
    return this.cloud.settings.isSparse ? sparse(request.url.split('?')[0], response) : response;
  }

  private accountOf(request: FastifyRequest): Account {
    const email = this.cloud.accessTokens.verify(bearerOf(request) ?? '');
    const account = email && this.cloud.model.accounts.find(email);
    if (!account) throw unauthorized('The access token is missing, invalid or expired');
    return account;
  }
}

export const listOf = <T>(elements: T[], metaData?: object) => ({
  kind: 'resourceList',
  totalCount: elements.length,
  matchingFilterCount: elements.length,
  elements,
  ...(metaData && { metaData }),
});

import { HttpContext, HttpErrorResponse, HttpHeaders, HttpParams } from '@angular/common/http';
import { Observable } from 'rxjs';

import { SubPath } from './url-path';

export type QueryParams = Record<string, string | number | boolean | readonly (string | number | boolean)[]>;

/** The IDs that the URL contains. `customerId` and `domainId` are only used if no customer or domain is selected. */
export interface ScopeOptions {
  /**
   * Takes precedence over the selected site. Pass it to a write that follows a read, so that both go to the same site.
   */
  siteId?: string;
  customerId?: string;
  domainId?: string;
}

export interface ReadOptions extends ScopeOptions {
  subPath?: SubPath;
  params?: QueryParams;
  ignoreNotFoundError?: boolean;
  /** Default: 10, because the user waits for the response. In polls: 0. */
  retryCount?: number;
  updateCacheSubject?: boolean;
  handleError?: boolean;
  /**
   * Whether the request is independent of the current page. If access is denied (403), the user then isn't redirected.
   */
  isBackground?: boolean;
  /** Whether a background request fails if access is denied (403). By default, it completes without a value. */
  failsIfDenied?: boolean;
}

/** How to check whether a write succeeded if its response is lost. */
export interface LostResponseCheck<T> {
  /** Returns whether the write succeeded. `latest` is the current data of the resource. */
  isDone?: (latest: T) => boolean;
  /**
   * Whether the write can delete the resource or remove the user's access to it. If so, the write succeeded if the
   * resource can no longer be read.
   */
  removesAccess?: boolean;
  /**
   * For writes whose result isn't visible in the repository's own resource: reads another resource, and emits a value
   * if the write succeeded. Pass `options` to the read: they contain the `siteId` that was passed to the write.
   */
  check?: (options: ReadOptions) => Observable<unknown>;
}

export interface WriteOptions extends ScopeOptions {
  subPath?: SubPath;
  params?: QueryParams;
  /**
   * By default, the request is a change by the user: without a connection, it fails at once, and after a lost response,
   * the user is told whether the change was applied. Set `kind` for any other request:
   * - `query` only reads data.
   * - `automatic` is sent by the application itself. Without a connection, it waits until the connection is back. If it
   *   fails, the user isn't told or redirected: the caller reports the error if the user needs to know.
   */
  kind?: 'query' | 'automatic';
}

export interface CreateOptions extends WriteOptions {
  /** Returns whether to report the failure to the user. By default, every failure is reported. */
  processError?: (error: HttpErrorResponse) => boolean;
  timeoutMs?: number;
}

export interface UpdateOptions extends WriteOptions {
  skipEntityIdInPath?: boolean;
}

export interface ActionOptions extends CreateOptions {
  action?: string;
  /** Whether the request may be sent again after a lost response. Default: true. */
  isIdempotent?: boolean;
}

export interface HttpOptions {
  context: HttpContext;
  headers: HttpHeaders;
  params?: HttpParams;
}

import { HttpContext, HttpErrorResponse, HttpHeaders, HttpParams } from '@angular/common/http';
import { Observable } from 'rxjs';

import { SubPath } from './url-path';

export type QueryParams = Record<string, string | number | boolean | readonly (string | number | boolean)[]>;

/** The IDs that the URL contains. The customer and the domain are used only while none is selected. */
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
  retryCount?: number;
  updateCacheSubject?: boolean;
  handleError?: boolean;
  /** Whether the request belongs to no page. If access is denied (403), the user then stays on the current page. */
  isBackground?: boolean;
}

/** How to check whether a write succeeded if its response is lost. */
export interface LostResponseCheck<T> {
  /** Decides by the current state of the resource, which is undefined if the user can no longer read it. */
  isDone?: (latest?: T) => boolean;
  /**
   * Reads another resource, for writes whose result this one doesn't show. Emits a value if the write succeeded.
   * Receives the site of the write.
   */
  check?: (scope: ScopeOptions) => Observable<unknown>;
}

export interface WriteOptions extends ScopeOptions {
  subPath?: SubPath;
  params?: QueryParams;
}

export interface CreateOptions extends WriteOptions {
  /** Returns whether to report the failure to the user. By default, every failure is reported. */
  processError?: (error: HttpErrorResponse) => boolean;
  timeoutMs?: number;
}

export interface UpdateOptions extends WriteOptions {
  skipEntityIdInPath?: boolean;
  /** The caller repeats the request until a response arrives, so it is sent without a connection as well. */
  isCommand?: boolean;
}

export interface ActionOptions extends CreateOptions {
  action?: string;
  /** Whether the request may be sent again after a lost response. Default: true. */
  isIdempotent?: boolean;
  /** Whether the action changes nothing on the server. Default: true for requests without an `action`. */
  isQuery?: boolean;
}

export interface HttpOptions {
  context: HttpContext;
  headers: HttpHeaders;
  params?: HttpParams;
}

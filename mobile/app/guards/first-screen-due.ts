import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { defer, NEVER, Observable, timer } from 'rxjs';

const PATIENCE_MS = 5_000;

/** Until the first screen opens a phone shows nothing: all that it waits for has five seconds together. Silent once a screen is there. */
export function injectFirstScreenDue(): Observable<unknown> {
  const router = inject(Router);
  return defer(() => (router.lastSuccessfulNavigation() ? NEVER : timer(PATIENCE_MS - performance.now())));
}

import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { defer, NEVER, Observable, timer } from 'rxjs';

const TIMEOUT_MS = 5_000;

/**
 * Emits five seconds after the start if no screen has opened yet. Guards stop waiting then, because the user sees an
 * empty screen until the first one opens.
 */
export function injectStartTimeout(): Observable<unknown> {
  const router = inject(Router);
  return defer(() => (router.lastSuccessfulNavigation() ? NEVER : timer(TIMEOUT_MS - performance.now())));
}

import { inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';

/**
 * For a page that leads on after an answer or a delay: tells whether it is still the one on show. By then the person may have
 * left it, or have opened another above it.
 */
export function injectIsInFront(): () => boolean {
  const router = inject(Router);
  const route = inject(ActivatedRoute);
  const withoutQuery = (url: string) => url.split(/[?#]/)[0];
  return () => withoutQuery(router.url) === withoutQuery(router.createUrlTree([], { relativeTo: route }).toString());
}

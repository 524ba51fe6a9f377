import type { Route } from '@angular/router';

const PAUSE_MS = 50;
/** Where people go first: the home of a site, the areas behind its tabs, their lists, and what is in a list. */
const LIKELY = /^(|site|:id|home|tabs|alerts-list|inventory|device-list|device-details\/:id|device-stack-details\/:id|topology|clients|client-list|client-details\/:id|network|network-list|policies|policy-list|system-health)$/;

/** Loads the code of the likely next screens one by one while the phone has nothing else to do, so that no tap waits for it. */
export async function loadAhead(routes: readonly Route[]): Promise<void> {
  for (const { path = '', children, loadChildren, loadComponent } of routes) {
    if (!LIKELY.test(path)) continue;
    if (loadChildren || loadComponent) await untilIdle();
    await loadComponent?.();
    await loadAhead(children ?? ((await loadChildren?.()) as Route[] | undefined) ?? []);
  }
}

/** Not every phone's browser tells of it. */
const untilIdle = () => new Promise<unknown>(resolve => ('requestIdleCallback' in window ? requestIdleCallback(resolve) : setTimeout(resolve, PAUSE_MS)));

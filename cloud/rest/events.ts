/** The endpoint for the events of a site. */
import { eventsOf } from '../model/site-events';
import type { Rest } from './rest';

export function events(rest: Rest): void {
  rest.site.get('events', ({ site }) => ({ elements: eventsOf(site) }));
}

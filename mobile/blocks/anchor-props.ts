import type { ActivatedRoute, Params } from '@angular/router';

/** The target of a link. */
export interface AnchorProps {
  routerLink: string | unknown[];
  /** If it is missing, `routerLink` is relative to the root. */
  relativeTo?: ActivatedRoute | null;
  queryParams?: Params;
  /** Whether the page replaces all open pages instead of opening on top of them. */
  replacesAllPages?: boolean;
}

import type { ActivatedRoute, Params } from '@angular/router';

/** Where a link of a block leads. */
export interface AnchorProps {
  routerLink: string | unknown[];
  /** Without it the link is read from the root. */
  relativeTo?: ActivatedRoute | null;
  queryParams?: Params;
  /** Whether the page opens in place of all that are open, which have no more to do with it. */
  leavesAll?: boolean;
}

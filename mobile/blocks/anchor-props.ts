import type { ActivatedRoute, Params } from '@angular/router';

/** Where a link of a block leads. */
export interface AnchorProps {
  routerLink: string | unknown[];
  /** Without it the link is read from the root. */
  relativeTo?: ActivatedRoute | null;
  queryParams?: Params;
}

import { SiteTakeoverGuard } from '@common/sites/site-takeover.guard';
import { YorbTakeoverService } from '@common/sites/yorb-takeover.service';
import { sharedByPages } from '@mobile/site/shared-by-pages';

/** Services that both pages for a takeover request share. Add them to the `providers` of each page. */
export const TAKEOVER = sharedByPages(YorbTakeoverService, SiteTakeoverGuard);

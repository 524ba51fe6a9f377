import { SiteTakeoverGuard } from '@common/sites/site-takeover.guard';
import { YorbTakeoverService } from '@common/sites/yorb-takeover.service';
import { sharedByPages } from '@mobile/site/shared-by-pages';

/** Add this to the `providers` of both pages that respond to a takeover request. */
export const TAKEOVER = sharedByPages(YorbTakeoverService, SiteTakeoverGuard);

import { SelectableEntity } from '@common/backend/selected-entity.service';
import { sitePath } from '@mobile/app/paths';

import { WarningRowOptions } from './warning-row.component';

const TEXTS = 'administration.maintenance-mode-active-banner';

/** The banner of a site under maintenance, with a link to the page that can end it. */
export class MaintenanceModeBanner {
  static readonly BANNER_ID = 'site-maintenance-mode-active-banner';

  static getBannerOptions({ id = '' }: SelectableEntity, padding?: string): WarningRowOptions {
    return {
      testId: this.BANNER_ID,
      text: `${TEXTS}.description-long`,
      padding,
      anchor: { text: `${TEXTS}.anchor-text`, anchorProps: { routerLink: sitePath(id, 'administration') } },
    };
  }
}

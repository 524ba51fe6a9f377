import { Injectable } from '@angular/core';

import type { MobileStepBaseService } from './mobile-step-base.service';

/** The steps of the wizard whose pages are open, for the pages and blocks that several wizards have in common. */
@Injectable()
export class OpenWizard {
  steps?: MobileStepBaseService;
}

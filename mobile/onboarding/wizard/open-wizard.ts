import { Injectable } from '@angular/core';

import type { MobileStepBaseService } from './mobile-step-base.service';

/** The steps of the open wizard, for pages and components that several wizards use. */
@Injectable()
export class OpenWizard {
  steps?: MobileStepBaseService;
}

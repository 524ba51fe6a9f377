import { Injectable } from '@angular/core';

import type { MobileStepBaseService } from './mobile-step-base.service';

/** Provides the step service of the open wizard to pages and components that several wizards use. */
@Injectable()
export class OpenWizard {
  steps?: MobileStepBaseService;
}

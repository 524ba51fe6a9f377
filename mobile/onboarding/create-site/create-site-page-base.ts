import { inject } from '@angular/core';

import { CreateSiteService } from './create-site.service';

/** What the pages of a new site have in common. */
export abstract class CreateSitePageBase {
  protected readonly createSiteService = inject(CreateSiteService);

  /** There once the service has said where the phone seems to be. */
  get editForm() {
    return this.createSiteService.editForm;
  }
}

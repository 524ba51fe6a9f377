import { inject } from '@angular/core';

import { CreateSiteService } from './create-site.service';

/** Base class of the pages that create a site. */
export abstract class CreateSitePageBase {
  protected readonly createSiteService = inject(CreateSiteService);

  /** Undefined until the server has returned the default location. */
  get editForm() {
    return this.createSiteService.editForm;
  }
}

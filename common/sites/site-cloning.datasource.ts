import { Injectable } from '@angular/core';
import type { ScopeOptions } from '@common/backend/rest.datasource';

import { InitialSetupWizardDatasource } from './initial-setup-wizard.datasource';

/** Creates a site with the configuration of an existing site. */
@Injectable({ providedIn: 'root' })
export class SiteCloningDatasource extends InitialSetupWizardDatasource {
  protected override readonly resourcePath = 'siteCloning';
  protected override siteRelated = true;

  /**
   * Returns the path of the site to clone: the site with the ID `siteId`, or the selected site, which can be a
   * template.
   */
  protected override getSitePath(options: ScopeOptions) {
    return options.siteId ? `sites/${this.idInPath('site', options.siteId)}/` : super.getSitePath(options);
  }
}

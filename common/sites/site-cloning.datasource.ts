import { Injectable } from '@angular/core';
import type { ScopeOptions } from '@common/backend/rest.datasource';

import { InitialSetupWizardDatasource } from './initial-setup-wizard.datasource';

/** Creates a site with the configuration of another one. */
@Injectable({ providedIn: 'root' })
export class SiteCloningDatasource extends InitialSetupWizardDatasource {
  protected override readonly resourcePath = 'siteCloning';
  protected override siteRelated = true;

  /** The site that the user has chosen to clone, which need not be the selected one. */
  protected override getSitePath(options: ScopeOptions) {
    return options.siteId ? `sites/${this.idInPath('site', options.siteId)}/` : super.getSitePath(options);
  }
}

import { Injectable } from '@angular/core';

import { InitialSetupWizardDatasource } from './initial-setup-wizard.datasource';

/** Creates a site with the configuration of the selected one. */
@Injectable({ providedIn: 'root' })
export class SiteCloningDatasource extends InitialSetupWizardDatasource {
  protected override readonly resourcePath = 'siteCloning';
  protected override siteRelated = true;
}

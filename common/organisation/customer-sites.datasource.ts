/*
 * Builds the URLs for creating and cloning sites, which differ in what precedes the resource path.
 * For customers, a customer segment is put before the inherited path; for unmanaged sites, the
 * inherited path is replaced.
 */
import { inject, Injectable } from '@angular/core';
import { ApiPathEnum } from '@common/backend/http-constants';
import { ScopeOptions } from '@common/backend/rest.datasource';
import { SelectedYorbCustomerService } from '@common/backend/selected-entities';
import { InitialSetupWizardDatasource } from '@common/sites/initial-setup-wizard.datasource';

/** Creates a new site for a customer. */
@Injectable({ providedIn: 'root' })
export class CustomerSiteInitialSetupDatasource extends InitialSetupWizardDatasource {
  /**
   * The type `string` is needed because a subclass overrides the value with a different literal.
   */
  protected override readonly resourcePath: string = 'siteInitialSetup';
  protected override apiPrefix = ApiPathEnum.YORB_API;
  private readonly selectedYorbCustomerService = inject(SelectedYorbCustomerService);

  protected override getEntityPath(options: ScopeOptions) {
    // The selected customer takes precedence over the one in the options. Cloning site `1` of
    // customer `c` posts to `customers/c/sites/1/siteCloning`.
    return `customers/${this.idInPath('customer', this.selectedYorbCustomerService.getSelectedId() ?? options.customerId)}/${super.getEntityPath(options)}`;
  }
}

/** Creates a site for a customer by cloning another of the customer's sites. */
@Injectable({ providedIn: 'root' })
export class CustomerSiteCloningDatasource extends CustomerSiteInitialSetupDatasource {
  protected override readonly resourcePath = 'siteCloning';
  protected override siteRelated = true;
}

/** Clones a site that belongs to no customer. */
@Injectable({ providedIn: 'root' })
export class UnmanagedSiteCloningDatasource extends InitialSetupWizardDatasource {
  protected override readonly resourcePath = 'siteCloning';
  protected override apiPrefix = ApiPathEnum.YORB_API;

  protected override getEntityPath({ siteId }: ScopeOptions) {
    // The slash at the end separates the prefix from the resource path, as in
    // `unmanagedSites/1/siteCloning`.
    return `unmanagedSites/${this.idInPath('unmanaged site', siteId)}/`;
  }
}

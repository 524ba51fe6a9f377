import { inject, Injectable } from '@angular/core';

import { ApiPathEnum } from './http-constants';
import { RestDatasource, ScopeOptions } from './rest.datasource';
import { SelectedDomainService, SelectedYorbCustomerService } from './selected-entities';

export enum ApiScopeEnum {
  Site,
  Domain,
  CustomerDomain,
}

/**
 * Base class of the repositories for resources of the managing organisation or, with `customerRelated`, of one of its
 * customers.
 */
@Injectable()
export abstract class YorbRestDatasource<T> extends RestDatasource<T> {
  protected override apiPrefix = ApiPathEnum.YORB_API;
  protected override siteRelated = false;
  protected customerRelated = false;

  protected readonly selectedYorbCustomerService = inject(SelectedYorbCustomerService);

  constructor() {
    super();
    this.emptyCacheWhen(this.selectedYorbCustomerService.getSelectedOnIdChange());
  }

  protected override getEntityPath(options: ScopeOptions) {
    if (!this.customerRelated) return super.getEntityPath(options);
    const customerId = this.selectedYorbCustomerService.getSelectedId() ?? options.customerId;
    return `customers/${this.idInPath('customer', customerId)}/${super.getEntityPath(options)}`;
  }
}

/**
 * Base class of the repositories for resources that exist for sites, for domains and for the domains of customers. Uses
 * the resource of the site, unless `setAsDomainRelated` is called.
 */
@Injectable()
export abstract class DomainScopedDatasource<T> extends RestDatasource<T> {
  protected apiScope = ApiScopeEnum.Site;

  protected readonly selectedDomainService = inject(SelectedDomainService);
  protected readonly selectedYorbCustomerService = inject(SelectedYorbCustomerService);

  setAsCustomerRelated(customerRelated: boolean) {
    this.apiPrefix = customerRelated ? ApiPathEnum.YORB_API : ApiPathEnum.API;
  }

  setAsDomainRelated(customerRelated: boolean) {
    this.siteRelated = false;
    this.setAsCustomerRelated(customerRelated);
    this.apiScope = customerRelated ? ApiScopeEnum.CustomerDomain : ApiScopeEnum.Domain;
  }

  isDomainRelated() {
    return this.apiScope !== ApiScopeEnum.Site;
  }

  protected override getEntityPath(options: ScopeOptions) {
    if (!this.isDomainRelated()) return this.getSitePath(options);
    const customerId = this.selectedYorbCustomerService.getSelectedId() ?? options.customerId;
    const customer =
      this.apiScope === ApiScopeEnum.CustomerDomain ? `customers/${this.idInPath('customer', customerId)}/` : '';
    return `${customer}domains/${this.idInPath('domain', this.selectedDomainService.getSelectedId() ?? options.domainId)}/`;
  }
}

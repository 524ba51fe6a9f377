import { Injectable } from '@angular/core';
import { ApiPathEnum } from '@common/backend/http-constants';
import { YorbRestDatasource } from '@common/backend/scoped.datasource';

import { DomainContainer } from './domain-container';

@Injectable({ providedIn: 'root' })
export class DomainDatasource extends YorbRestDatasource<DomainContainer> {
  protected readonly resourcePath = 'domains';
  protected readonly objectType = DomainContainer;
  protected override apiPrefix = ApiPathEnum.API;

  /** With true, the domains of the selected customer of the managing organisation. */
  setAsCustomerRelated(customerRelated: boolean) {
    this.customerRelated = customerRelated;
    this.apiPrefix = customerRelated ? ApiPathEnum.YORB_API : ApiPathEnum.API;
  }
}

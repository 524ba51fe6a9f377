import { Injectable } from '@angular/core';
import { YorbRestDatasource } from '@common/backend/scoped.datasource';
import { ApiCustomerSiteAction } from '@common/wire/sites';

import { ManagedSiteList } from './managed-site-list';

@Injectable({ providedIn: 'root' })
export class YorbManagedSitesDatasource extends YorbRestDatasource<ManagedSiteList> {
  protected readonly resourcePath = 'sites';
  protected readonly objectType = ManagedSiteList;
  protected override customerRelated = true;

  unmanageSite(siteId: string) {
    return this.executeAction({ id: siteId }, { action: ApiCustomerSiteAction.UnmanageSite });
  }
}

import { Injectable } from '@angular/core';
import { ApiScopeEnum, DomainScopedDatasource } from '@common/backend/scoped.datasource';
import { map, Observable } from 'rxjs';

import { ConnectedSite, DomainDetails } from './domain-details';

/** The selected domain with its connections. */
@Injectable()
export class DomainDetailsDatasource extends DomainScopedDatasource<DomainDetails> {
  protected readonly resourcePath = '';
  protected readonly objectType = DomainDetails;
  protected override siteRelated = false;
  protected override apiScope = ApiScopeEnum.Domain;

  getDomainSiteConnectionsPeriodical(): Observable<ConnectedSite[]> {
    return this.getPeriodicallyNonNull().pipe(map(details => details.getConnectedSites()));
  }
}

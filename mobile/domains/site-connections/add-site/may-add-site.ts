import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { SelectedDomainService } from '@common/backend/selected-entities';
import { Domain } from '@common/domains/domain';
import { DomainContainer } from '@common/domains/domain-container';
import { DomainDatasource } from '@common/domains/domain.datasource';
import { ApiYorbPermission } from '@common/wire/access';
import { NavigationService } from '@mobile/site/navigation.service';
import { map } from 'rxjs';

export function mayAddSite(domain?: Domain, domains?: DomainContainer) {
  return (
    !!domain?.hasPermission(ApiYorbPermission.CustomersDomainsExecuteAddSite) &&
    !!domains?.canDomainAddSiteConnections(domain.id)
  );
}

/**
 * Guard of the wizard that connects a site to the domain. Checks the permission again, because a link can open the
 * wizard directly.
 */
export const mayAddSiteGuard: CanActivateFn = () => {
  const domain = inject<SelectedDomainService<Domain>>(SelectedDomainService).getSelected();
  const overview = inject(Router).parseUrl(`/${inject(NavigationService).getBaseRoute()}site-connections/overview`);
  return inject(DomainDatasource)
    .getOnceRecent()
    .pipe(map(domains => mayAddSite(domain, domains) || overview));
};

import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { SelectedEntityService } from '@common/backend/selected-entity.service';
import { DomainDatasource } from '@common/domains/domain.datasource';
import { SiteDatasource } from '@common/sites/site.datasource';
import { getNavigationOutcome } from '@mobile/shell/navigation-outcome';
import { firstValueFrom } from 'rxjs';

export interface EntityToClose {
  id?: string;
  selectedEntityService: Pick<SelectedEntityService<{ id?: string }>, 'clearIfSelected'>;
  goToList: () => Promise<unknown>;
}

/**
 * Returns a function to call after the user has lost a site or a domain, for example by deleting it. The function opens
 * the list of sites or domains, but only if the user is still in that site or domain: otherwise, the user could lose
 * input on another page.
 */
export function injectCloseEntity() {
  const router = inject(Router);
  const datasources = [inject(SiteDatasource), inject(DomainDatasource)];
  const rootOf = (url: string) => url.split(/[/?#]/).slice(0, 3).join('/');
  const root = rootOf(router.url);
  return async ({ id, selectedEntityService, goToList }: EntityToClose) => {
    if (router.currentNavigation()) await firstValueFrom(getNavigationOutcome(router));
    selectedEntityService.clearIfSelected(id);
    // discards the cached lists, which still contain the lost site: a site list with a single site opens that site
    for (const datasource of datasources) datasource.forceRefresh();
    if (rootOf(router.url) === root) await goToList();
  };
}

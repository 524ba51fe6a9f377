import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { SelectedEntityService } from '@common/backend/selected-entity.service';
import { DomainDatasource } from '@common/domains/domain.datasource';
import { SiteDatasource } from '@common/sites/site.datasource';
import { getNavigationOutcome } from '@mobile/site/navigation-outcome';
import { firstValueFrom } from 'rxjs';

export interface GivenUp {
  id?: string;
  selectedEntityService: Pick<SelectedEntityService<{ id?: string }>, 'clearIfSelected'>;
  goToList: () => Promise<unknown>;
}

/**
 * For a page of a site or a domain that is not the person's any more once the page has done its work. Whoever is in it still is led
 * to the list; whoever has gone on to another one stays there, with what they are typing.
 */
export function injectGiveUp() {
  const router = inject(Router);
  const datasources = [inject(SiteDatasource), inject(DomainDatasource)];
  const rootOf = (url: string) => url.split(/[/?#]/).slice(0, 3).join('/');
  const root = rootOf(router.url);
  return async ({ id, selectedEntityService, goToList }: GivenUp) => {
    if (router.currentNavigation()) await firstValueFrom(getNavigationOutcome(router));
    selectedEntityService.clearIfSelected(id);
    // a list that still held it would lead straight back into it
    for (const datasource of datasources) datasource.forceRefresh();
    if (rootOf(router.url) === root) await goToList();
  };
}

import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { ApplicationCategoryEnum } from './application-category-enum';
import { ApplicationContainer } from './application-container';

/** What the site's networks are used for, and what is blocked on them. */
@Injectable({ providedIn: 'root' })
export class ApplicationCategoryUsageDatasource extends RestDatasource<ApplicationContainer> {
  protected readonly resourcePath = 'applicationCategoryUsage';
  protected readonly objectType = ApplicationContainer;

  updateNetworksApplicationBlockStatus(blockedNetworkIds: string[], unblockedNetworkIds: string[], category: ApplicationCategoryEnum, siteId?: string) {
    const networksApplicationBlockStatus = { applicationCategory: category.getId(), blockedNetworkIds, unblockedNetworkIds };
    const isDone = (usage?: ApplicationContainer) =>
      blockedNetworkIds.every(id => usage?.isBlockedOn(id, category) === true) && unblockedNetworkIds.every(id => usage?.isBlockedOn(id, category) === false);
    return this.executeAction({ prepareData: () => ({ networksApplicationBlockStatus }) }, { action: 'updateNetworksApplicationBlockStatus', siteId, isDone });
  }

  updateApplicationsBlockedForNetwork(networkId: string, blockedApplicationCategories: string[]) {
    const applicationsBlockedForNetwork = { networkId, blockedApplicationCategories };
    return this.executeAction({ prepareData: () => ({ applicationsBlockedForNetwork }) }, { action: 'updateApplicationsBlockedForNetwork' });
  }
}

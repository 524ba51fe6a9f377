import { inject, Injectable } from '@angular/core';
import { ReadOptions, RestDatasource } from '@common/backend/rest.datasource';
import { WirelessNetworkDatasource } from '@common/networks/wireless-network.datasource';
import { filter } from 'rxjs';

import { ApplicationCategoryEnum } from './application-category-enum';
import { ApplicationContainer } from './application-container';

/** Usage of the site's networks by application category, and the actions to block categories. */
@Injectable({ providedIn: 'root' })
export class ApplicationCategoryUsageDatasource extends RestDatasource<ApplicationContainer> {
  protected readonly resourcePath = 'applicationCategoryUsage';
  protected readonly objectType = ApplicationContainer;
  private readonly wirelessNetworkDatasource = inject(WirelessNetworkDatasource);

  updateNetworksApplicationBlockStatus(
    blockedNetworkIds: string[],
    unblockedNetworkIds: string[],
    category: ApplicationCategoryEnum,
    siteId?: string,
  ) {
    const networksApplicationBlockStatus = {
      applicationCategory: category.getId(),
      blockedNetworkIds,
      unblockedNetworkIds,
    };
    // if the response is lost, check the settings of the networks, not the usage: a blocked category has no traffic,
    // and the usage contains only categories with traffic
    const check = (options: ReadOptions) =>
      this.wirelessNetworkDatasource.getOnce(options).pipe(
        filter(networks => {
          const isBlockedOn = (id: string) => !!networks.getEntity(id)?.blockedApplications?.includes(category);
          return blockedNetworkIds.every(isBlockedOn) && !unblockedNetworkIds.some(isBlockedOn);
        }),
      );
    return this.executeAction(
      { prepareData: () => ({ networksApplicationBlockStatus }) },
      { action: 'updateNetworksApplicationBlockStatus', siteId, check },
    );
  }

  updateApplicationsBlockedForNetwork(networkId: string, blockedApplicationCategories: string[]) {
    const applicationsBlockedForNetwork = { networkId, blockedApplicationCategories };
    return this.executeAction(
      { prepareData: () => ({ applicationsBlockedForNetwork }) },
      { action: 'updateApplicationsBlockedForNetwork' },
    );
  }
}

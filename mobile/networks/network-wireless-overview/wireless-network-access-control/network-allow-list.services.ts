import { inject, Injectable } from '@angular/core';
import type { AllowList } from '@common/networks/allow-list';
import { AllowListDatasource } from '@common/networks/allow-list.datasource';
import { ExtendAllowListSearchService } from '@common/networks/extend-allow-list-search.service';
import { AllowedClientsAllowListBaseService } from '@mobile/blocks/allow-list/allowed-clients-allow-list-base.service';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';

// The allow list is saved immediately, not together with the network. Each response updates the copy in the editor.

@Injectable()
export class NetworkAllowedClientsAllowListService extends AllowedClientsAllowListBaseService {
  readonly baseStringKey = 'network-allow-list.';
  protected readonly allowListDatasource = inject(AllowListDatasource);
  private readonly goTo = injectGoTo();
  private readonly service = inject(WirelessNetworkService);

  get allowList() {
    return this.service.originalNetwork.allowList;
  }

  set allowList(allowList: AllowList | undefined) {
    this.service.updateAllowList(allowList);
  }

  goToExtendAllowList() {
    this.goTo('network-extend-allow-list');
  }
}

@Injectable()
export class NetworkExtendAllowListSearchService extends ExtendAllowListSearchService {
  readonly baseStringKey = 'network-allow-list.add-clients.';
  protected readonly allowListDatasource = inject(AllowListDatasource);
  private readonly service = inject(WirelessNetworkService);

  get allowList() {
    return this.service.originalNetwork.allowList!;
  }

  set allowList(allowList: AllowList) {
    this.service.updateAllowList(allowList);
  }

  getEntityName() {
    return this.service.network.getName();
  }
}

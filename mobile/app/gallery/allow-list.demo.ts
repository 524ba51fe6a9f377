import { Component, inject, Injectable } from '@angular/core';
import { AllowList, AllowListClient, AllowListReply } from '@common/networks/allow-list';
import { AllowListDatasource, AllowListResponse } from '@common/networks/allow-list.datasource';
import { ExtendAllowListSearchService } from '@common/networks/extend-allow-list-search.service';
import { ApiAllowListState } from '@common/wire/networks';
import { AllowedClientsAllowListBaseService } from '@mobile/blocks/allow-list/allowed-clients-allow-list-base.service';
import { AllowedClientsAllowListComponent } from '@mobile/blocks/allow-list/allowed-clients-allow-list.component';
import { ExtendAllowListSearchComponent } from '@mobile/blocks/allow-list/extend-allow-list-search.component';
import { NEVER, Observable, of, startWith } from 'rxjs';

const CLIENTS = ['Camera in the yard', 'Printer in the hall', 'Till'].map((clientName, at) => ({
  clientName,
  macAddress: `02:00:00:00:00:0${at}`,
  isWatchlisted: at === 1,
}));

/** Returns sample data instead of requesting the allow list from the server. */
@Injectable()
class DemoDatasource extends AllowListDatasource {
  found: AllowListReply = { isExtendAllowListEnabled: true };

  override getPeriodicallyNonNull(): Observable<AllowListResponse> {
    return NEVER.pipe(startWith(new AllowListResponse(this.found)));
  }

  override getOnce() {
    return of(new AllowListResponse(this.found));
  }

  override setExtendMode() {
    return of(new AllowList(this.found));
  }

  override addToAllowList() {
    return of(new AllowListResponse(this.found));
  }
}

@Injectable()
class FullList extends AllowedClientsAllowListBaseService {
  readonly baseStringKey: string = 'network-allow-list.';
  protected readonly allowListDatasource = inject(DemoDatasource);
  allowList = new AllowList({ allowedClients: CLIENTS, allowListState: ApiAllowListState.Allowed });

  override get canAddNewClients() {
    return true;
  }

  override get hasSlidableItems() {
    return true;
  }

  override getRemoveFromAllowListObservable({ id }: AllowListClient) {
    return of(
      new AllowListResponse({
        allowedClients: CLIENTS.filter(
          ({ macAddress }) =>
            macAddress !== id && this.allowList.allowedClients.some(client => client.id === macAddress),
        ),
      }),
    );
  }

  goToExtendAllowList() {}
}

@Injectable()
class EmptyList extends FullList {
  override readonly baseStringKey = 'wired-port-allow-list.';
  override allowList = new AllowList({});

  override get canAddNewClients() {
    return false;
  }
}

@Injectable()
class Search extends ExtendAllowListSearchService {
  readonly baseStringKey = 'network-allow-list.add-clients.';
  protected readonly allowListDatasource = inject(DemoDatasource);
  allowList = new AllowList({});

  getEntityName() {
    return 'Staff';
  }
}

/** A search that has found several clients, for an allow list with room for only one more. */
@Injectable()
class SearchWithResults extends Search {
  constructor() {
    super();
    this.allowListDatasource.found = {
      isExtendAllowListEnabled: true,
      availableClients: CLIENTS,
      allowedClients: [{ macAddress: '02:00:00:00:00:09' }],
      maxAllowedClients: 2,
    };
  }
}

@Component({
  selector: 'app-full-allow-list-demo',
  imports: [AllowedClientsAllowListComponent],
  providers: [DemoDatasource, { provide: AllowedClientsAllowListBaseService, useClass: FullList }],
  template: '<app-allowed-clients-allow-list />',
})
class FullListDemo {}

@Component({
  selector: 'app-empty-allow-list-demo',
  imports: [AllowedClientsAllowListComponent],
  providers: [DemoDatasource, { provide: AllowedClientsAllowListBaseService, useClass: EmptyList }],
  template: '<app-allowed-clients-allow-list />',
})
class EmptyListDemo {}

@Component({
  selector: 'app-allow-list-search-demo',
  imports: [ExtendAllowListSearchComponent],
  providers: [DemoDatasource, { provide: ExtendAllowListSearchService, useClass: Search }],
  template: '<app-extend-allow-list-search />',
})
class SearchDemo {}

@Component({
  selector: 'app-allow-list-finds-demo',
  imports: [ExtendAllowListSearchComponent],
  providers: [DemoDatasource, { provide: ExtendAllowListSearchService, useClass: SearchWithResults }],
  template: '<app-extend-allow-list-search />',
})
class SearchResultsDemo {}

/** Each component normally fills a page, so each one gets a box with a fixed height here. */
@Component({
  selector: 'app-allow-list-demo',
  imports: [EmptyListDemo, SearchResultsDemo, FullListDemo, SearchDemo],
  template: `
    <app-full-allow-list-demo />
    <app-empty-allow-list-demo />
    <app-allow-list-search-demo />
    <app-allow-list-finds-demo />
  `,
  styles: `
    :host > * {
      display: flex;
      flex-direction: column;
      position: relative;
      height: 480px;
      border-bottom: 1px solid var(--qv-line);
    }
  `,
})
export default class AllowListDemo {}

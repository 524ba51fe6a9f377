import { Component, inject } from '@angular/core';
import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { ApplicationCategoryUsageDatasource } from '@common/applications/application-category-usage.datasource';
import { ApplicationContainerService } from '@common/applications/application-container.service';
import { ApplicationsConfigDatasource } from '@common/applications/applications-config.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ClientDetails } from '@common/clients/client-details';
import { ReplacePipe } from '@common/core/replace.pipe';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { ApplicationListComponent } from '@mobile/blocks/usage/application-list.component';
import { ApplicationPieChartComponent } from '@mobile/blocks/usage/application-pie-chart.component';
import { SummaryTrafficCounterComponent } from '@mobile/blocks/usage/summary-traffic-counter.component';
import { InactiveClientError } from '@mobile/shell/inactive-client-error';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { allOf, injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { ClientListService } from '@mobile/site/client-list.service';
import { takeWhile } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The navigation state that selects one of several connections. */
export interface ClientStatsNavigationState {
  connectionIndex: number;
}

/** The traffic of one connection in the last 24 hours, by application category. */
@Component({
  selector: 'app-client-stats',
  imports: [
    PAGE_PARTS,
    ApplicationListComponent,
    ApplicationPieChartComponent,
    ReplacePipe,
    SummaryTrafficCounterComponent,
  ],
  templateUrl: './client-stats.page.html',
})
export class ClientStatsPage {
  private readonly clientListService = inject(ClientListService);
  private readonly applicationContainerService = inject(ApplicationContainerService);
  private readonly applicationCategoryUsageDatasource = inject(ApplicationCategoryUsageDatasource);
  private readonly applicationsConfigDatasource = inject(ApplicationsConfigDatasource);
  private readonly navController = inject(NavController);
  private readonly siteId = inject(SelectedSiteService).getSelectedId() ?? '';
  private readonly connectionIndex = injectNavigationState<ClientStatsNavigationState>().connectionIndex ?? 0;

  protected readonly headerOptions = {
    headerTitleKey: 'client-stats.title',
    backButtonDefaultHref: sitePath(this.siteId, 'tabs', 'clients', 'client-list'),
  };
  protected readonly nonClickableCategoryIds = [String(ApplicationCategoryEnum.OTHER.getId())];
  protected client?: ClientDetails;
  protected isApplicationCategorizationEnabled?: boolean;
  private readonly screen = injectScreenVisibility();
  protected readonly loadState = allOf(
    this.screen.readOnEntry(
      () => this.applicationsConfigDatasource.getOnce(),
      response =>
        (this.isApplicationCategorizationEnabled =
          response.getConfiguration().isApplicationCategorizationEnabled === true),
    ),
    this.screen.watch(this.applicationCategoryUsageDatasource),
  );

  constructor() {
    this.screen.whileVisible(() =>
      this.clientListService.getSelectedClient().subscribe(client => this.showClient(client)),
    );
    this.screen.whileVisible(() => this.readUsage());
  }

  protected get connection() {
    return this.client?.clientConnections[this.connectionIndex];
  }

  /** Whether the data is still loading. Also true while the server has no statistics yet, as for a new site. */
  protected get isLoading() {
    const container = this.applicationContainerService.getApplicationContainer();
    return (
      !this.connection ||
      this.isApplicationCategorizationEnabled === undefined ||
      !container ||
      container.isPendingAvailability()
    );
  }

  protected get canShowPieChart() {
    const { connection, client } = this;
    return (
      !!client?.isWireless &&
      !!this.isApplicationCategorizationEnabled &&
      !!connection?.applicationUsageSortedList.length &&
      connection.totalDataTransferred.getValueInBytes() > 0
    );
  }

  private readUsage() {
    const cached = this.applicationContainerService.getApplicationContainer();
    if (cached && !cached.isPendingAvailability()) return undefined;
    return this.applicationCategoryUsageDatasource
      .getPeriodicallyNonNull()
      .pipe(takeWhile(container => container.isPendingAvailability(), true))
      .subscribe(container => this.applicationContainerService.setApplicationContainer(container));
  }

  protected onApplicationSelected(categoryId: string) {
    const isKnown = this.connection?.applicationUsageSortedList.some(({ id }) => id === categoryId);
    if (isKnown)
      void this.navController.navigateForward(
        sitePath(this.siteId, 'applications', 'application-details', categoryId),
        { state: { clientId: this.client?.id, connectionIndex: this.connectionIndex } },
      );
  }

  private showClient(client?: ClientDetails) {
    // ignore other clients: the selected client changes if the user opens the page of another client from here
    if (this.client && client?.id !== this.client.id) return;
    // if the connection has been closed, keep displaying its last values
    if (client?.clientConnections[this.connectionIndex]) this.client = client;
    else if (!this.client) throw new InactiveClientError(client, this.siteId);
  }
}

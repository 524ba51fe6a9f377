import { Component, inject } from '@angular/core';
import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { ApplicationCategoryUsageDatasource } from '@common/applications/application-category-usage.datasource';
import { ApplicationContainerService } from '@common/applications/application-container.service';
import { ApplicationsConfigDatasource } from '@common/applications/applications-config.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ClientDetails } from '@common/clients/client-details';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { ReplacePipe } from '@common/core/replace.pipe';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { PendingStateComponent } from '@mobile/blocks/pending-state.component';
import { ApplicationListComponent } from '@mobile/blocks/usage/application-list.component';
import { ApplicationPieChartComponent } from '@mobile/blocks/usage/application-pie-chart.component';
import { SummaryTrafficCounterComponent } from '@mobile/blocks/usage/summary-traffic-counter.component';
import { InactiveClientError } from '@mobile/shell/inactive-client-error';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { injectShownScreen } from '@mobile/shell/shown-screen';
import { ClientListService } from '@mobile/site/client-list.service';
import { TranslatePipe } from '@ngx-translate/core';
import { Subscription, takeWhile } from 'rxjs';

/** The state with which the page opens for one of several connections. */
export interface ClientStatsNavigationState {
  connectionIndex: number;
}

/** What one connection of a client has transferred in the last day, and what for. */
@Component({
  selector: 'app-client-stats',
  imports: [ApplicationListComponent, ApplicationPieChartComponent, HeaderComponent, IonContent, PendingStateComponent, ReplacePipe, SummaryTrafficCounterComponent, TranslatePipe],
  templateUrl: './client-stats.page.html',
})
export class ClientStatsPage {
  private readonly clientListService = inject(ClientListService);
  private readonly applicationContainerService = inject(ApplicationContainerService);
  private readonly applicationCategoryUsageDatasource = inject(ApplicationCategoryUsageDatasource);
  private readonly applicationsConfigDatasource = inject(ApplicationsConfigDatasource);
  private readonly navController = inject(NavController);
  private readonly logger = inject(Logger);
  private readonly siteId = inject(SelectedSiteService).getSelectedId() ?? '';
  private readonly connectionIndex = injectNavigationState<ClientStatsNavigationState>().connectionIndex ?? 0;

  protected readonly headerOptions = { headerTitleKey: 'client-stats.title', backButtonDefaultHref: sitePath(this.siteId, 'tabs', 'clients', 'client-list') };
  protected readonly nonClickableCategoryIds = [String(ApplicationCategoryEnum.OTHER.getId())];
  protected client?: ClientDetails;
  protected isApplicationCategorizationEnabled?: boolean;
  protected hasFailed = false;
  /** Reads all that the page shows. */
  protected readonly start: () => void;

  constructor() {
    this.start = injectShownScreen().whileShown(() => this.read());
  }

  protected get connection() {
    return this.client?.clientConnections[this.connectionIndex];
  }

  /** The service needs a while until it has figures of a site. */
  protected get isLoading() {
    const container = this.applicationContainerService.getApplicationContainer();
    return !this.connection || this.isApplicationCategorizationEnabled === undefined || !container || container.isPendingAvailability();
  }

  protected get canShowPieChart() {
    const { connection, client } = this;
    return !!client?.isWireless && !!this.isApplicationCategorizationEnabled && !!connection?.applicationUsageSortedList.length && connection.totalDataTransferred.getValueInBytes() > 0;
  }

  private read() {
    const running = new Subscription();
    this.hasFailed = false;
    const onFailure = (error: unknown) => {
      this.logger.error(describeError(error));
      this.hasFailed = true;
    };
    running.add(this.clientListService.getSelectedClient().subscribe(client => this.showClient(client)));
    running.add(
      this.applicationsConfigDatasource.getOnce().subscribe({
        next: response => (this.isApplicationCategorizationEnabled = response.getConfiguration().isApplicationCategorizationEnabled === true),
        error: onFailure,
      }),
    );
    const held = this.applicationContainerService.getApplicationContainer();
    if (held && !held.isPendingAvailability()) return running;
    running.add(
      this.applicationCategoryUsageDatasource
        .getPeriodicallyNonNull()
        .pipe(takeWhile(container => container.isPendingAvailability(), true))
        .subscribe(container => this.applicationContainerService.setApplicationContainer(container)),
    );
    running.add(this.applicationCategoryUsageDatasource.getReadFailedObservable().subscribe(onFailure));
    return running;
  }

  protected onApplicationSelected(categoryId: string) {
    const isKnown = this.connection?.applicationUsageSortedList.some(({ id }) => id === categoryId);
    if (isKnown) void this.navController.navigateForward(sitePath(this.siteId, 'applications', 'application-details', categoryId), { state: { clientId: this.client?.id, connectionIndex: this.connectionIndex } });
  }

  private showClient(client?: ClientDetails) {
    // a connection that ends keeps its last figures; another client may be open above this one
    if (this.client && client?.id !== this.client.id) return;
    if (client?.clientConnections[this.connectionIndex]) this.client = client;
    else if (!this.client) throw new InactiveClientError(client, this.siteId);
  }
}

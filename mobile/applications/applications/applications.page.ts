import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { ApplicationCategoryUsage } from '@common/applications/application-category-usage';
import { ApplicationCategoryUsageDatasource } from '@common/applications/application-category-usage.datasource';
import { ApplicationContainer } from '@common/applications/application-container';
import { ApplicationContainerService } from '@common/applications/application-container.service';
import { ApplicationsConfigDatasource } from '@common/applications/applications-config.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { DataSize } from '@common/core/data-size';
import { ReplacePipe } from '@common/core/replace.pipe';
import { Site } from '@common/sites/site';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import type { SelectItem } from '@mobile/blocks/fields/select-block.component';
import { showMoreMenu } from '@mobile/blocks/more-menu-pop-over.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { ApplicationListComponent } from '@mobile/blocks/usage/application-list.component';
import { ApplicationPieChartComponent } from '@mobile/blocks/usage/application-pie-chart.component';
import { SummaryTrafficCounterComponent } from '@mobile/blocks/usage/summary-traffic-counter.component';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The navigation state that opens the page for one network. */
export interface ApplicationsNavigationState {
  networkSsid: string;
}

const { ALL_NETWORKS_FILTER } = ApplicationContainerService;
const ALL_NETWORKS: SelectItem = { id: ALL_NETWORKS_FILTER, value: 'applications.filter-all-networks' };

/** The traffic of each application category, on all networks or on one. */
@Component({
  selector: 'app-applications',
  imports: [
    PAGE_PARTS,
    ApplicationListComponent,
    ApplicationPieChartComponent,
    FormsModule,
    ReplacePipe,
    SubBannerComponent,
    SummaryTrafficCounterComponent,
  ],
  templateUrl: './applications.page.html',
})
export class ApplicationsPage {
  private readonly applicationCategoryUsageDatasource = inject(ApplicationCategoryUsageDatasource);
  private readonly applicationsConfigDatasource = inject(ApplicationsConfigDatasource);
  private readonly applicationContainerService = inject(ApplicationContainerService);
  protected readonly capabilitiesService = inject(CapabilitiesService);
  private readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);
  private readonly translateService = inject(TranslateService);
  private readonly site = inject<SelectedSiteService<Site>>(SelectedSiteService).getSelected();
  private readonly sitePath = sitePath(this.site?.id);

  protected readonly headerOptions = {
    headerTitleKey: 'applications.title',
    backButtonDefaultHref: `${this.sitePath}/home`,
    hasAlertsButton: true,
  };
  protected readonly nonClickableCategoryIds = [String(ApplicationCategoryEnum.OTHER.getId())];
  protected readonly hasApplicationsVisibility = !!this.site?.capabilities.hasApplicationsVisibilityCapability;
  protected filterList: SelectItem[] = [ALL_NETWORKS];
  /** The name of a network, or `ALL_NETWORKS_FILTER`. */
  protected selectedFilter = injectNavigationState<ApplicationsNavigationState>().networkSsid ?? ALL_NETWORKS_FILTER;
  protected isApplicationCategorizationEnabled = false;
  protected totalDataTransferred = new DataSize();
  protected totalDataDownloaded = new DataSize();
  protected totalDataUploaded = new DataSize();
  private usages: ApplicationCategoryUsage[] = [];
  private usagesWithoutWired: ApplicationCategoryUsage[] = [];
  protected isLoading = true;
  private readonly screen = injectScreenVisibility();
  protected readonly loadState = this.screen.read(this.applicationCategoryUsageDatasource, container => {
    this.applicationContainerService.setApplicationContainer(container);
    this.refreshValues(container);
  });

  constructor() {
    const cached = this.applicationContainerService.getApplicationContainer();
    if (cached) this.refreshValues(cached);
    this.screen.read(
      this.applicationsConfigDatasource,
      response =>
        (this.isApplicationCategorizationEnabled =
          response.getConfiguration().isApplicationCategorizationEnabled === true),
    );
  }

  protected get selectedFilterName() {
    return this.selectedFilter === ALL_NETWORKS_FILTER ? ALL_NETWORKS.value : this.selectedFilter;
  }

  protected get applicationUsageSortedList() {
    const { isSiteWirelessOnly, isAdvancedGatewayConfigurationSupported } = this.capabilitiesService;
    return isSiteWirelessOnly || isAdvancedGatewayConfigurationSupported ? this.usagesWithoutWired : this.usages;
  }

  protected get canShowList() {
    return this.hasApplicationsVisibility && this.isApplicationCategorizationEnabled;
  }

  protected get canShowPieChart() {
    return (
      this.canShowList && this.applicationUsageSortedList.length > 0 && this.totalDataTransferred.getValueInBytes() > 0
    );
  }

  protected onFilterChange(filter: string) {
    this.selectedFilter = filter;
    const container = this.applicationContainerService.getApplicationContainer();
    if (container) this.refreshValues(container);
  }

  protected onApplicationSelected(categoryId: string) {
    if (!this.applicationUsageSortedList.some(({ id }) => id === categoryId)) return;
    const state = { networkId: this.selectedFilter, networkName: this.selectedFilterName };
    void this.navController.navigateForward(
      `${this.sitePath}/applications/application-details/${encodeURIComponent(categoryId)}`,
      { state },
    );
  }

  protected onMoreActions(event: Event) {
    const label = this.translateService.instant('applications.more-actions.visibility-and-control') as string;
    void showMoreMenu(
      this.popoverController,
      [{ id: 0, label, route: `${this.sitePath}/applications/application-visibility-and-control` }],
      event,
    );
  }

  private refreshValues(container: ApplicationContainer) {
    this.isLoading = container.isPendingAvailability();
    if (this.isLoading) return;
    const networks = container.getNetworkSsidList().filter(name => name && name !== 'null');
    // create a new list only if there is a new network, so that polling doesn't redraw the select field
    if (networks.some(name => !this.filterList.some(({ id }) => id === name))) {
      const items = networks.map(name => ({ id: name, value: name })).sort((a, b) => a.value.localeCompare(b.value));
      this.filterList = [ALL_NETWORKS, ...items];
    }
    if (!this.filterList.some(({ id }) => id === this.selectedFilter)) this.selectedFilter = ALL_NETWORKS_FILTER;

    const { selectedFilter } = this;
    if (selectedFilter === ALL_NETWORKS_FILTER) {
      this.totalDataTransferred = container.getTotalDataTransferredAllNetworks();
      this.totalDataDownloaded = container.getTotalDataDownloadedAllNetworks();
      this.totalDataUploaded = container.getTotalDataUploadedAllNetworks();
      this.usages = container.getApplicationUsageSortedListAllNetworks();
      this.usagesWithoutWired = container.getApplicationUsageSortedListWithoutWired();
      for (const usage of this.usages) usage.setApplicationStatus();
    } else {
      this.totalDataTransferred = container.getTotalDataTransferred(selectedFilter);
      this.totalDataDownloaded = container.getTotalDataDownloaded(selectedFilter);
      this.totalDataUploaded = container.getTotalDataUploaded(selectedFilter);
      this.usages = this.usagesWithoutWired = container
        .getApplicationUsageSortedList(selectedFilter)
        .filter(usage => !usage.isWiredCategory());
      for (const usage of this.usages) usage.setApplicationStatus(selectedFilter);
    }
  }
}

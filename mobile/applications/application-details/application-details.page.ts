import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { ApplicationCategoryUsage } from '@common/applications/application-category-usage';
import { ApplicationCategoryUsageDatasource } from '@common/applications/application-category-usage.datasource';
import { ApplicationContainer } from '@common/applications/application-container';
import { ApplicationContainerService } from '@common/applications/application-container.service';
import { ApplicationUsage } from '@common/applications/application-usage';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ClientDetails } from '@common/clients/client-details';
import { ClientDetailsDatasource } from '@common/clients/client-details.datasource';
import { compareByName } from '@common/core/comparators';
import { ReplacePipe } from '@common/core/replace.pipe';
import { WirelessNetwork } from '@common/networks/wireless-network';
import { WirelessNetworkDatasource } from '@common/networks/wireless-network.datasource';
import { EffectivePolicySchedule } from '@common/policies/effective-policy-schedule';
import { PolicyNamePipe } from '@common/policies/policy.pipes';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { BasicBarChart } from '@mobile/blocks/usage/basic-bar-chart.component';
import { SummaryTrafficCounterComponent } from '@mobile/blocks/usage/summary-traffic-counter.component';
import { InactiveClientError } from '@mobile/shell/inactive-client-error';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { reuseWhileSaving, SaveOnChange } from '@mobile/shell/save-on-change';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { PoliciesRoutePathEnum, PolicyDetailsRoutePathEnum } from '@mobile/site/route-paths';
import { TranslateService } from '@ngx-translate/core';
import { debounceTime, forkJoin, map, Observable, of, tap } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { ClientUsageListComponent } from '../client-usage-list.component';

/**
 * What the page is about: a network (`networkId` is its SSID), or one connection of a client. Without `networkId` and
 * `clientId`, the page is about the whole site.
 */
export interface ApplicationDetailsNavigationState {
  networkId: string;
  networkName: string;
  clientId: string;
  connectionIndex: number;
}

/** Whether the category is allowed, by network id. */
type NetworkAccess = ReadonlyMap<string, boolean>;

const { ALL_NETWORKS_FILTER } = ApplicationContainerService;
/** Toggles that the user changes in quick succession are saved together. */
const DEBOUNCE_MILLIS = 2000;

/** One application category: its traffic, the clients that use it, and the networks that allow it. */
@Component({
  selector: 'app-application-details',
  imports: [
    PAGE_PARTS,
    BasicBarChart,
    ClientUsageListComponent,
    PolicyNamePipe,
    ReplacePipe,
    SubBannerComponent,
    SummaryTrafficCounterComponent,
    ToggleBlockComponent,
  ],
  templateUrl: './application-details.page.html',
  styleUrl: './application-details.page.scss',
})
export class ApplicationDetailsPage {
  private readonly applicationCategoryUsageDatasource = inject(ApplicationCategoryUsageDatasource);
  private readonly clientDetailsDatasource = inject(ClientDetailsDatasource);
  private readonly wirelessNetworkDatasource = inject(WirelessNetworkDatasource);
  protected readonly capabilitiesService = inject(CapabilitiesService);
  protected readonly canUpdateAccess = injectPermission(
    ApiSitePermission.ApplicationCategoryUsageExecuteUpdateNetworksApplicationBlockStatus,
  );
  private readonly navController = inject(NavController);
  private readonly translateService = inject(TranslateService);
  private readonly siteId = inject(SelectedSiteService).getSelectedId() ?? '';
  private readonly sitePath = sitePath(this.siteId);
  private readonly state = injectNavigationState<ApplicationDetailsNavigationState>();

  protected readonly applicationId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  protected readonly applicationEnum = ApplicationCategoryEnum.fromId(this.applicationId);
  protected readonly isWired = this.applicationEnum === ApplicationCategoryEnum.WIRED;
  protected readonly isPreFilteredOnClient = !!this.state.clientId;
  protected readonly preFilteredNetworkId = this.state.networkId ?? ALL_NETWORKS_FILTER;
  protected readonly preFilteredNetworkName =
    this.state.networkName ??
    (this.preFilteredNetworkId === ALL_NETWORKS_FILTER
      ? 'applications.filter-all-networks'
      : this.preFilteredNetworkId);
  protected readonly headerOptions = {
    headerTitleKey: this.applicationEnum?.getStr(),
    backButtonDefaultHref: `${this.sitePath}/home`,
    hasAlertsButton: true,
  };

  protected client?: ClientDetails;
  protected application?: ApplicationCategoryUsage;
  protected topApps: { applicationName: string; dataTransferredInBytes: number }[] = [];
  protected effectivePolicies: EffectivePolicySchedule[] = [];
  private isBlockable = false;
  protected networksSortedList: WirelessNetwork[] = [];
  /** Whether the user has expanded the list to show all networks. */
  protected areAllNetworksShown = false;
  protected readonly access = reuseWhileSaving(
    `application ${this.applicationId}`,
    () =>
      new SaveOnChange<NetworkAccess>((access, stored) => this.updateNetworkApplicationAccess(access, stored), {
        rateLimit: debounceTime(DEBOUNCE_MILLIS),
        reload: () =>
          this.wirelessNetworkDatasource
            .getOnce({ siteId: this.siteId })
            .pipe(map(networks => this.accessOf(networks.getSortedEntities()))),
      }),
  );
  protected isRead = false;
  protected readonly loadState = injectScreenVisibility().readOnEntry(
    () =>
      forkJoin({
        container: this.applicationCategoryUsageDatasource.getOnce(),
        client: this.state.clientId
          ? this.clientDetailsDatasource.getClientDetailsWithNull(this.state.clientId)
          : of(undefined),
        // show the access now: if a save ends before the other responses arrive, this response is older than the save
        networks: this.wirelessNetworkDatasource
          .getOnce()
          .pipe(tap(networks => (this.access.stored = this.accessOf(networks.getSortedEntities())))),
      }),
    ({ container, client, networks }) => {
      this.isRead = true;
      this.refreshValues(container, client);
      this.showNetworks([...networks.getSortedEntities()]);
    },
  );

  protected get isAppBlockable() {
    return this.capabilitiesService.isApplicationBlockingSupported && this.isBlockable;
  }

  /**
   * The networks to list: usually all. Only if the site doesn't support policies and the user has opened the page for
   * one network, this is the only network until the user expands the list.
   */
  protected get shownNetworks() {
    const isShort =
      !this.areAllNetworksShown &&
      !this.capabilitiesService.isPoliciesSupported &&
      this.preFilteredNetworkId !== ALL_NETWORKS_FILTER;
    return isShort ? this.networksSortedList.slice(0, 1) : this.networksSortedList;
  }

  protected get categoryUnlockableText() {
    return this.applicationEnum === ApplicationCategoryEnum.UNKNOWN
      ? 'application-details.category-unblockable-unknown'
      : 'application-details.category-unblockable';
  }

  /** Opens the policy that controls the category. If several policies do, opens the list of policies. */
  protected goToPolicy() {
    const [first, ...others] = this.effectivePolicies;
    const policiesPath = `${this.sitePath}/policies`;
    const state = others.length
      ? {
          application: {
            id: this.applicationId,
            name: this.translateService.instant(this.applicationEnum?.getStr() ?? '') as string,
          },
        }
      : undefined;
    const detailsPath =
      first && !others.length
        ? `${policiesPath}/${PoliciesRoutePathEnum.DETAILS}/${encodeURIComponent(first.policy.id)}/${PolicyDetailsRoutePathEnum.DETAILS}`
        : '';
    void this.navController.navigateForward(detailsPath || `${policiesPath}/${PoliciesRoutePathEnum.LIST}`, { state });
  }

  protected onApplicationAccessChanged(networkId: string, isAllowed: boolean) {
    this.access.change(new Map(this.access.value).set(networkId, isAllowed));
  }

  private refreshValues(container: ApplicationContainer, client?: ClientDetails | null) {
    const { applicationEnum } = this;
    const onSite = applicationEnum && container.getApplication(applicationEnum);
    this.isBlockable = !!onSite?.isBlockable();
    this.effectivePolicies = applicationEnum
      ? container.getEffectivePoliciesByApplicationCategory(applicationEnum)
      : [];
    if (this.isPreFilteredOnClient) {
      if (!client && !this.client) throw new InactiveClientError(undefined, this.siteId);
      this.client = client ?? this.client;
      const connection = this.client?.clientConnections[this.state.connectionIndex ?? 0];
      this.application =
        connection?.applicationUsageSortedList.find(({ id }) => id === this.applicationId) ?? this.application;
    } else {
      this.application =
        this.preFilteredNetworkId === ALL_NETWORKS_FILTER
          ? onSite
          : applicationEnum && container.getApplicationByNetwork(applicationEnum, this.preFilteredNetworkId);
    }
    const unknown = this.translateService.instant(ApplicationCategoryEnum.UNKNOWN.getStr()) as string;
    this.topApps = (this.application?.getTopApplications() ?? [])
      .map(({ applicationName, dataTransferredInBytes }) => ({
        applicationName: applicationName === ApplicationUsage.UNKNOWN_NAME ? unknown : applicationName,
        dataTransferredInBytes,
      }))
      .sort((a, b) => b.dataTransferredInBytes - a.dataTransferredInBytes);
  }

  private showNetworks(networks: WirelessNetwork[]) {
    const isChosen = ({ ssid }: WirelessNetwork) => Number(ssid === this.preFilteredNetworkId);
    this.networksSortedList = networks.sort((a, b) => isChosen(b) - isChosen(a) || compareByName(a, b));
  }

  /** Sends only the networks whose access has changed. */
  private updateNetworkApplicationAccess(access: NetworkAccess, stored: NetworkAccess = new Map()): Observable<void> {
    const changed = [...access].filter(([id, isAllowed]) => stored.get(id) !== isAllowed);
    if (!changed.length) return of(undefined);
    const idsOf = (isAllowed: boolean) => changed.filter(([, state]) => state === isAllowed).map(([id]) => id);
    // pass the site: the request is delayed, and the user may have opened another site
    return this.applicationCategoryUsageDatasource
      .updateNetworksApplicationBlockStatus(idsOf(false), idsOf(true), this.applicationEnum!, this.siteId)
      .pipe(map(() => undefined));
  }

  private accessOf(networks: readonly WirelessNetwork[]): NetworkAccess {
    return new Map(
      networks.map(({ id, blockedApplications }) => [
        id,
        !blockedApplications?.some(category => category.getId() === this.applicationId),
      ]),
    );
  }
}

import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { NetworkTopologyEnum } from '@common/access/network-topology-enum';
import { PermissionsService } from '@common/access/permissions.service';
import { ApplicationCategoryUsageDatasource } from '@common/applications/application-category-usage.datasource';
import { ApplicationContainer } from '@common/applications/application-container';
import { ApplicationsConfigDatasource } from '@common/applications/applications-config.datasource';
import { ClientListEntry } from '@common/clients/client-list-entry';
import { AppLocale } from '@common/core/app-locale';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { describeError } from '@common/core/describe-error';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { ListFilter } from '@common/core/list-filter';
import { Logger } from '@common/core/logger';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { ReplacePipe } from '@common/core/replace.pipe';
import { NetworkTypeEnum } from '@common/networks/network-type-enum';
import type { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import { type WiredNetworkContainer, WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import type { WirelessNetwork } from '@common/networks/wireless-network';
import type { Policy } from '@common/policies/policy';
import { PolicyDisplayText } from '@common/policies/policy-display-text';
import { ScheduleStateEnum } from '@common/schedules/schedule-state-enum';
import { ScheduleTypeEnum } from '@common/schedules/schedule-type-enum';
import type { SiteSchedule } from '@common/schedules/site-schedule';
import { LandingPageDatasource } from '@common/sites/landing-page.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { NetworkListPageBase } from '@mobile/blocks/network-list-page-base';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { ClientListService } from '@mobile/site/client-list.service';
import { NetworkService } from '@mobile/site/network.service';
import { NetworksRoutePathEnum, PoliciesRoutePathEnum, PolicyDetailsRoutePathEnum } from '@mobile/site/route-paths';
import { catchError, EMPTY, merge, Observable, startWith, Subscription, tap } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** Networks that share a VLAN. They are shown and expanded together. */
interface NetworkCard {
  id: string;
  wireless: WirelessNetwork[];
  wired?: WiredNetworkEntity;
  /** The VLAN of the wireless networks, on sites that don't show wired networks. */
  footer?: string;
}

/** The wired and wireless networks of the site. */
@Component({
  selector: 'app-networks-list',
  imports: [PAGE_PARTS, EmptyStateComponent, NavigationTabsComponent, NgTemplateOutlet],
  templateUrl: './networks-list.page.html',
  styleUrl: './networks-list.page.scss',
})
export class NetworksListPage extends NetworkListPageBase {
  private readonly applicationCategoryUsageDatasource = inject(ApplicationCategoryUsageDatasource);
  private readonly applicationsConfigDatasource = inject(ApplicationsConfigDatasource);
  private readonly clientListService = inject(ClientListService);
  private readonly landingPageDatasource = inject(LandingPageDatasource);
  private readonly logger = inject(Logger);
  private readonly navController = inject(NavController);
  private readonly networkService = inject(NetworkService);
  private readonly permissionsService = inject(PermissionsService);
  private readonly screen = injectScreenVisibility();
  private readonly replacePipe = new ReplacePipe();
  private readonly labelClient = inject(PluralService).createPluralMapping('networks-list.label-client');

  protected readonly selectedTabId = NetworksRoutePathEnum.LAN;
  protected readonly poor = HealthSeverityEnum.POOR;
  cards?: NetworkCard[];
  protected readonly loadState = this.screen.watch(inject(WiredNetworkDatasource));
  wirelessCount = 0;
  networkTopology?: NetworkTopologyEnum;
  shouldAddWireless = true;
  private hasRoom = false;
  private isWithoutWirelessNetwork = false;
  expandedId = '';
  private applicationsInfo = new ApplicationContainer();
  private applicationsReading = Subscription.EMPTY;
  isApplicationCategorizationEnabled = true;

  constructor() {
    super();
    // the capabilities decide which networks are shown and how many can be added
    const changes = merge(
      this.capabilities.isCapabilitiesInitializedObservable(),
      this.networkService.getWiredNetworkContainerPeriodically(),
    ).pipe(startWith(undefined));
    this.screen.whileVisible(() =>
      changes.subscribe(() => {
        const container = this.networkService.getCachedWiredNetworkContainer();
        if (container) this.initNetworkValues(container);
      }),
    );
    this.screen.read(
      this.landingPageDatasource,
      record => (this.isWithoutWirelessNetwork = record.getLandingPage().noWirelessNetwork),
    );
  }

  get canAddNetwork() {
    return this.hasRoom && this.permissionsService.has(ApiSitePermission.NetworkCreateAll);
  }

  get showNoWirelessNetworksWarning() {
    return this.isWithoutWirelessNetwork && this.networkTopology === NetworkTopologyEnum.WIRELESS_AND_WIRED;
  }

  get showNetworkEmptyList() {
    return this.networkTopology === NetworkTopologyEnum.WIRELESS && !this.wirelessCount;
  }

  addNetwork() {
    const isWireless =
      this.networkTopology === NetworkTopologyEnum.WIRELESS ||
      (this.networkTopology !== NetworkTopologyEnum.WIRED && this.shouldAddWireless);
    if (this.canAddNetwork)
      void this.navController.navigateForward(
        this.getPath(
          'network',
          isWireless ? NetworksRoutePathEnum.WIRELESS_OVERVIEW : NetworksRoutePathEnum.WIRED_OVERVIEW,
        ),
      );
  }

  networkSelected(id: string, isWireless: boolean) {
    const editor = isWireless ? NetworksRoutePathEnum.WIRELESS_OVERVIEW : NetworksRoutePathEnum.WIRED_OVERVIEW;
    void this.navController.navigateForward(this.getPath('network', editor, id));
  }

  /** Expands or collapses a card. Only one card is expanded at a time. */
  expandNetworkCard(id: string) {
    this.expandedId = this.expandedId === id ? '' : id;
  }

  clientsSelected(networkId: string, networkName: string) {
    const filter = new ListFilter(ClientListEntry.connectedToNetwork(networkId), 'clients-list.label-filter-network');
    this.clientListService.setFiltering({
      filter,
      label: this.replacePipe.transform(this.translateService.instant(filter.label), { networkName }),
    });
    this.open('clients/client-list');
  }

  applicationsSelected(networkSsid: string) {
    this.open('applications', { networkSsid });
  }

  goToPolicy({ effectivePoliciesCount, id, ssid: name }: WirelessNetwork, policy: Policy) {
    if (effectivePoliciesCount === 1)
      this.open(
        `policies/${PoliciesRoutePathEnum.DETAILS}/${encodeURIComponent(policy.id)}/${PolicyDetailsRoutePathEnum.DETAILS}`,
      );
    else this.open(`policies/${PoliciesRoutePathEnum.LIST}`, { network: { id, name } });
  }

  protected getClientsLabel(count: number) {
    return selectPlural(this.labelClient, count);
  }

  protected getTransferred({ ssid = '' }: WirelessNetwork) {
    return this.applicationsInfo.getTotalDataTransferred(ssid);
  }

  protected getWiredNetworkName({ wiredNetworkName, isManagement }: WiredNetworkEntity) {
    return isManagement
      ? AppLocale.inBrackets(this.translateService.instant('networks-list.title-default') as string, {
          before: wiredNetworkName,
        })
      : wiredNetworkName;
  }

  protected getNetworkTypeLabel({ type }: WirelessNetwork) {
    return type.shown === NetworkTypeEnum.MAIN ? 'networks-list.header.main' : 'networks-list.header.guest';
  }

  protected getNetworkTypeDescriptionNotActivated({ type }: WirelessNetwork) {
    return type.shown === NetworkTypeEnum.MAIN ? 'networks-list.text-no-employee' : 'networks-list.text-no-guest';
  }

  protected getFirstEffectivePolicy({
    applicationCategoriesEffectivePolicies,
    networkActivationEffectivePolicy,
  }: WirelessNetwork) {
    return (networkActivationEffectivePolicy ?? applicationCategoriesEffectivePolicies[0])?.policy;
  }

  protected getPolicyName(policy: Policy) {
    return PolicyDisplayText.getName(policy, this.translateService);
  }

  /** Returns a text such as "Active until Friday 5:00 PM", or an empty one if the schedule never changes the state. */
  protected getScheduleDescription(schedule: SiteSchedule): string {
    const active = schedule.getActiveSchedule();
    const isEffective =
      schedule.activeSchedule === ScheduleTypeEnum.SIMPLE
        ? schedule.simpleSchedule.isScheduleEffective()
        : !!active?.nextStateChangeDay;
    if (!active || !isEffective) return '';
    const { nextStateChangeDay: day, nextStateChangeTime: time } =
      schedule.activeSchedule === ScheduleTypeEnum.SIMPLE ? schedule.simpleSchedule : schedule.weekSchedule;
    const range =
      schedule.activeSchedule === ScheduleTypeEnum.SIMPLE
        ? schedule.simpleSchedule.activeTimeRange
        : day && schedule.weekSchedule.getTimeRangeForDay(day);
    const hasTime = !!time && ((range?.isEnabled() && !range.isActiveAllDay()) || !!range?.carryEndTime);
    const scheduleState: string = this.translateService.instant(
      (active.scheduleState ?? ScheduleStateEnum.ACTIVE).getStr(),
    );
    const scheduleChange = [day?.getStrWithinText(), hasTime && DateTimeFormatter.getFormattedTimeFromDate(time)]
      .filter(Boolean)
      .join(' ');
    return scheduleChange
      ? this.translateService.instant('networks-list.schedule-description', { scheduleState, scheduleChange })
      : scheduleState;
  }

  private initNetworkValues(container: WiredNetworkContainer) {
    const { maxWiredNetworkCount, maxWirelessBssCount, maxWirelessNetworkCount, networkTopology } = this.capabilities;
    const wired = container.getWiredNetworks();
    this.wirelessCount = container.getWireless().length;
    this.networkTopology = networkTopology;
    const hasWiredRoom = networkTopology !== NetworkTopologyEnum.WIRELESS && wired.length < maxWiredNetworkCount;
    const hasWirelessRoom =
      networkTopology !== NetworkTopologyEnum.WIRED &&
      this.wirelessCount < maxWirelessNetworkCount &&
      container.getWirelessBssCount() < maxWirelessBssCount;
    this.hasRoom = hasWiredRoom || hasWirelessRoom;
    this.shouldAddWireless = !hasWiredRoom;
    this.cards = wired.flatMap(network => this.getCards(network));
    this.readApplications();
  }

  private getCards(wired: WiredNetworkEntity): NetworkCard[] {
    const isWirelessOnly = this.networkTopology === NetworkTopologyEnum.WIRELESS;
    const { bridgedWirelessNetworks: wireless, id, vlanId } = wired;
    const footer =
      vlanId === 1
        ? this.translateService.instant('networks-list.header.local')
        : `${this.translateService.instant('network-overview.label-vlan-id')} ${vlanId}`;
    const shared: NetworkCard = isWirelessOnly ? { id, wireless, footer } : { id, wireless, wired };
    const own = wired.nattedWirelessNetworks.map(network => ({ id: network.id, wireless: [network] }));
    return [...(wireless.length || !isWirelessOnly ? [shared] : []), ...own];
  }

  /**
   * Loads the data about applications, unless the previous requests are still running. The networks are updated several
   * times while the page opens, and each update calls this method.
   */
  private readApplications() {
    if (!this.applicationsReading.closed) return;
    const load = <T>(request: Observable<T>, show: (value: T) => void) =>
      request.pipe(
        tap(show),
        catchError((error: unknown) => {
          this.logger.error(describeError(error));
          return EMPTY;
        }),
      );
    this.applicationsReading = merge(
      load(
        this.applicationCategoryUsageDatasource.getOnce({ retryCount: 0 }),
        applications => (this.applicationsInfo = applications),
      ),
      load(this.applicationsConfigDatasource.getOnce({ retryCount: 0 }), response => {
        const { isApplicationCategorizationEnabled } = response.getConfiguration();
        this.isApplicationCategorizationEnabled = isApplicationCategorizationEnabled ?? true;
      }),
    ).subscribe();
  }

  private open(path: string, state?: object) {
    void this.navController.navigateForward(this.getPath(...path.split('/')), { state });
  }
}

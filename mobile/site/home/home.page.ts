import { Component, computed, inject, Injector, OnInit, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { GlobalCacheService } from '@common/backend/global-cache.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ClientBlacklistDatasource } from '@common/clients/client-blacklist.datasource';
import { ClientSummaryDatasource } from '@common/clients/client-summary.datasource';
import { EntityConnectivityStatusEnum } from '@common/core/entity-connectivity-status-enum';
import { FormattedText, TEXT_BOLD_CLASS } from '@common/core/formatted-text';
import { chunkArray } from '@common/core/lists';
import { SecurityThreatConfigurationDatasource } from '@common/security/security-threat-configuration.datasource';
import { DashboardOverview } from '@common/sites/dashboard-overview';
import { DashboardDatasource } from '@common/sites/dashboard.datasource';
import { Site } from '@common/sites/site';
import { SiteList } from '@common/sites/site-list';
import { sitePath } from '@mobile/app/paths';
import { CarouselComponent } from '@mobile/blocks/carousel.component';
import { HealthOverviewCard } from '@mobile/blocks/health-graph/health-overview-card.component';
import { HamburgerMenuComponent } from '@mobile/blocks/home/hamburger-menu.component';
import { HomePageBase } from '@mobile/blocks/home/home-page-base';
import { HomeTileComponent, HomeTileContent, HomeTileOptions } from '@mobile/blocks/home/home-tile.component';
import { DelayFramesDirective } from '@mobile/blocks/delay-frames.directive';
import { MaintenanceModeBanner } from '@mobile/blocks/maintenance-mode-banner';
import { PhoneApp } from '@mobile/native/phone-app';
import { PlatformService } from '@mobile/shell/platform.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { prefetch } from '../guards/prefetch';

const BACK_BUTTON_PRIORITY = 10;
const TILES_PER_SLIDE = 4;
const PICTURES = '/assets/img/home-page';

/** The dashboard of a site, with tiles that open its areas. */
@Component({
  selector: 'app-home',
  imports: [
    PAGE_PARTS,
    CarouselComponent,
    HamburgerMenuComponent,
    HealthOverviewCard,
    HomeTileComponent,
    DelayFramesDirective,
  ],
  templateUrl: './home.page.html',
  styleUrl: './home.page.scss',
})
export class HomePage extends HomePageBase implements OnInit {
  private readonly selectedSiteService = inject<SelectedSiteService<Site>>(SelectedSiteService);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly dashboardDatasource = inject(DashboardDatasource);
  private readonly securityThreatConfigurationDatasource = inject(SecurityThreatConfigurationDatasource);
  private readonly globalCacheService = inject(GlobalCacheService);
  private readonly platformService = inject(PlatformService);
  private readonly phoneApp = inject(PhoneApp);
  private readonly translateService = inject(TranslateService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  private readonly siteId = this.selectedSiteService.getSelectedId() ?? '';
  /**
   * The site of this page. Ignores other sites: when the user opens another site, it is selected while this page is
   * still visible.
   */
  protected readonly site = toSignal(
    this.selectedSiteService.getSelectedNonNullObservable().pipe(filter(({ id }) => id === this.siteId)),
  );
  protected readonly maintenanceBanner = computed(() => {
    const site = this.site();
    return site?.isMaintenanceMode ? MaintenanceModeBanner.getBannerOptions(site) : undefined;
  });
  protected readonly managedSiteBanner = this.getManagedSiteBanner();
  protected readonly showHealth = this.getNavigation('tabs', 'system-health');
  protected readonly headerOptions = {
    headerTitleKey: 'home.title-site-dashboard',
    hideBackButton: true,
    alwaysShowAlerts: true,
  };
  protected readonly dashboard = signal<DashboardOverview | undefined>(undefined);
  private readonly isThreatDetectionEnabled = signal<boolean | undefined>(undefined);
  private readonly hasAdvancedGateway = computed(() => this.findAdvancedGateway());
  /**
   * Read by `tilesPerSlide`, so that the tiles are translated again: the user's preferred language may load after this
   * page.
   */
  private readonly languageChange = toSignal(this.translateService.onLangChange);
  readonly tilesPerSlide = computed(() => {
    this.languageChange();
    const dashboard = this.dashboard();
    return dashboard ? chunkArray(this.getTiles(dashboard), TILES_PER_SLIDE) : [];
  });
  protected readonly areCapabilitiesMissing = computed(
    () => this.capabilitiesService.hasFailed() && !this.capabilitiesService.isKnown(),
  );
  private readonly screen = injectScreenVisibility();
  protected readonly loadState = this.screen.watch(this.dashboardDatasource);

  override ngOnInit() {
    super.ngOnInit();
    this.screen.whileVisible(() => {
      const running = this.watchSite();
      running.add(
        this.platformService.getPlatform().backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, () => this.goBack()),
      );
      running.add(() => void this.menu()?.close());
      return running;
    });
  }

  protected getPoliciesNavigation() {
    return this.getNavigation('tabs', 'policies', 'policy-list');
  }

  private goBack() {
    if (this.globalCacheService.get(SiteList.NUMBER_OF_SITES, 0) > 1)
      void this.navController.navigateRoot('/site-list');
    else void this.phoneApp.exit();
  }

  private watchSite() {
    const threats = this.securityThreatConfigurationDatasource;
    const running = this.dashboardDatasource
      .getPeriodicallyNonNull()
      .subscribe(({ dashboard }) => this.dashboard.set(dashboard));
    running.add(
      threats
        .getPeriodicallyNonNull()
        .subscribe(({ securityThreatConfiguration }) =>
          this.isThreatDetectionEnabled.set(securityThreatConfiguration.isThreatDetectionEnabled),
        ),
    );
    running.add(threats.getReadFailedObservable().subscribe(() => this.isThreatDetectionEnabled.set(true)));
    return running;
  }

  /**
   * Whether the site has an advanced gateway. The capabilities may still be loading, or already belong to the next site
   * that the user opens: in both cases, uses the record of this site.
   */
  private findAdvancedGateway() {
    const isLoaded = this.capabilitiesService.isKnown() && this.selectedSiteService.getSelectedId() === this.siteId;
    return isLoaded
      ? this.capabilitiesService.isAdvancedGatewayConfigurationSupported
      : !!this.site()?.capabilities.hasAdvancedGatewayConfigurationCapability;
  }

  private getManagedSiteBanner(): FormattedText | undefined {
    const site = this.selectedSiteService.getSelected();
    if (!site?.isYorbMultiCustomerManagedSite || !site.yorbName) return undefined;
    return {
      textTemplate: 'yorb.managed-site-banner',
      replace: { entityName: { text: site.yorbName, className: TEXT_BOLD_CLASS } },
    };
  }

  private getNavigation(...path: string[]) {
    return () => void this.navController.navigateForward(sitePath(this.siteId, ...path));
  }

  /** Opens the list of clients. Requests its data at once, so that it loads while the page opens. */
  private showClients() {
    this.getNavigation('tabs', 'clients', 'client-list')();
    prefetch(this.router, this.injector.get(ClientSummaryDatasource));
    prefetch(this.router, this.injector.get(ClientBlacklistDatasource));
  }

  /** Sites with an advanced gateway also have tiles for internet connections and threats. */
  private getTiles(dashboard: DashboardOverview) {
    const { wansOverview } = dashboard;
    const networks = this.getNetworksTile(dashboard);
    const clients = this.getClientsTile(dashboard);
    const inventory = this.getInventoryTile(dashboard);
    const applications = this.getApplicationsTile(dashboard);
    const tiles =
      this.hasAdvancedGateway() && wansOverview?.wansOverview.length
        ? [networks, this.getWanTile(wansOverview), clients, inventory, this.getThreatsTile(dashboard), applications]
        : [networks, clients, applications, inventory];
    this.initPoliciesTile(dashboard, tiles);
    return tiles;
  }

  private getNetworksTile({ networksOverview }: DashboardOverview): HomeTileOptions {
    const hasAdvancedGateway = this.hasAdvancedGateway();
    const { wirelessNetworks, inactiveWirelessNetworks, wiredNetworks, inactiveWiredNetworks } = networksOverview;
    return {
      id: 'networks',
      icon: hasAdvancedGateway ? 'qv-lan' : 'qv-network',
      label: hasAdvancedGateway
        ? this.translateService.instant('home.lan.label')
        : this.getPluralText('home.networks.label', wirelessNetworks + wiredNetworks),
      backgroundImage: `${PICTURES}/networks.png`,
      statusBreakdown: this.getHealthStatusBreakdown(networksOverview),
      contents: getFiguresByMedium('networks', {
        wireless: { count: wirelessNetworks - inactiveWirelessNetworks, totalCount: wirelessNetworks },
        wired: { count: wiredNetworks - inactiveWiredNetworks, totalCount: wiredNetworks },
      }),
      onClick: this.getNavigation('tabs', 'network'),
    };
  }

  private getWanTile(wans: NonNullable<DashboardOverview['wansOverview']>): HomeTileOptions {
    const wansUp = wans.wansOverview.filter(({ status }) => status === EntityConnectivityStatusEnum.UP);
    return {
      id: 'wan',
      icon: 'qv-wan',
      label: this.translateService.instant('home.wan.label'),
      backgroundImage: `${PICTURES}/networks.png`,
      statusBreakdown: this.getHealthStatusBreakdown(wans),
      contents: [{ id: 'wan-count', count: wansUp.length, totalCount: wans.wansOverview.length }],
      onClick: this.getNavigation('tabs', 'network', 'wan'),
    };
  }

  private getClientsTile({
    clientsOverview: { totalClients, wirelessClients, wiredClients },
  }: DashboardOverview): HomeTileOptions {
    return {
      id: 'clients',
      icon: 'qv-client',
      label: this.getPluralText('home.clients.label', totalClients.total),
      backgroundImage: `${PICTURES}/clients.png`,
      statusBreakdown: this.getHealthStatusBreakdown(totalClients),
      contents: getFiguresByMedium('clients', {
        wireless: { count: wirelessClients.total },
        wired: { count: wiredClients.total },
      }),
      onClick: () => this.showClients(),
    };
  }

  private getInventoryTile({ devicesOverview }: DashboardOverview): HomeTileOptions {
    const { wifiRouters, accessPoints, gateways, stacks, switches } = devicesOverview;
    const devices = [wifiRouters, accessPoints, gateways, stacks, switches];
    const online = devices.reduce((sum, device) => sum + device.online, 0);
    const totalCount = devices.reduce((sum, device) => sum + device.offline, online);
    return {
      id: 'inventory',
      icon: 'qv-cluster',
      label: this.getPluralText('home.inventory.label', totalCount),
      backgroundImage: `${PICTURES}/inventory.png`,
      statusBreakdown: this.getHealthStatusBreakdown(devicesOverview),
      contents: [{ id: 'inventory-count', count: online, totalCount }],
      onClick: this.getNavigation('tabs', 'inventory', 'device-list'),
    };
  }

  private getApplicationsTile({
    applicationsOverview: { isDataPending, applicationsDataUsage },
  }: DashboardOverview): HomeTileOptions {
    const { totalDataTransferred } = applicationsDataUsage;
    return {
      id: 'applications',
      icon: 'qv-applications',
      label: this.getPluralText('home.applications.label', totalDataTransferred.getValueInBytes()),
      backgroundImage: `${PICTURES}/applications.png`,
      contents: isDataPending
        ? []
        : [
            {
              id: 'applications-count',
              count: totalDataTransferred.getFormattedValue(),
              units: totalDataTransferred.getFormattedUnit(),
            },
          ],
      onClick: this.getNavigation('tabs', 'applications'),
    };
  }

  private getThreatsTile({ threatsOverview }: DashboardOverview): HomeTileOptions {
    const isThreatDetectionEnabled = this.isThreatDetectionEnabled();
    const tile = {
      id: 'threats',
      icon: 'qv-old-lock',
      backgroundImage: `${PICTURES}/threats.png`,
      onClick: this.getNavigation('tabs', 'security', 'threat-list'),
    };
    // show an empty tile until this setting has loaded, so that the other tiles don't have to wait
    if (isThreatDetectionEnabled === undefined)
      return { ...tile, label: '', contents: [{ id: 'threats-count', count: '' }] };
    if (!isThreatDetectionEnabled) {
      return {
        ...tile,
        label: '',
        contents: [
          {
            id: 'threat-management-disabled-label',
            count: '',
            label: 'security.threats.text-threat-management-disabled',
          },
        ],
      };
    }
    const totalCount = DashboardOverview.getThreatsTotalCount(threatsOverview);
    return {
      ...tile,
      label: this.getPluralText('home.threats.label', totalCount),
      statusBreakdown: threatsOverview.totalSecurityThreatPerSeverity.map(
        ({ severity, totalSecurityThreatBlocked, totalSecurityThreatAllowed }) => ({
          count: totalSecurityThreatBlocked + totalSecurityThreatAllowed,
          iconClass: severity.getIconClassWithColor(),
          description: severity.getStrShort(),
          severityValue: severity.getSortRank(),
        }),
      ),
      contents: [
        { id: 'threats-count', count: threatsOverview.totalSecurityThreatBlocked, totalCount, icon: 'qv-threat' },
      ],
    };
  }
}

interface Figure {
  count: number;
  totalCount?: number;
}

/** Returns the figures for wireless and wired, or only one if the site uses only one. If it uses none, returns 0. */
function getFiguresByMedium(id: string, { wireless, wired }: { wireless: Figure; wired: Figure }): HomeTileContent[] {
  const isUsed = ({ count, totalCount = count }: Figure) => !!totalCount;
  const figures = [
    { id: `${id}-wireless-count`, icon: 'qv-wireless', iconLabel: 'client-type-enum.WIRELESS.str', ...wireless },
    { id: `${id}-wired-count`, icon: 'qv-wire', iconLabel: 'client-type-enum.WIRED.str', ...wired },
  ].filter(isUsed);
  return figures.length ? figures : [{ id: `${id}-count`, count: 0 }];
}

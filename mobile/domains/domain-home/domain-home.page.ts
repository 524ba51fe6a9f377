import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SelectedDomainService } from '@common/backend/selected-entities';
import { chunkArray } from '@common/core/lists';
import { DomainDashboardDatasource, DomainDashboardOverview } from '@common/domains/domain-dashboard.datasource';
import { CarouselComponent } from '@mobile/blocks/carousel.component';
import { HealthOverviewCard } from '@mobile/blocks/health-graph/health-overview-card.component';
import { HamburgerMenuComponent } from '@mobile/blocks/home/hamburger-menu.component';
import { HomePageBase } from '@mobile/blocks/home/home-page-base';
import { HomeTileComponent, HomeTileOptions } from '@mobile/blocks/home/home-tile.component';
import { PlatformService } from '@mobile/shell/platform.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { NavigationService } from '@mobile/site/navigation.service';

import { PAGE_PARTS } from '../../blocks/page-parts';

const BACK_BUTTON_PRIORITY = 10;
const TILES_PER_SLIDE = 4;
const CONNECTIONS = 'site-connections';

/** The dashboard of a domain, with links to its sites and policies. */
@Component({
  selector: 'app-domain-home',
  imports: [PAGE_PARTS, CarouselComponent, HamburgerMenuComponent, HealthOverviewCard, HomeTileComponent],
  templateUrl: './domain-home.page.html',
  styleUrl: '../../site/home/home.page.scss',
})
export class DomainHomePage extends HomePageBase {
  private readonly dashboardDatasource = inject(DomainDashboardDatasource);
  private readonly navigationService = inject(NavigationService);
  private readonly platformService = inject(PlatformService);

  protected readonly domain = toSignal(inject(SelectedDomainService).getSelectedNonNullObservable());
  protected readonly headerOptions = {
    headerTitleKey: 'domains.title-domain-dashboard',
    hideBackButton: true,
    alwaysShowAlerts: true,
  };
  private readonly screen = injectScreenVisibility();
  protected dashboard?: DomainDashboardOverview;
  protected tilesPerSlide: HomeTileOptions[][] = [];
  protected readonly loadState = this.screen.watch(this.dashboardDatasource);

  override ngOnInit() {
    super.ngOnInit();
    this.screen.whileVisible(() => {
      const running = this.dashboardDatasource
        .getPeriodicallyNonNull()
        .subscribe(({ dashboard }) => this.show(dashboard));
      running.add(
        this.platformService
          .getPlatform()
          .backButton.subscribeWithPriority(
            BACK_BUTTON_PRIORITY,
            () => void this.navigationService.navigateToMultiSiteList(true),
          ),
      );
      running.add(() => void this.menu()?.close());
      return running;
    });
  }

  protected getPoliciesNavigation() {
    return this.getNavigation('policies', 'policy-list');
  }

  private show(dashboard: DomainDashboardOverview) {
    this.dashboard = dashboard;
    const tiles = [this.getSiteConnectionsTile(dashboard)];
    this.initPoliciesTile(dashboard, tiles);
    this.tilesPerSlide = chunkArray(tiles, TILES_PER_SLIDE);
  }

  private getSiteConnectionsTile({ sitesOverview }: DomainDashboardOverview): HomeTileOptions {
    const count = sitesOverview.getTotalCount();
    return {
      id: CONNECTIONS,
      icon: 'qv-cloud',
      label: this.getPluralText(`yorb.customers.customer.domains.domain.${CONNECTIONS}.label-${CONNECTIONS}`, count),
      backgroundImage: '/assets/img/home-page/clients.png',
      statusBreakdown: this.getHealthStatusBreakdown(sitesOverview),
      contents: [{ id: `${CONNECTIONS}-count`, count }],
      onClick: this.getNavigation(CONNECTIONS),
    };
  }

  private getNavigation(...path: string[]) {
    return () => void this.navigationService.fromDomainNavigateTo(...path);
  }
}

import { Directive, inject, OnInit } from '@angular/core';
import { naturalCompare } from '@common/core/comparators';
import { DomainDatasource } from '@common/domains/domain.datasource';
import { SiteList } from '@common/sites/site-list';
import { SiteDatasource } from '@common/sites/site.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { MoreMenuItem } from '@mobile/blocks/more-menu-pop-over.component';
import { PopoverContent, showPopup } from '@mobile/blocks/popups.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { ThemingService } from '@mobile/shell/theming.service';
import { forkJoin, TeardownLogic } from 'rxjs';

import { MultiSiteMenuEnum, MultiSiteTabEnum } from './multi-site-header.component';
import { MultiSiteCapabilities, MultiSiteItem } from './multi-site-item';
import { SiteListSortItemEnum } from './site-list-sort-item-enum';

const byScore = (a: MultiSiteItem, b: MultiSiteItem) =>
  SiteList.compareHealthScore(a.healthScore.scorePct, b.healthScore.scorePct);
const byName = (a: MultiSiteItem, b: MultiSiteItem) => naturalCompare(a.name, b.name);

/**
 * Base class of the site list and the domain list. Polls the list while it is visible, sorts it and handles its menu.
 */
@Directive()
export abstract class MultiSiteListPageBase implements OnInit {
  protected readonly siteDatasource = inject(SiteDatasource);
  protected readonly domainDatasource = inject(DomainDatasource);
  protected readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);
  private readonly themingService = inject(ThemingService);

  readonly selectedTabId: MultiSiteTabEnum = MultiSiteTabEnum.OVERVIEW;
  /** The sort orders. They are called filters here, but don't hide any rows. */
  readonly filterList = SiteListSortItemEnum.members.map(order => ({
    id: String(order.getId()),
    value: order.getStr(),
  }));

  isLoading = true;
  multiSiteItems: MultiSiteItem[] = [];
  multiSiteCapabilities: MultiSiteCapabilities = {
    canCloneSite: false,
    hasMultiSiteView: false,
    canShowCreateDomain: false,
  };
  selectedFilter = String(SiteListSortItemEnum.POOR_HEALTH_SCORE.getId());

  protected readonly screen = injectScreenVisibility();

  /** Polls the list while the screen is visible. */
  protected abstract initMultiSiteListPeriodical(): TeardownLogic;

  get selectedFilterLabel() {
    return SiteListSortItemEnum.fromId(this.selectedFilter).getStr();
  }

  ngOnInit() {
    this.screen.whileVisible(() => {
      this.themingService.enableLightTheme();
      return this.initMultiSiteListPeriodical();
    });
  }

  onFilterChanged(id: string) {
    this.selectedFilter = id;
    this.sortListWithAppliedFilter();
  }

  onMenuSelected(item?: MoreMenuItem) {
    if (item?.id !== MultiSiteMenuEnum.CreateDomain) return;
    forkJoin([this.domainDatasource.getOnceRecent(), this.siteDatasource.getOnceRecent()]).subscribe({
      next: ([domains, sites]) => {
        if (!sites.hasMinimumSitesAvailableToCreateDomain()) this.showPopup(NO_AVAILABLE_SITES);
        else if (!domains.canAddNewEntities) this.showPopup(maximumReached(domains.maxElements));
        else this.navController.navigateForward('create-domain', item.routeOptions);
      },
      // nothing to do: the user already sees a message about the connection
      error: () => {},
    });
  }

  protected sortListWithAppliedFilter() {
    this.multiSiteItems.sort(SiteListSortItemEnum.fromId(this.selectedFilter).getOrder(byScore, byName));
  }

  private showPopup(popoverContent: PopoverContent) {
    void showPopup(this.popoverController, popoverContent);
  }
}

const OK = [{ id: 'ok', text: 'popup-confirm.button-ok' }];

const NO_AVAILABLE_SITES: PopoverContent = {
  title: 'domains.create.popup-no-available-sites.title',
  message: 'domains.create.popup-no-available-sites.description',
  buttonItems: OK,
};

const maximumReached = (maxCount: number): PopoverContent => ({
  title: 'global-common.maximum-reached',
  message: {
    textTemplate: 'yorb.customers.customer.domains.maximum-reached-dialog.description',
    replace: { maxCount },
  },
  buttonItems: OK,
});

/*
 * Holds what the home screens share: the light theme, the side menu, the way to the account page,
 * and helpers that turn counters into tile data. A subclass collects its tiles in a list of its
 * own and passes it in to have the policies tile added. It also supplies the tap handler of that
 * tile.
 */
import { Directive, inject, OnInit, viewChild } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { SecurityService } from '@common/backend/security.service';
import { AppLocale } from '@common/core/app-locale';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { isTruthy } from '@common/core/lists';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { DashboardOverview, EntityHealthCounters } from '@common/sites/dashboard-overview';
import { NavController } from '@ionic/angular/nav-controller';
import { StatusBreakdownItem } from '@mobile/blocks/status-breakdown.component';
import { ThemingService } from '@mobile/shell/theming.service';

import { filter, take } from 'rxjs';

import { HamburgerMenuComponent } from './hamburger-menu.component';
import { HomeTileOptions } from './home-tile.component';

const ACCOUNT_PATH = '/account-management';
const PRODUCT_INITIAL = 'V';

/** Base class of the home screens of sites and domains. */
@Directive()
export abstract class HomePageBase implements OnInit {
  protected readonly navController = inject(NavController);
  protected readonly themingService = inject(ThemingService);
  private readonly pluralService = inject(PluralService);
  protected readonly menu = viewChild(HamburgerMenuComponent);
  /** Emits the menu once it exists: it can be created later than the page. */
  private readonly createdMenu = toObservable(this.menu).pipe(filter(isTruthy), take(1));

  /**
   * A name without characters has no first one, so the fallback letter applies. The locale matters
   * for upper case: in Turkish, "i" becomes "İ".
   */
  readonly emailFirstLetter = (inject(SecurityService).getCurrentUser()[0] ?? PRODUCT_INITIAL).toLocaleUpperCase(
    AppLocale.getLocaleName(),
  );

  /**
   * Called while the tile is being built. The function it returns runs on a tap.
   */
  protected abstract getPoliciesNavigation(): HomeTileOptions['onClick'];

  /**
   * A subclass with its own `ngOnInit` must call this one, or the light theme isn't switched on.
   */
  ngOnInit() {
    this.themingService.enableLightTheme();
  }

  /**
   * If the menu doesn't exist yet, the toggle waits for it. The subscription ends after one menu,
   * so a tap toggles once.
   */
  menuAction() {
    this.createdMenu.subscribe(menu => void menu.toggle());
  }

  avatarClick() {
    void this.navController.navigateForward(ACCOUNT_PATH);
  }

  protected initPoliciesTile(
    { policiesOverview }: Pick<DashboardOverview, 'policiesOverview'>,
    tiles: HomeTileOptions[],
  ) {
    // The label follows the total, not the active count: with 3 of 5 active, the tile shows "3/5"
    // and the plural form for 5.
    const { activeCount, totalCount } = policiesOverview;
    tiles.push({
      id: 'policies',
      icon: 'qv-shield',
      label: this.getPluralText('home.policies.label', totalCount),
      backgroundImage: '/assets/img/home-page/policies.png',
      contents: [{ id: 'policies-count', count: activeCount, totalCount }],
      onClick: this.getPoliciesNavigation(),
    });
  }

  /** Returns the number of items for each health level, the worst level first. Omits levels without items. */
  protected getHealthStatusBreakdown({ poorCount, fairCount, goodCount, noneCount }: EntityHealthCounters) {
    // The order of the calls is the order of the result. Counts of 2, 0, 5 and 0 give two items:
    // poor with 2, then good with 5.
    const items: StatusBreakdownItem[] = [];
    this.addCounter(items, poorCount, HealthSeverityEnum.POOR);
    this.addCounter(items, fairCount, HealthSeverityEnum.FAIR);
    this.addCounter(items, goodCount, HealthSeverityEnum.GOOD);
    this.addCounter(items, noneCount, HealthSeverityEnum.NONE);
    return items;
  }

  protected addCounter(items: StatusBreakdownItem[], count: number, severity: HealthSeverityEnum) {
    if (count)
      items.push({
        count,
        iconClass: severity.getIconClassWithColor(),
        description: severity.getStr(),
        severityValue: severity.getSortRank(),
      });
  }

  protected getPluralText(key: string, count: number) {
    // Falls back to an empty text, so that callers get a string even if no plural form matches.
    return selectPlural(this.pluralService.createPluralMapping(key), count) ?? '';
  }
}

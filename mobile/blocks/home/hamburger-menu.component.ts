import { afterNextRender, Component, ElementRef, inject, input, viewChild } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { GlobalCacheService } from '@common/backend/global-cache.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { Site } from '@common/sites/site';
import { SiteList } from '@common/sites/site-list';
import { SiteDatasource } from '@common/sites/site.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { IonContent } from '@ionic/angular/ion-content';
import { IonMenu } from '@ionic/angular/ion-menu';
import { NavController } from '@ionic/angular/nav-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { NavigationService } from '@mobile/site/navigation.service';
import { TranslatePipe } from '@ngx-translate/core';

import { afterFrame } from '../after-frame';

export enum HamburgerMenuItemEnum {
  SETTINGS = 'hamburger-list-item-settings',
  ADD_DEVICE = 'hamburger-list-item-add-device',
  ABOUT = 'hamburger-list-item-about',
  SITE_SELECTION = 'hamburger-list-item-site-selection',
  DOMAIN_SELECTION = 'hamburger-list-item-domain-selection',
  CREATE_SITE = 'hamburger-list-item-create-site',
  CLONE_SITE = 'hamburger-list-item-clone-site',
  HELP_AND_SUPPORT = 'hamburger-list-item-help-and-support',
}

interface HamburgerMenuItem {
  menuId: HamburgerMenuItemEnum;
  icon: string;
  /** Translation key. */
  label: string;
  /** Path of the page. Without a slash at the start, it is relative to the URL of the site or the domain. */
  address: string;
  /** Whether opening the page closes the site or the domain. */
  isRoot?: boolean;
  /** True: the item is only in the menu of domains. False: only in the menu of sites. Undefined: in both menus. */
  isOfDomain?: boolean;
}

const { SETTINGS, ADD_DEVICE, ABOUT, SITE_SELECTION, DOMAIN_SELECTION, CREATE_SITE, CLONE_SITE, HELP_AND_SUPPORT } =
  HamburgerMenuItemEnum;

/** The menu items, in two groups with a line between them. */
const ITEMS: HamburgerMenuItem[][] = [
  [
    {
      menuId: SETTINGS,
      icon: 'qv-site',
      label: 'hamburger-menu.settings',
      address: 'administration',
      isOfDomain: false,
    },
    {
      menuId: SETTINGS,
      icon: 'qv-site',
      label: 'hamburger-menu.settings-domain',
      address: 'administration',
      isOfDomain: true,
    },
    {
      menuId: ADD_DEVICE,
      icon: 'qv-device-add',
      label: 'hamburger-menu.add-device',
      address: 'inventory/extend-network',
      isOfDomain: false,
    },
    { menuId: SITE_SELECTION, icon: 'qv-list', label: 'hamburger-menu.sites', address: '/site-list', isRoot: true },
    {
      menuId: DOMAIN_SELECTION,
      icon: 'qv-list',
      label: 'hamburger-menu.domains',
      address: '/domain-list',
      isRoot: true,
      isOfDomain: true,
    },
    {
      menuId: CREATE_SITE,
      icon: 'qv-site-setup',
      label: 'hamburger-menu.create-site',
      address: '/create-site',
      isRoot: true,
      isOfDomain: false,
    },
    {
      menuId: CLONE_SITE,
      icon: 'qv-site-duplicate',
      label: 'hamburger-menu.clone-site',
      address: '/clone-site',
      isRoot: true,
      isOfDomain: false,
    },
  ],
  [
    {
      menuId: HELP_AND_SUPPORT,
      icon: 'qv-help-circled',
      label: 'hamburger-menu.help-support',
      address: '/help/help-and-support',
    },
    { menuId: ABOUT, icon: 'qv-info-circled', label: 'hamburger-menu.about', address: '/about' },
  ],
];

/** The side menu of the home screen of a site or a domain, with links to pages that have no tile on that screen. */
@Component({
  selector: 'app-hamburger-menu',
  imports: [IonContent, IonMenu, TranslatePipe],
  templateUrl: './hamburger-menu.component.html',
  styleUrl: './hamburger-menu.component.scss',
})
export class HamburgerMenuComponent {
  private readonly navigationService = inject(NavigationService);
  private readonly navController = inject(NavController);
  private readonly selectedSiteService = inject<SelectedSiteService<Site>>(SelectedSiteService);
  private readonly siteDatasource = inject(SiteDatasource);
  private readonly globalCacheService = inject(GlobalCacheService);
  private readonly permissionsService = inject(PermissionsService);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly logger = inject(Logger);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly entityName = input('');
  readonly isDomain = input(false);

  private readonly menu = viewChild.required(IonMenu);
  private readonly screen = injectScreenVisibility();
  /**
   * Undefined until the user opens the menu for the first time. Until then, the menu has no items, because drawing them
   * would delay the home screen.
   */
  private numberOfSites?: number;
  /** The button that has opened the menu. */
  private opener?: Element | null;

  constructor() {
    // Lets the user open the menu with a swipe, but only while the home screen is visible. A binding in the template
    // couldn't switch the gesture off when another page opens, because Angular doesn't update hidden pages.
    afterNextRender(() =>
      this.screen.whileVisible(() => {
        this.menu().swipeGesture = true;
        return () => (this.menu().swipeGesture = false);
      }),
    );
  }

  /** The visible items. A getter, because permissions can arrive while the menu is open. */
  protected get groups(): HamburgerMenuItem[][] {
    const { numberOfSites } = this;
    if (numberOfSites === undefined) return [];
    const isShown = ({ menuId, isOfDomain = this.isDomain() }: HamburgerMenuItem) =>
      isOfDomain === this.isDomain() && (this.isDomain() || this.isOfferedForSite(menuId, numberOfSites));
    return ITEMS.map(group => group.filter(isShown)).filter(group => group.length);
  }

  toggle() {
    this.opener = document.activeElement;
    return this.menu().toggle();
  }

  /** Closes the menu without an animation: the page is about to disappear, and an animation would never finish. */
  close() {
    return this.menu().close(false);
  }

  /** Updates the number of sites, which may have changed since the menu was last open. */
  protected onWillOpen() {
    this.disablePage(true);
    this.numberOfSites = this.globalCacheService.get(SiteList.NUMBER_OF_SITES, 0);
    if (this.isDomain()) return;
    this.siteDatasource.getOnceRecent().subscribe({
      next: sites => (this.numberOfSites = sites.getNbOfSites()),
      error: (error: unknown) => this.logger.error(`getSites error: ${describeError(error)}`),
    });
  }

  /** Closes the menu if the user left the page while it was opening: `close` has no effect during the animation. */
  protected onDidOpen() {
    if (!this.screen.isVisible) void this.close();
  }

  /**
   * Returns the focus to the button that opened the menu, for keyboard users. Waits for a frame, because Ionic keeps
   * the focus in the menu until then.
   */
  protected onDidClose() {
    this.disablePage(false);
    afterFrame(() => {
      if (this.screen.isVisible && this.opener instanceof HTMLElement) this.opener.focus({ preventScroll: true });
    });
  }

  /** Disables the page behind the open menu, also for screen readers. */
  private disablePage(isDisabled: boolean) {
    for (const part of this.host.parentElement!.children)
      part.toggleAttribute('inert', isDisabled && part !== this.host);
  }

  protected open({ menuId, isRoot, address }: HamburgerMenuItem) {
    const url = this.getUrl(address);
    if (!isRoot) void this.navController.navigateForward(url);
    else
      void this.navController.navigateRoot(
        url,
        menuId === CLONE_SITE ? { state: { site: this.selectedSiteService.getSelected() } } : {},
      );
  }

  private isOfferedForSite(menuId: HamburgerMenuItemEnum, numberOfSites: number) {
    switch (menuId) {
      case SITE_SELECTION:
        return numberOfSites > 1;
      case ADD_DEVICE:
        return (
          this.permissionsService.has(ApiSitePermission.ExtendNetworkExecuteAll) &&
          !this.capabilitiesService.isMaximumDeviceSupportedReached
        );
      case CLONE_SITE:
        return !!this.selectedSiteService.getSelected()?.hasPermission(ApiSitePermission.SitesExecuteCloneSite);
      default:
        return true;
    }
  }

  private getUrl(address: string) {
    return address.startsWith('/') ? address : `/${this.navigationService.getBaseRoute()}${address}`;
  }
}

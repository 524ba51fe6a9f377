import { Component, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AlertsButtonComponent } from '@mobile/blocks/alerts-button.component';
import { MoreMenuItem, showMoreMenu } from '@mobile/blocks/more-menu-pop-over.component';
import { NavigationTab, NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { map } from 'rxjs';

import { MultiSiteCapabilities } from './multi-site-item';

export enum MultiSiteMenuEnum {
  AccountManagement = 'account-management',
  SetupNewSite = 'create-site',
  CloneSite = 'clone-site',
  CreateDomain = 'create-domain',
  SignOut = 'sign-out',
  HelpAndSupport = 'help',
}

export enum MultiSiteTabEnum {
  OVERVIEW = 'overview',
  DOMAINS = 'domains',
}

interface MenuEntry extends MoreMenuItem {
  isOffered?: (capabilities: MultiSiteCapabilities) => boolean;
}

const MENU: MenuEntry[] = [
  {
    id: MultiSiteMenuEnum.AccountManagement,
    label: 'site-list.more-actions.account-management',
    route: '/account-management',
  },
  {
    id: MultiSiteMenuEnum.SetupNewSite,
    label: 'site-list.more-actions.create-site',
    route: '/create-site',
    routeOptions: { replaceUrl: true },
  },
  {
    id: MultiSiteMenuEnum.CloneSite,
    label: 'site-list.more-actions.clone-site',
    route: '/clone-site/site-list',
    routeOptions: { replaceUrl: true },
    isOffered: ({ canCloneSite }) => canCloneSite,
  },
  {
    // has no route: `MultiSiteListPageBase` first checks whether the user can create another domain, then opens the
    // page
    id: MultiSiteMenuEnum.CreateDomain,
    label: 'site-list.more-actions.create-domain',
    routeOptions: { replaceUrl: true },
    isOffered: ({ canShowCreateDomain }) => canShowCreateDomain,
  },
  { id: MultiSiteMenuEnum.HelpAndSupport, label: 'site-list.more-actions.help', route: '/help/help-and-support' },
  { id: MultiSiteMenuEnum.SignOut, label: 'site-list.more-actions.sign-out', route: '/sign-out' },
];

const TABS: NavigationTab[] = [
  { id: MultiSiteTabEnum.OVERVIEW, text: 'site-list.label-overview', route: 'site-list' },
  { id: MultiSiteTabEnum.DOMAINS, text: 'site-list.label-domains', route: 'domain-list' },
];

/** The header of the site list and the domain list. */
@Component({
  selector: 'app-multi-site-header',
  imports: [AlertsButtonComponent, NavigationTabsComponent, TranslatePipe],
  templateUrl: './multi-site-header.component.html',
})
export class MultiSiteHeaderComponent {
  private readonly popoverController = inject(PopoverController);
  private readonly translateService = inject(TranslateService);

  readonly selectedTabId = input.required<MultiSiteTabEnum>();
  readonly multiSiteCapabilities = input.required<MultiSiteCapabilities>();
  readonly menuItemSelected = output<MoreMenuItem | undefined>();

  protected readonly tabs = toSignal(
    this.translateService
      .stream(TABS.map(({ text = '' }) => text))
      .pipe(map((texts: Record<string, string>) => TABS.map(tab => ({ ...tab, text: texts[tab.text ?? ''] })))),
    { initialValue: [] },
  );

  protected async openMenu(event: Event) {
    this.menuItemSelected.emit(await showMoreMenu(this.popoverController, this.getMenuItems(), event));
  }

  private getMenuItems(): MoreMenuItem[] {
    const isDomainList = this.selectedTabId() === MultiSiteTabEnum.DOMAINS;
    return MENU.filter(({ isOffered }) => isOffered?.(this.multiSiteCapabilities()) ?? true).map(entry => ({
      ...entry,
      label: this.translateService.instant(entry.label),
      // `replaceUrl` would make the back button of the next page lead to the site list instead of the domain list
      routeOptions: isDomainList ? undefined : entry.routeOptions,
    }));
  }
}

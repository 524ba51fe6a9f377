import { computed, Directive, inject } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import type { Site } from '@common/sites/site';
import { ApiSiteCapability } from '@common/wire/access';
import { sitePath } from '@mobile/app/paths';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { TranslateService } from '@ngx-translate/core';

import { HeaderOptions } from './header.component';
import { MoreMenuItem } from './more-menu-pop-over.component';
import { NavigationTab } from './navigation-tabs.component';

export enum NetworkMoreActionEnum {
  SHARED_SERVICES_CONFIGURATION = 'shared-services',
  CAPTIVE_PORTAL = 'captive-portal',
  WAN_REDUNDANCY = 'wan-redundancy',
}

/**
 * Base class of the list of networks and the list of internet connections. Provides the tabs that switch between the
 * two lists, and the menu with settings that apply to the whole site.
 */
@Directive()
export abstract class NetworkListPageBase {
  protected readonly capabilities = inject(CapabilitiesService);
  protected readonly selectedSiteService = inject<SelectedSiteService<Site>>(SelectedSiteService);
  protected readonly translateService = inject(TranslateService);

  protected readonly topNavigationTabs = computed(() => this.getTabs());
  protected readonly headerOptions = computed(() => this.getHeader());
  /** Whether the user can add another network. */
  protected abstract canAddNetwork: boolean;

  protected getPath(...names: string[]) {
    return sitePath(this.selectedSiteService.getSelectedId(), ...names);
  }

  private getHeader(): HeaderOptions {
    return {
      headerTitleKey: 'networks-list.title',
      backButtonDefaultHref: this.getPath('home'),
      hasAlertsButton: true,
      menuButtonId: 'network-list-menu-button',
      moreMenuOptions: { canShowOptions: true, menuItems: this.getMoreActions() },
    };
  }

  private getTabs(): NavigationTab[] {
    if (!this.capabilities.isAdvancedGatewayConfigurationSupported) return [];
    const tabs = [
      { id: NetworksRoutePathEnum.LAN, text: 'network-personality-enum.LAN.str' },
      { id: NetworksRoutePathEnum.WAN, text: 'network-personality-enum.WAN.str' },
    ];
    return tabs.map(({ id, text }) => ({
      id,
      text: this.translateService.instant(text) as string,
      route: this.getPath('tabs', 'network', id),
    }));
  }

  private getMoreActions(): MoreMenuItem[] {
    const site = this.selectedSiteService.getSelected();
    const actions = [
      {
        id: NetworkMoreActionEnum.WAN_REDUNDANCY,
        isOffered: site?.hasCapability(ApiSiteCapability.WanLoadBalancing),
        label: 'wans.details.wan-redundancy.label-wan-redundancy',
        path: [NetworksRoutePathEnum.WAN_REDUNDANCY],
      },
      {
        id: NetworkMoreActionEnum.CAPTIVE_PORTAL,
        isOffered: site?.hasCapability(ApiSiteCapability.CaptivePortal),
        label: 'networks-list.more-actions.guest-portal',
        path: [NetworksRoutePathEnum.WIRELESS_OVERVIEW, NetworksRoutePathEnum.CAPTIVE_PORTAL],
      },
      {
        id: NetworkMoreActionEnum.SHARED_SERVICES_CONFIGURATION,
        isOffered: this.capabilities.isSharedServiceGlobalConfigurationSupported,
        label: 'networks-list.more-actions.shared-services',
        path: ['shared-services'],
      },
    ];
    return actions
      .filter(({ isOffered }) => isOffered)
      .map(({ id, label, path }) => ({
        id,
        label: this.translateService.instant(label) as string,
        route: this.getPath('network', ...path),
      }));
  }
}

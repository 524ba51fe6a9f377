import { Component, computed, ElementRef, inject, viewChild } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { isTruthy } from '@common/core/lists';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabs } from '@ionic/angular/ion-tabs';
import { afterFrame, scrollToCentre } from '@mobile/blocks/after-frame';
import { moveAmongTabs } from '@mobile/blocks/move-by-keys';
import { TranslatePipe } from '@ngx-translate/core';

import { ClientListService } from '../client-list.service';
import { InventoryService } from '../inventory.service';

export enum SiteTab {
  SystemHealth,
  Networks,
  Clients,
  Applications,
  Inventory,
  Policies,
  Security,
}

interface TabEntry {
  id: SiteTab;
  iconClass: string;
  route: string;
}

/** With more tabs than this, the tabs have a minimum width, and the bar scrolls if they don't fit. */
export const THRESHOLD_TAB_BUTTON = 6;

/** The tab bar that leads to the areas of a site. */
@Component({
  selector: 'app-selected-tab-bar',
  imports: [IonTabBar, IonTabs, TranslatePipe],
  templateUrl: './selected-tab-bar.page.html',
  styleUrl: './selected-tab-bar.page.scss',
})
export class SelectedTabBarPage {
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly inventoryService = inject(InventoryService);
  private readonly clientListService = inject(ClientListService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly ionTabs = viewChild.required(IonTabs);

  protected readonly tabs = computed(() => this.getTabs());
  protected selected = '';
  protected readonly moveAmongTabs = moveAmongTabs;

  get isWide() {
    return this.tabs().length > THRESHOLD_TAB_BUTTON;
  }

  ionViewWillEnter() {
    const { outlet } = this.ionTabs();
    if (!this.isWide || !outlet.isActivated) return;
    const active = this.tabs().find(({ route }) => route === outlet.getActiveStackId());
    afterFrame(() =>
      scrollToCentre(this.host.querySelector('ion-tab-bar')!, this.host.querySelector(`[id="${active?.id}"]`)),
    );
  }

  /** Opens a tab. Removes the filter of the device or client list first, so that the tab shows the whole list. */
  protected open({ id, route }: TabEntry) {
    if (id === SiteTab.Inventory) this.inventoryService.resetFiltering();
    if (id === SiteTab.Clients) this.clientListService.resetFiltering();
    void this.ionTabs().select(route);
  }

  private getTabs(): TabEntry[] {
    const { isAdvancedGatewayConfigurationSupported, isPoliciesSupported } = this.capabilitiesService;
    const tabs = [
      { id: SiteTab.SystemHealth, iconClass: 'qv-heartbeat', route: 'system-health' },
      { id: SiteTab.Networks, iconClass: 'qv-network', route: 'network' },
      { id: SiteTab.Clients, iconClass: 'qv-client', route: 'clients' },
      { id: SiteTab.Inventory, iconClass: 'qv-cluster', route: 'inventory' },
      isAdvancedGatewayConfigurationSupported && { id: SiteTab.Security, iconClass: 'qv-old-lock', route: 'security' },
      { id: SiteTab.Applications, iconClass: 'qv-applications', route: 'applications' },
      isPoliciesSupported && { id: SiteTab.Policies, iconClass: 'qv-shield', route: 'policies' },
    ];
    return tabs.filter(isTruthy);
  }
}

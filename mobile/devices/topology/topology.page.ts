import { Component, inject, signal } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ClientListEntry } from '@common/clients/client-list-entry';
import { ClientTypeEnum } from '@common/clients/client-type-enum';
import { ListFilter } from '@common/core/list-filter';
import { DeviceOrStack } from '@common/devices/combined-inventory';
import { ClientsPerTypeCounterComponent } from '@common/sites/clients-per-type-counter.component';
import { SiteGraphTopology, TopologyNode } from '@common/topology/site-graph-topology';
import { SiteTopologyComponent } from '@common/topology/site-topology.component';
import { TopologyOrientationEnum } from '@common/topology/topology-orientation-enum';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { PopupButtonItem } from '@mobile/blocks/popups.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { ClientListService } from '@mobile/site/client-list.service';
import { injectPermission } from '@mobile/site/inject-permission';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService, InventoryTab } from '@mobile/site/inventory.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { SiteTopologySettings, SiteTopologySettingsService } from './site-topology-settings.service';
import { TopologyNodeDetailComponent } from './topology-node-detail.component';

const { LEFT_RIGHT, TOP_BOTTOM } = TopologyOrientationEnum;

/** The map of the site: shows how devices and clients are connected. */
@Component({
  selector: 'app-topology',
  imports: [
    PAGE_PARTS,
    ClientsPerTypeCounterComponent,
    EmptyStateComponent,
    NavigationTabsComponent,
    SiteTopologyComponent,
    ToggleBlockComponent,
  ],
  templateUrl: './topology.page.html',
  styleUrl: './topology.page.scss',
})
export class TopologyPage {
  protected readonly inventoryService = inject(InventoryService);
  private readonly inventoryNavigationService = inject(InventoryNavigationService);
  private readonly clientListService = inject(ClientListService);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly mayLocate = injectPermission(ApiSitePermission.InventoryExecuteLocate);
  private readonly mayStartTest = injectPermission(ApiSitePermission.ConnectivityTestExecuteAll);
  private readonly mayEndTest = injectPermission(ApiSitePermission.ConnectivityTestDeleteAll);
  private readonly settingsService = inject(SiteTopologySettingsService);
  private readonly translateService = inject(TranslateService);
  private readonly popoverController = inject(PopoverController);
  private readonly navController = inject(NavController);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();

  protected readonly headerOptions = {
    headerTitleKey: 'devices-list.title',
    backButtonDefaultHref: sitePath(this.siteId, 'home'),
    hasAlertsButton: true,
  };
  protected readonly selectedTabId = InventoryTab.Topology;
  protected readonly topology = signal<SiteGraphTopology | undefined>(undefined);
  protected readonly settings = signal<SiteTopologySettings | undefined>(undefined);

  constructor() {
    void this.settingsService.readSettings().then(settings => this.settings.set(settings));
    injectScreenVisibility().whileVisible(() =>
      this.inventoryService
        .getDataInitializedObservable()
        .subscribe(() => this.topology.set(this.inventoryService.siteGraphTopology)),
    );
  }

  protected get hasStacks() {
    return !!this.inventoryService.getDeviceStackContainer()?.deviceStackList.length;
  }

  protected getTurnIcon({ orientation }: SiteTopologySettings) {
    return orientation === LEFT_RIGHT ? 'qv-topology-change-left' : 'qv-topology-change-right';
  }

  protected openStacks(explodeStack: boolean) {
    this.change({ explodeStack });
  }

  protected turn() {
    this.change({ orientation: this.settings()!.orientation === LEFT_RIGHT ? TOP_BOTTOM : LEFT_RIGHT });
  }

  protected showClients(type: ClientTypeEnum) {
    const filter = new ListFilter<ClientListEntry>(
      ListFilter.valueTrue(type === ClientTypeEnum.WIRELESS ? 'isWireless' : 'isWired'),
      type.getStr(),
    );
    this.clientListService.setFiltering({ filter, label: this.translateService.instant(type.getStr()) });
    void this.navController.navigateForward(sitePath(this.siteId, 'clients', 'client-list'));
  }

  protected async showDetails(node: TopologyNode) {
    const entity = node.device ?? node.deviceStack;
    const buttonItems = entity
      ? this.getActions(entity, node.device?.config.deviceStackId)
      : [{ text: 'global-common.ok' }];
    const componentProps = {
      node,
      explodeStack: this.settings()!.explodeStack,
      popoverContent: { buttonItems, descriptionMaxHeight: 400 },
    };
    const popover = await this.popoverController.create({
      component: TopologyNodeDetailComponent,
      componentProps,
      cssClass: 'centered-popover',
    });
    await popover.present();
  }

  /** Returns the buttons for a device or a stack. The action that users need most often comes last. */
  private getActions(entity: DeviceOrStack, stackId?: string): PopupButtonItem[] {
    const { isNetworkDiagnosticsSupported, isLocatorLedSupported } = this.capabilitiesService;
    const ownPath = this.inventoryNavigationService.getDeviceEntityDetailsPathFromDeviceEntity(entity);
    const detailsPath = stackId ? this.inventoryNavigationService.getDeviceStackDetailsPath(stackId) : ownPath;
    const testPath = sitePath(this.siteId, 'connectivity-test');
    const locatePath = `${ownPath}/device-action/locate`;
    const { isActive, isUp } = entity.statusInfo;
    const canLocate = isUp && entity.isKnown && isLocatorLedSupported && this.mayLocate();
    const mayTest = this.mayStartTest() && this.mayEndTest();
    const canTest = isActive && (entity.isStack || entity.isKnown) && isNetworkDiagnosticsSupported && mayTest;
    const actions: (PopupButtonItem | false)[] = [
      canLocate && {
        text: 'devices-topology.actions.locate',
        handler: () => void this.navController.navigateForward(locatePath),
      },
      canTest && {
        text: 'connectivity-test.action-name',
        handler: () =>
          void this.navController.navigateForward(testPath, {
            queryParams: { deviceEntityId: stackId ?? entity.id },
          }),
      },
      {
        text: 'devices-topology.actions.details',
        handler: () =>
          void this.navController.navigateForward(detailsPath, { state: { showPortsForDeviceId: entity.id } }),
      },
    ];
    return actions.filter(action => action !== false);
  }

  private change(change: Partial<SiteTopologySettings>) {
    const settings = { ...this.settings()!, ...change };
    this.settings.set(settings);
    this.settingsService.saveSettings(settings);
  }
}

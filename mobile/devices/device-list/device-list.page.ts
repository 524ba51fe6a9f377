import { Component, ElementRef, inject, NgZone, OnDestroy, ViewEncapsulation } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { DeviceOrStack } from '@common/devices/combined-inventory';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceStatusDurationTextComponent } from '@common/devices/device-status-duration-text.component';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { whenPageVisible } from '@mobile/blocks/after-frame';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { FontResizeTextComponent } from '@mobile/blocks/font-resize-text.component';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService, InventoryTab } from '@mobile/site/inventory.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** Names up to this number of characters fit on one line on every phone. */
const SHORT_NAME = 15;
/** Approximate height of a row in px. The page first draws only the rows that fit into the upper half of the screen. */
const ROW_HEIGHT = 60;

/** The devices and stacks of the site, sorted by severity. */
@Component({
  selector: 'app-device-list',
  imports: [
    PAGE_PARTS,
    DeviceStatusDurationTextComponent,
    EmptyStateComponent,
    FontResizeTextComponent,
    LoadingSpinnerComponent,
    NavigationTabsComponent,
    SubBannerComponent,
  ],
  encapsulation: ViewEncapsulation.None,
  // One listener for all rows, because a listener for each row would slow down drawing.
  host: { '(click)': 'onClick($event.target)' },
  templateUrl: './device-list.page.html',
  styleUrl: './device-list.page.scss',
})
export class DeviceListPage implements OnDestroy {
  protected readonly inventoryService = inject(InventoryService);
  private readonly inventoryNavigationService = inject(InventoryNavigationService);
  private readonly navController = inject(NavController);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly permissionsService = inject(PermissionsService);
  private readonly translateService = inject(TranslateService);

  private readonly siteId = inject(SelectedSiteService).getSelectedId();
  private readonly extendNetworkPath = sitePath(this.siteId, 'inventory', 'extend-network');
  protected readonly headerOptions = {
    headerTitleKey: 'devices-list.title',
    backButtonDefaultHref: sitePath(this.siteId, 'home'),
    hasAlertsButton: true,
  };
  protected readonly selectedTabId = InventoryTab.Devices;
  protected isPageVisible = false;
  private cached?: {
    entityList: DeviceOrStack[];
    language: string | null;
    rows: ReturnType<DeviceListPage['toRow']>[];
  };

  private readonly screenVisibility = injectScreenVisibility();
  protected readonly loadState = this.screenVisibility.watch(this.inventoryService.combinedInventoryDatasource);

  constructor() {
    const zone = inject(NgZone);
    whenPageVisible(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, () =>
      zone.run(() => (this.isPageVisible = true)),
    );
    // the cached devices are shown until the response arrives
    this.screenVisibility.whileVisible(() => this.inventoryService.refresh());
  }

  ngOnDestroy() {
    this.inventoryService.resetFiltering();
  }

  protected onClick(target: EventTarget | null) {
    const item = (target as Element | null)?.closest('li');
    const row = item && this.cached?.rows[[...item.parentElement!.children].indexOf(item)];
    if (row)
      void this.navController.navigateForward(
        this.inventoryNavigationService.getDeviceEntityDetailsPathFromDeviceEntity(row.entity),
      );
  }

  extendNetwork() {
    void this.navController.navigateForward(this.extendNetworkPath);
  }

  /**
   * Whether the user can add devices. Requires the permissions to search for devices and to add them, and a site that
   * isn't full.
   */
  protected canExtendNetwork() {
    const isPermitted = [ApiSitePermission.ExtendNetworkUpdateAll, ApiSitePermission.ExtendNetworkExecuteAll].every(
      permission => this.permissionsService.has(permission),
    );
    return isPermitted && !this.capabilitiesService.isMaximumDeviceSupportedReached;
  }

  /** Returns the rows to draw. They are cached until the devices or the language change. */
  protected getRows() {
    const { entityList } = this.inventoryService;
    const language = this.translateService.getCurrentLang();
    if (this.cached?.entityList !== entityList || this.cached.language !== language) {
      this.cached = { entityList, language, rows: entityList.map(entity => this.toRow(entity)) };
    }
    return this.isPageVisible ? this.cached.rows : this.cached.rows.slice(0, screen.height / 2 / ROW_HEIGHT);
  }

  /** Calculates all values of a row in advance, so that change detection stays fast on a site with many devices. */
  private toRow(entity: DeviceOrStack) {
    const { name, statusInfo } = entity;
    const { health, isTransientState, statusColor, statusIcon } = statusInfo;
    const isLong = name.length > SHORT_NAME;
    const isDown = statusInfo.isOperationalStateDown;
    const isPoor = isDown || health === HealthSeverityEnum.POOR;
    const withMembersCount = (text: string) =>
      entity instanceof DeviceStack ? entity.deviceStackMembers.getMembersCountText(text) : text;
    return {
      entity,
      title: isLong ? '' : withMembersCount(name),
      longName: isLong ? name : '',
      membersCount: withMembersCount(''),
      icon: `device-icon ${entity.getIcon()}`,
      isBusy: isTransientState,
      /** CSS classes that highlight devices with problems. */
      emphasis: isPoor && !isTransientState ? `is-poor ${isDown ? 'is-down' : ''}` : null,
      health: this.translateService.instant(health.getStr()) as string,
      healthIcon: `list-icon operational-state ${isTransientState ? 'gone' : `${statusIcon} ${statusColor}`}`,
    };
  }
}

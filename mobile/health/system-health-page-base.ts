import { Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { Site } from '@common/sites/site';
import { ApiSiteCapability, ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { DeviceMoreActionEnum } from '@mobile/blocks/device-more-action-enum';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { NavigationTab } from '@mobile/blocks/navigation-tabs.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { TranslateService } from '@ngx-translate/core';
import { startWith } from 'rxjs';

export enum SystemHealthTab {
  OVERVIEW = 'overview',
  EVENT_LIST = 'event-list',
}

/** Base class of the health overview and the event list. Contains the tabs and the header with the menu. */
@Directive()
export abstract class SystemHealthPageBase {
  private readonly selectedSiteService = inject<SelectedSiteService<Site>>(SelectedSiteService);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly permissionsService = inject(PermissionsService);
  private readonly translateService = inject(TranslateService);
  protected readonly navController = inject(NavController);
  protected readonly sitePath = sitePath(this.selectedSiteService.getSelectedId());
  protected readonly screen = injectScreenVisibility();

  protected topNavigationTabs: NavigationTab[] = [];
  protected headerOptions: HeaderOptions = {
    headerTitleKey: 'system-health.title',
    backButtonDefaultHref: `${this.sitePath}/home`,
    alwaysShowAlerts: true,
  };
  private hasDiagnostics = false;

  constructor() {
    this.translateService.onLangChange.pipe(startWith(undefined), takeUntilDestroyed()).subscribe(() => {
      const tab = (id: SystemHealthTab, label: string, page: string) => ({
        id,
        text: this.translateService.instant(label) as string,
        route: `${this.sitePath}/tabs/system-health/${page}`,
      });
      this.topNavigationTabs = [
        tab(SystemHealthTab.OVERVIEW, 'system-health.label-overview', 'health-overview'),
        tab(SystemHealthTab.EVENT_LIST, 'system-health.label-events', 'health-event-list'),
      ];
      this.updateMenu();
    });
    this.screen.read(inject(InventoryDatasource), inventory => {
      this.hasDiagnostics = inventory.hasNetworkDiagnosticsCapability;
      this.updateMenu();
    });
    this.screen.whileVisible(() =>
      this.capabilitiesService.isCapabilitiesInitializedObservable().subscribe(() => this.updateMenu()),
    );
    this.screen.whileVisible(() =>
      this.permissionsService.getPermissionsObservable().subscribe(() => this.updateMenu()),
    );
  }

  /** Whether to show the tabs. Sites without an event log have only one page, so they need no tabs. */
  protected get showTopNavigationTabs() {
    return !!this.selectedSiteService.getSelected()?.capabilities.hasCapability(ApiSiteCapability.UserEvents);
  }

  private updateMenu() {
    const route = `${this.sitePath}/connectivity-test`;
    const isOffered =
      this.hasDiagnostics &&
      this.capabilitiesService.isNetworkDiagnosticsSupported &&
      this.permissionsService.has(ApiSitePermission.ConnectivityTestExecuteAll) &&
      !this.selectedSiteService.getSelected()?.systemHealthAlerts?.updateInProgress;
    const label = isOffered
      ? (this.translateService.instant('system-health.label-connectivity-test') as string)
      : undefined;
    if (label === this.headerOptions.moreMenuOptions?.menuItems?.[0].label) return;
    this.headerOptions = {
      ...this.headerOptions,
      moreMenuOptions: label
        ? { canShowOptions: true, menuItems: [{ id: DeviceMoreActionEnum.CONNECTIVITY_TEST, label, route }] }
        : undefined,
    };
  }
}

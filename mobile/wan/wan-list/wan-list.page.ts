import { Component, inject } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import type { WanContainer } from '@common/wan/wan-container';
import { WanDatasource } from '@common/wan/wan.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { NetworkListPageBase } from '@mobile/blocks/network-list-page-base';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The internet connections of the site. */
@Component({
  selector: 'app-wan-list',
  imports: [PAGE_PARTS, NavigationTabsComponent],
  templateUrl: './wan-list.page.html',
})
export class WanListPage extends NetworkListPageBase {
  private readonly navController = inject(NavController);
  private readonly permissionsService = inject(PermissionsService);
  private readonly wanDatasource = inject(WanDatasource);

  protected readonly selectedTabId = NetworksRoutePathEnum.WAN;
  protected wans?: WanContainer;
  protected readonly loadState = injectScreenVisibility().read(this.wanDatasource, wans => (this.wans = wans));
  protected readonly poor = HealthSeverityEnum.POOR;

  protected get canAddNetwork() {
    return this.permissionsService.has(ApiSitePermission.NetworkCreateAll) && (!this.wans || this.wans.canAddNewEntity);
  }

  protected addNetwork() {
    void this.navController.navigateForward(this.getPath('network', NetworksRoutePathEnum.WAN, 'create'));
  }

  protected openWan(id: string) {
    void this.navController.navigateForward(this.getPath('network', NetworksRoutePathEnum.WAN, id, 'overview'));
  }
}

import { Component, inject } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ordinal } from '@common/core/ordinal';
import { SpanningTree } from '@common/devices/spanning-tree';
import { SpanningTreeDatasource } from '@common/devices/spanning-tree.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { reuseWhileSaving, SaveOnChange } from '@mobile/shell/save-on-change';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { finalize, map } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** Switches the spanning tree protocol on and off, and shows its root bridge. */
@Component({
  selector: 'app-loop-protection',
  imports: [PAGE_PARTS, LinkItemBlockComponent, ToggleBlockComponent],
  templateUrl: './loop-protection.page.html',
  styleUrl: '../actions/actions.scss',
})
export class LoopProtectionPage {
  private readonly stpDatasource = inject(SpanningTreeDatasource);
  private readonly permissionsService = inject(PermissionsService);
  private readonly inventoryNavigationService = inject(InventoryNavigationService);
  private readonly navController = inject(NavController);
  protected readonly capabilitiesService = inject(CapabilitiesService);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();

  protected readonly headerOptions = {
    headerTitleKey: 'loop-protection.title',
    backButtonDefaultHref: sitePath(this.siteId, 'tabs', 'inventory', 'device-list'),
    hasAlertsButton: true,
  };
  protected readonly bridgePriorityPath = sitePath(this.siteId, 'inventory', 'loop-protection', 'bridge-priority');
  protected spanningTree?: SpanningTree;
  protected readonly isEnabled = reuseWhileSaving(
    'loop protection',
    () =>
      new SaveOnChange<boolean>(
        useRstp =>
          this.stpDatasource.update({ prepareData: () => ({ useRstp }) }, { siteId: this.siteId }).pipe(
            map(() => undefined),
            finalize(() => this.stpDatasource.forceRefresh(false)),
          ),
        { reload: () => this.stpDatasource.getOnce().pipe(map(({ spanningTree }) => spanningTree.useRstp)) },
      ),
  );

  protected readonly loadState = injectScreenVisibility().read(this.stpDatasource, ({ spanningTree }) => {
    this.spanningTree = spanningTree;
    this.isEnabled.stored = spanningTree.useRstp;
  });

  protected canUpdate() {
    return (
      this.capabilitiesService.canDisableRstp && this.permissionsService.has(ApiSitePermission.SpanningTreeUpdateAll)
    );
  }

  protected getChangesOrdinal({ topologyChangesCount }: SpanningTree) {
    return ordinal(topologyChangesCount);
  }

  protected openRootBridge(id: string) {
    void this.navController.navigateForward(this.inventoryNavigationService.getDeviceDetailsPath(id));
  }
}

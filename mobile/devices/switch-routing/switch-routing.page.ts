import { Component, inject } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import { ApiSitePermission } from '@common/wire/access';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { SaveOnChange } from '@mobile/shell/save-on-change';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { NetworkService } from '@mobile/site/network.service';
import { finalize, map, Observable } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** How long a switch needs until the networks report their routing state. */
const SETTLING_MS = 10_000;

/** Lets a switch or a stack route traffic between the networks of the site. */
@Component({
  selector: 'app-switch-routing',
  imports: [PAGE_PARTS, LoadingSpinnerComponent, ToggleBlockComponent],
  template: `
    <header id="switch-routing-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="switch-routing-page-content">
      <app-toggle-block
        id="switch-routing-allow-between-networks-toggle"
        label="routing.allow-routing-between-networks-label"
        [readonly]="!canUpdate()"
        [checked]="!!isRouter.value"
        (change)="allow($event)"
      />
      @if (isRouter.value && networks) {
        @if (isSettling || entity.statusInfo.isSynchronizing) {
          <app-loading-spinner />
        } @else {
          <ul role="list" class="rows">
            @for (network of networks; track network.id) {
              @let state = getState(network);
              <li>
                <button
                  type="button"
                  class="link-row"
                  [class.is-poor]="state.isPoor"
                  [disabled]="network.isManagement"
                  (click)="open(network)"
                >
                  <div>
                    <div class="text-bold">{{ network.name }}</div>
                    <div class="description-grayed">{{ state.text | translate }} {{ state.subnet }}</div>
                  </div>
                  @if (state.isRouted) {
                    <i aria-hidden="true" class="qv-routing"></i>
                  }
                </button>
              </li>
            }
          </ul>
        }
      }
    </ion-content>
  `,
  styles: `
    app-loading-spinner {
      display: flex;
      margin-top: var(--qv-space-6);
    }
    i {
      color: var(--qv-good-text);
    }
    .is-poor i {
      color: var(--qv-poor-text);
    }
  `,
})
export class SwitchRoutingPage {
  private readonly inventoryService = inject(InventoryService);
  private readonly networkService = inject(NetworkService);
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  private readonly permissionsService = inject(PermissionsService);
  private readonly goTo = injectGoTo();
  private readonly siteId = inject(SelectedSiteService).getSelectedId();

  /** The device or stack that the guard of the route has selected. */
  protected entity = this.inventoryService.getCurrentDeviceEntitySummary()!;
  protected readonly headerOptions = {
    headerTitleKey: 'routing.title',
    backButtonDefaultHref: inject(InventoryNavigationService).getDeviceEntityDetailsPathFromDeviceEntity(this.entity),
    hasAlertsButton: true,
  };
  protected readonly isRouter = new SaveOnChange<boolean>(isRouter => this.save(isRouter));
  protected networks = getActive(this.networkService.getWiredNetworkList());
  protected isSettling = false;

  constructor() {
    this.isRouter.stored = this.entity.config.isRouter;
    const screen = injectScreenVisibility();
    screen.whileVisible(() =>
      this.inventoryService.getDataInitializedObservable().subscribe(() => {
        const entity = this.inventoryService.getCurrentDeviceEntitySummary();
        if (entity?.id !== this.entity.id) return;
        this.entity = entity;
        this.isRouter.stored = entity.config.isRouter;
      }),
    );
    screen.whileVisible(() => {
      const subscription = this.networkService
        .getWiredNetworkContainerPeriodically()
        .subscribe(container => (this.networks = getActive(container.getWiredNetworks())));
      this.networkService.startPolling();
      return () => {
        subscription.unsubscribe();
        this.networkService.stopPulling();
      };
    });
  }

  protected canUpdate() {
    return this.permissionsService.has(
      this.entity instanceof DeviceStack
        ? ApiSitePermission.DeviceStacksUpdateAll
        : ApiSitePermission.InventoryUpdateAll,
    );
  }

  protected getState({ isManagement, isIpRoutingEnabled, ipRoutingState }: WiredNetworkEntity) {
    const isRouted = isManagement || isIpRoutingEnabled;
    if (!isRouted) return { isRouted, isPoor: false, text: 'routing.not-routable-label', subnet: '' };
    return {
      isRouted,
      isPoor: !ipRoutingState,
      text: ipRoutingState ? 'routing.routable-label' : 'routing.no-ip-address-message',
      subnet: ipRoutingState?.getStr() ?? '',
    };
  }

  protected open({ id, isManagement }: WiredNetworkEntity) {
    if (!isManagement) this.goTo('switch-routing-network', id);
  }

  protected allow(isRouter: boolean) {
    this.isRouter.change(isRouter);
    if (!isRouter) return;
    this.isSettling = true;
    setTimeout(() => (this.isSettling = false), SETTLING_MS);
  }

  private save(isRouter: boolean) {
    const copy = copyToEdit(this.entity);
    copy.config.isRouter = isRouter;
    const datasource = copy instanceof DeviceStack ? this.deviceStackDatasource : this.inventoryDatasource;
    const request: Observable<unknown> = datasource.update(copy, { siteId: this.siteId });
    return request.pipe(
      // updates `entity` now instead of with the next poll, because the next change is made in a copy of `entity`
      map(() => void (this.entity.config.isRouter = isRouter)),
      finalize(() => {
        this.networkService.forceRefresh();
        this.inventoryService.combinedInventoryDatasource.forceRefresh(false);
      }),
    );
  }
}

const getActive = (networks?: WiredNetworkEntity[]) => networks?.filter(({ active }) => active);

import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import { ApiSitePermission } from '@common/wire/access';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { injectShownScreen } from '@mobile/shell/shown-screen';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { NetworkService } from '@mobile/site/network.service';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize, Observable } from 'rxjs';

/** So long a switch needs until the networks tell how they are routed. */
const SETTLING_MS = 10_000;

/** Makes a switch or a stack the router of the site's networks. */
@Component({
  selector: 'app-switch-routing',
  imports: [HeaderComponent, IonContent, IonItem, IonLabel, IonList, LoadingSpinnerComponent, ToggleBlockComponent, TranslatePipe],
  template: `
    <header id="switch-routing-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="switch-routing-page-content">
      <app-toggle-block
        id="switch-routing-allow-between-networks-toggle"
        label="routing.allow-routing-between-networks-label"
        [readonly]="!canUpdate()"
        [checked]="isRouter"
        (change)="save($event)"
      />
      @if (isRouter && networks) {
        @if (isSettling || entity.statusInfo.isSynchronizing) {
          <app-loading-spinner />
        } @else {
          <ion-list>
            @for (network of networks; track network.id) {
              @let state = getState(network);
              <ion-item [button]="!network.isManagement" [detail]="false" [class.is-poor]="state.isPoor" (click)="open(network)">
                <ion-label>
                  <div class="text-bold">{{ network.name }}</div>
                  <div class="description-grayed">{{ state.text | translate }} {{ state.subnet }}</div>
                </ion-label>
                @if (state.isRouted) {
                  <i slot="end" aria-hidden="true" class="qv-routing"></i>
                }
              </ion-item>
            }
          </ion-list>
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
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);

  /** The way here has selected it. */
  protected entity = this.inventoryService.getCurrentDeviceEntitySummary()!;
  protected readonly headerOptions = {
    headerTitleKey: 'routing.title',
    backButtonDefaultHref: inject(InventoryNavigationService).getDeviceEntityDetailsPathFromDeviceEntity(this.entity),
    hasAlertsButton: true,
  };
  protected isRouter = this.entity.config.isRouter;
  protected networks = getActive(this.networkService.getWiredNetworkList());
  protected isSettling = false;
  /** One for several changes in a row: the next is a change to what the former has saved. */
  private edited = copyToEdit(this.entity);
  private savesUnderWay = 0;

  constructor() {
    const screen = injectShownScreen();
    screen.whileShown(() =>
      this.inventoryService.getDataInitializedObservable().subscribe(() => {
        const entity = this.inventoryService.getCurrentDeviceEntitySummary();
        if (entity?.id !== this.entity.id) return;
        this.entity = entity;
        if (this.savesUnderWay) return;
        this.edited = copyToEdit(entity);
        this.isRouter = entity.config.isRouter;
      }),
    );
    screen.whileShown(() => {
      const following = this.networkService.getWiredNetworkContainerPeriodically().subscribe(container => (this.networks = getActive(container.getWiredNetworks())));
      this.networkService.startPolling();
      return () => {
        following.unsubscribe();
        this.networkService.stopPulling();
      };
    });
  }

  protected canUpdate() {
    return this.permissionsService.has(this.entity instanceof DeviceStack ? ApiSitePermission.DeviceStacksUpdateAll : ApiSitePermission.InventoryUpdateAll);
  }

  protected getState({ isManagement, isIpRoutingEnabled, ipRoutingState }: WiredNetworkEntity) {
    const isRouted = isManagement || isIpRoutingEnabled;
    if (!isRouted) return { isRouted, isPoor: false, text: 'routing.not-routable-label', subnet: '' };
    return { isRouted, isPoor: !ipRoutingState, text: ipRoutingState ? 'routing.routable-label' : 'routing.no-ip-address-message', subnet: ipRoutingState?.getStr() ?? '' };
  }

  protected open({ id, isManagement }: WiredNetworkEntity) {
    if (!isManagement) void this.navController.navigateForward(['switch-routing-network', id], { relativeTo: this.route });
  }

  /** At once. After a failure, of which the person has been told, the switch shows what holds. */
  protected save(isRouter: boolean) {
    const datasource = this.entity instanceof DeviceStack ? this.deviceStackDatasource : this.inventoryDatasource;
    this.edited.config.isRouter = isRouter;
    this.isRouter = isRouter;
    this.savesUnderWay++;
    if (isRouter) {
      this.isSettling = true;
      setTimeout(() => (this.isSettling = false), SETTLING_MS);
    }
    const request: Observable<unknown> = datasource.update(this.edited);
    request
      .pipe(
        finalize(() => {
          this.savesUnderWay--;
          this.networkService.forceRefresh();
          this.inventoryService.combinedInventoryDatasource.forceRefresh(false);
        }),
      )
      .subscribe({ error: () => this.savesUnderWay === 1 && (this.isRouter = !isRouter) });
  }
}

const getActive = (networks?: WiredNetworkEntity[]) => networks?.filter(({ active }) => active);

import { Component, inject, OnDestroy, viewChild } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { Alert } from '@common/alerts/alert';
import { ApplicationsConfigDatasource } from '@common/applications/applications-config.datasource';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ClientBase } from '@common/clients/client-base';
import { ClientDetails } from '@common/clients/client-details';
import { ClientDetailsDatasource } from '@common/clients/client-details.datasource';
import { ClientSummaryDatasource } from '@common/clients/client-summary.datasource';
import { CustomValidators } from '@common/core/custom-validators';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { deepClone } from '@common/core/records';
import { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { sitePath } from '@mobile/app/paths';
import { AlertStatusComponent } from '@mobile/blocks/alert-status.component';
import { CarouselComponent } from '@mobile/blocks/carousel.component';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { MoreMenuItem, showMoreMenu } from '@mobile/blocks/more-menu-pop-over.component';
import { InactiveClientError } from '@mobile/shell/inactive-client-error';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SaveNameOnLeave } from '@mobile/shell/save-name-on-leave';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { SubmitService } from '@mobile/shell/submit.service';
import { ClientActionEnum, ClientListService } from '@mobile/site/client-list.service';
import { NavigationService } from '@mobile/site/navigation.service';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { TranslateService } from '@ngx-translate/core';
import { merge, Subscription, tap } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { ClientConnectionComponent } from './client-connection.component';

enum ClientMoreActionEnum {
  BLOCK_CLIENT_ACTION,
  RESERVE_IP,
  POWER_CYCLE_PORT,
  ADD_TO_WATCHLIST,
  REMOVE_FROM_WATCHLIST,
}

/** A client: its alerts, its connections, and the actions on it. Saves a changed name when the user leaves the page. */
@Component({
  selector: 'app-client-overview',
  imports: [
    PAGE_PARTS,
    AlertStatusComponent,
    CarouselComponent,
    ClientConnectionComponent,
    InputFieldComponent,
    ReactiveFormsModule,
    StaticFieldComponent,
  ],
  templateUrl: './client-overview.page.html',
  styleUrl: './client-overview.page.scss',
})
export class ClientOverviewPage implements OnDestroy {
  private readonly clientListService = inject(ClientListService);
  private readonly clientDetailsDatasource = inject(ClientDetailsDatasource);
  private readonly clientSummaryDatasource = inject(ClientSummaryDatasource);
  private readonly applicationsConfigDatasource = inject(ApplicationsConfigDatasource);
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly permissionsService = inject(PermissionsService);
  private readonly navigationService = inject(NavigationService);
  private readonly submitService = inject(SubmitService);
  private readonly popoverController = inject(PopoverController);
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly siteId = inject(SelectedSiteService).getSelectedId() ?? '';

  private readonly screen = injectScreenVisibility();
  private readonly nameField = viewChild(InputFieldComponent);
  protected readonly headerOptions = {
    headerTitleKey: 'client-overview.title',
    backButtonDefaultHref: sitePath(this.siteId, 'tabs', 'clients', 'client-list'),
    hasAlertsButton: true,
  };
  protected readonly maxNameLength = ClientBase.NAME_MAX_LENGTH;
  protected client?: ClientDetails;
  protected readonly clientName = SaveNameOnLeave.forPage({
    owner: `client ${this.clientListService.getCurrentClient()?.id}`,
    validators: [CustomValidators.maxSize(this.maxNameLength)],
    failureKey: 'client-overview.error-client-name',
  });
  protected moreMenuItems: MoreMenuItem[] = [];
  protected isApplicationCategorizationEnabled = true;
  protected deviceByDeviceIdMap?: Map<string, InventoryDevice>;
  /** The subscriptions of the page while it is visible. */
  private subscription?: Subscription;

  constructor() {
    this.screen.whileVisible(() => {
      this.watchClient();
      return () => {
        this.subscription?.unsubscribe();
        this.updateClientName();
      };
    });
  }

  ngOnDestroy() {
    if (this.clientListService.getCurrentClient()?.id === this.client?.id) this.clientListService.clearClient();
  }

  protected canUpdateName() {
    return this.isPermitted(ApiSitePermission.ClientUpdateClientName);
  }

  protected getHostname({ hostname, dnsDomainSuffix }: ClientDetails) {
    return [hostname, dnsDomainSuffix].filter(Boolean).join('.');
  }

  /** Called for the Go key of the keyboard: closes the keyboard, unless the name is invalid. */
  protected clientSubmit() {
    if (this.clientName.control.valid) void this.nameField()?.setBlur();
    else void this.nameField()?.setFocus();
  }

  protected showAlertDetails(alert: Alert) {
    this.navigationService.navigateToAlertDetails(alert.id);
  }

  protected async onMoreActions(event: Event) {
    const { client } = this;
    const chosen = await showMoreMenu(this.popoverController, this.moreMenuItems, event);
    if (!client || !chosen) return;
    switch (chosen.id) {
      case ClientMoreActionEnum.BLOCK_CLIENT_ACTION:
        this.perform(ClientActionEnum.BLOCK, client);
        return this.goBack();
      case ClientMoreActionEnum.POWER_CYCLE_PORT:
        this.perform(ClientActionEnum.POWER_CYCLE, client);
        return this.goBack();
      case ClientMoreActionEnum.ADD_TO_WATCHLIST:
        return this.perform(ClientActionEnum.ADD_TO_WATCHLIST, client);
      case ClientMoreActionEnum.REMOVE_FROM_WATCHLIST:
        // an offline client is listed only on the watchlist: when it is removed from there, close its page, unless the
        // user has already left the page
        return this.perform(
          ClientActionEnum.REMOVE_FROM_WATCHLIST,
          client,
          () => !client.isOnline && this.screen.isVisible && this.goBack(),
        );
    }
  }

  private watchClient() {
    const running = (this.subscription = new Subscription());
    running.add(
      this.clientListService.getSelectedClient().subscribe(client => {
        if (client && (!this.client || client.id === this.client.id)) this.initClient(client);
        else if (!client) throw new InactiveClientError(this.client, this.siteId);
        // the user returns from the page of another client: select the client of this page again
        else this.clientListService.setSelectedClient(this.client);
      }),
    );
    // if the page was opened by a link, the permissions and capabilities may arrive after the client
    const { permissionsService, capabilitiesService } = this;
    running.add(
      merge(
        permissionsService.getPermissionsObservable(),
        capabilitiesService.isCapabilitiesInitializedObservable(),
      ).subscribe(() => this.client && this.setMoreActions(this.client)),
    );
  }

  private initClient(client: ClientDetails) {
    this.clientName.stored = client.name;
    this.client = client;
    this.subscription?.add(
      this.applicationsConfigDatasource.getOnceRecent().subscribe({
        next: response =>
          (this.isApplicationCategorizationEnabled =
            response.getConfiguration().isApplicationCategorizationEnabled === true),
        error: (error: unknown) => this.logger.error(describeError(error)),
      }),
    );
    if (!this.deviceByDeviceIdMap) {
      this.subscription?.add(
        this.inventoryDatasource.getOnceRecent().subscribe({
          next: inventory => (this.deviceByDeviceIdMap = inventory.getDevicesByDeviceIdMap()),
          error: (error: unknown) => this.logger.error(describeError(error)),
        }),
      );
    }
    this.setMoreActions(client);
  }

  private setMoreActions(client: ClientDetails) {
    const reserveIpUrl = client.isOnline ? this.getReserveIpUrl(client) : undefined;
    const item = (id: ClientMoreActionEnum, label: string, isOffered: boolean): MoreMenuItem[] =>
      isOffered ? [{ id, label: this.translateService.instant(label) as string }] : [];
    this.moreMenuItems = [
      ...item(
        ClientMoreActionEnum.REMOVE_FROM_WATCHLIST,
        'client-overview.more-actions.watchlist-remove',
        client.isWatchlisted && this.isPermitted(ApiSitePermission.ClientExecuteRemoveFromWatchlist),
      ),
      ...item(
        ClientMoreActionEnum.ADD_TO_WATCHLIST,
        'client-overview.more-actions.watchlist-add',
        !client.isWatchlisted &&
          this.clientListService.canAddWatchlistClient &&
          this.isPermitted(ApiSitePermission.ClientExecuteAddToWatchlist),
      ),
      ...item(
        ClientMoreActionEnum.BLOCK_CLIENT_ACTION,
        'client-overview.more-actions.block',
        client.isBlockable && this.isPermitted(ApiSitePermission.BlockedClientCreateAll),
      ),
      ...item(ClientMoreActionEnum.RESERVE_IP, 'client-overview.reserve-ip', !!reserveIpUrl).map(reservation => ({
        ...reservation,
        route: reserveIpUrl,
        routeOptions: { state: { saveWithButton: true } },
      })),
      ...item(
        ClientMoreActionEnum.POWER_CYCLE_PORT,
        'client-overview.more-actions.power-cycle',
        client.isPowerCyclingAvailable && this.isPermitted(ApiSitePermission.InventoryExecutePowerCyclePort),
      ),
    ];
  }

  private getReserveIpUrl(client: ClientDetails): string | undefined {
    const { isWireless, clientConnections, ipAddress } = client;
    // the connection whose network has assigned the client's address
    const connection = isWireless
      ? clientConnections[0]
      : clientConnections.find(({ networkIpAddress }) => networkIpAddress === ipAddress);
    const networkId = isWireless ? connection?.wirelessUnderlyingWiredNetworkId : connection?.networkId;
    const { isGatewayConfigurationSupported, isDhcpIpReservationSupported } = this.capabilitiesService;
    const isAvailable =
      networkId && isGatewayConfigurationSupported && isDhcpIpReservationSupported && connection?.canReserveIpAddress;
    if (!isAvailable || !this.isPermitted(ApiSitePermission.ClientExecuteReserveIp)) return undefined;
    const names = [
      'site',
      this.siteId,
      'network',
      NetworksRoutePathEnum.WIRED_OVERVIEW,
      networkId,
      'wired-network-ip-assignment',
      'wired-network-edit-ip-reservation',
      client.macAddress.getValue(),
    ];
    return `/${names.map(encodeURIComponent).join('/')}`;
  }

  private perform(action: ClientActionEnum, client: ClientDetails, done?: () => void) {
    // the error message is already displayed
    this.clientListService.performAction(action, client).subscribe({ next: done, error: () => undefined });
  }

  private goBack() {
    void this.submitService.leave(this.headerOptions.backButtonDefaultHref);
  }

  private updateClientName() {
    const { client, siteId } = this;
    if (!client || !this.canUpdateName()) return;
    const rename = (name: string, former: string) => {
      const original = Object.assign(deepClone(client), { name: former });
      const renamed = Object.assign(copyToEdit(original), { name });
      // set the new name in the cached records, too, because they may have been loaded before the change
      const renameCached = () => {
        for (const cached of [client, this.clientListService.getCurrentClient()])
          if (cached?.id === client.id) cached.name = name;
      };
      return this.clientDetailsDatasource
        .update(renamed, { siteId, subPath: [client.id], skipEntityIdInPath: true })
        .pipe(tap(renameCached));
    };
    this.clientName.save(rename).subscribe({
      next: () => {
        this.logger.debug('Client name successfully saved');
        this.clientSummaryDatasource.forceRefresh(false);
      },
      error: () => undefined,
    });
  }

  private isPermitted(permission: ApiSitePermission) {
    return this.permissionsService.has(permission);
  }
}

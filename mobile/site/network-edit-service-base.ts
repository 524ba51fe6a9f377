import { inject, Injectable } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { RestDatasource } from '@common/backend/rest.datasource';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { deepClone } from '@common/core/records';
import { DnsSettings } from '@common/networks/dns-settings';
import { NetworkIpSettings } from '@common/networks/network-ip-settings';
import { ReservedIpSubnetsDatasource } from '@common/networks/reserved-ip-subnets.datasource';
import type { SharedServiceGroup } from '@common/networks/shared-service';
import type { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import type { WiredNetworkListMetaData } from '@common/networks/wired-network-meta-data';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import type { WirelessNetwork } from '@common/networks/wireless-network';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { MoreMenuItem, showMoreMenu } from '@mobile/blocks/more-menu-pop-over.component';
import { PopoverContent, showPopup } from '@mobile/blocks/popups.component';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { TranslateService } from '@ngx-translate/core';
import { defer, first, firstValueFrom, map, Observable, of, race, switchMap } from 'rxjs';

import { NetworkService } from './network.service';

export enum NetworkMoreActionEnum {
  DELETE,
}

/**
 * Holds the one network that the screens edit together: as it is stored, and the copy that they change. Both are copies of
 * what the list shows, which stays as it was read.
 */
@Injectable()
export abstract class NetworkEditServiceBase<Network extends WiredNetworkEntity | WirelessNetwork> {
  protected readonly capabilitiesService = inject(CapabilitiesService);
  protected readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  protected readonly networkService = inject(NetworkService);
  protected readonly reservedIpSubnetsDatasource = inject(ReservedIpSubnetsDatasource);
  protected readonly logger = inject(Logger);
  private readonly permissionsService = inject(PermissionsService);
  private readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly translateService = inject(TranslateService);

  protected abstract readonly networkConfigDatasource: Pick<RestDatasource<unknown>, 'delete'>;

  originalNetwork!: Network;
  /** The copy that is edited. */
  network!: Network;
  isMoreActions = false;

  /** Of the network as it is stored. */
  abstract get wiredNetworkId(): string | null | undefined;
  /** Of the copy. */
  abstract getWiredNetworkId(): string | null | undefined;
  protected abstract findNetwork(id: string): Network | undefined;
  /** What a new network begins with. */
  protected abstract createNetwork(metaData: WiredNetworkListMetaData): Network;
  protected abstract needsScope(network: Network): boolean;
  protected abstract confirmDeletion(): void;

  /** Prepares the network for its screens, or a new one. Yields the copy to edit, or nothing where the site has no such network. */
  initNetwork(id?: string | null): Observable<Network | undefined> {
    return defer(() => {
      this.isMoreActions = false;
      return id ? this.takeStoredNetwork(id) : this.wiredNetworkDatasource.getOnceRecent().pipe(map(({ metaData }) => this.createNetwork(metaData)));
    }).pipe(
      switchMap(network => (network && this.needsScope(network) ? this.proposeScope(network) : of(network))),
      map(network => {
        if (!network) return undefined;
        this.originalNetwork = network;
        this.isMoreActions = !!id && network.isDeletable && this.permissionsService.has(ApiSitePermission.NetworkDeleteAll);
        return (this.network = deepClone(network));
      }),
    );
  }

  hasChanges() {
    return !this.originalNetwork.isEqual(this.network);
  }

  hasSharedServicesChanged(services: readonly SharedServiceGroup[]) {
    const wasShared = new Map(this.originalNetwork.otherNetworkSharedServices.map(({ id, isShared }) => [id, isShared]));
    return services.some(({ id, isShared }) => isShared !== (wasShared.get(id) ?? false));
  }

  updateSharedServices(services: SharedServiceGroup[]) {
    if (!this.wiredNetworkId || !this.hasSharedServicesChanged(services)) return;
    // the copy under edit is sent with them, and would take the change back
    const networks = [this.originalNetwork, this.network];
    // a person may go on switching them before the answer comes
    const sent = deepClone(services);
    this.wiredNetworkDatasource.updateSharedServiceList(this.wiredNetworkId, services).subscribe({
      next: () => {
        for (const { name, isShared } of sent) this.logger.info(`Changed state of shared service: ${name} to ${isShared}`);
        for (const network of networks) network.otherNetworkSharedServices = deepClone(sent);
        // the list is older than the change: the next network opened from it would take it back as well
        this.networkService.forceRefresh();
      },
      error: (error: unknown) => this.logger.error(`Failed to change state of shared service: ${describeError(error)}`),
    });
  }

  async onMoreActions(event: Event) {
    const items: MoreMenuItem[] = [{ id: String(NetworkMoreActionEnum.DELETE), label: this.translateService.instant('network-overview.more-actions.delete') }];
    this.onActionSelected(await showMoreMenu(this.popoverController, items, event));
  }

  onActionSelected(item?: MoreMenuItem) {
    if (item?.id === String(NetworkMoreActionEnum.DELETE)) this.confirmDeletion();
  }

  /** Leaves the page whatever comes of it: a failure has been shown by then. */
  async deleteNetwork() {
    const { id } = this.originalNetwork;
    await this.loadingSpinnerService.present('global-common.loading');
    try {
      await firstValueFrom(this.networkConfigDatasource.delete(this.originalNetwork).pipe(switchMap(() => this.readNetworksAnew())));
      this.logger.info(`Deleted network: ${id}`);
    } catch (error) {
      this.logger.error(`Failed to delete network ${id}: ${describeError(error)}`);
    }
    await this.loadingSpinnerService.dismiss();
    this.capabilitiesService.forceRefresh();
    await this.navController.pop();
  }

  protected readReservedIpSubnets() {
    return this.reservedIpSubnetsDatasource.getOnce({ handleError: true }).pipe(map(({ reservedIpSubnets }) => reservedIpSubnets));
  }

  protected showPopup(popoverContent: PopoverContent) {
    return showPopup(this.popoverController, popoverContent);
  }

  protected askBeforeDeletion(message: string) {
    const buttonItems = [{ text: 'popup-confirm.button-cancel' }, { text: 'popup-confirm.button-delete', handler: () => void this.deleteNetwork() }];
    void this.showPopup({ message, buttonItems });
  }

  /** A link can lead to a network before the networks have been read. */
  private takeStoredNetwork(id: string): Observable<Network | undefined> {
    const known = this.findNetwork(id);
    const found = known ? of(known) : this.networkService.getWiredNetworkListOnce().pipe(map(() => this.findNetwork(id)));
    return found.pipe(map(deepClone));
  }

  /** A free subnet, with whatever else was set for the clients. */
  private proposeScope(network: Network) {
    return this.readReservedIpSubnets().pipe(
      map(reservedIpSubnets => {
        const { ipSubnet, ipReservations } = reservedIpSubnets.generateAvailableWiredDhcpScope();
        const { dns = new DnsSettings(), domainNameSuffix } = network.dhcpScope ?? {};
        network.dhcpScope = NetworkIpSettings.fromIpSubnet(ipSubnet, ipReservations, dns, domainNameSuffix);
        return network;
      }),
    );
  }

  /** Goes on when that fails too. */
  private readNetworksAnew() {
    return race(this.wiredNetworkDatasource.forceRefreshObservable(), this.wiredNetworkDatasource.getReadFailedObservable()).pipe(first());
  }
}

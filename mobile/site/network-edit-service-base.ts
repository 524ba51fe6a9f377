import { inject, Injectable } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { HttpConstants } from '@common/backend/http-constants';
import { RestDatasource } from '@common/backend/rest.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { deepClone } from '@common/core/records';
import { DnsSettings } from '@common/networks/dns-settings';
import { NetworkIpSettings } from '@common/networks/network-ip-settings';
import { ReservedIpSubnetsDatasource } from '@common/networks/reserved-ip-subnets.datasource';
import type { SharedServiceGroup } from '@common/networks/shared-service';
import type { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import type { WiredNetworkListMetaData } from '@common/networks/wired-network-meta-data';
import { WiredNetworkContainer, WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import type { WirelessNetwork } from '@common/networks/wireless-network';
import { ApiSitePermission } from '@common/wire/access';
import { sitePath } from '@mobile/app/paths';
import { askPopup } from '@mobile/blocks/ask-popup';
import type { HeaderOptions } from '@mobile/blocks/header.component';
import type { MoreMenuItem } from '@mobile/blocks/more-menu-pop-over.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SubmitService } from '@mobile/shell/submit.service';
import { TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, map, Observable, of, shareReplay, switchMap, tap, timeout } from 'rxjs';

import { NetworkService } from './network.service';
import { NetworksRoutePathEnum } from './route-paths';

export enum NetworkMoreActionEnum {
  DELETE,
}

/**
 * The network that the pages of an editor share: the original and the copy that the user edits. Each open editor has
 * its own instance (`network-editors.ts`).
 */
@Injectable()
export abstract class NetworkEditServiceBase<Network extends WiredNetworkEntity | WirelessNetwork> {
  protected readonly capabilitiesService = inject(CapabilitiesService);
  protected readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  protected readonly networkService = inject(NetworkService);
  protected readonly reservedIpSubnetsDatasource = inject(ReservedIpSubnetsDatasource);
  protected readonly logger = inject(Logger);
  private readonly permissionsService = inject(PermissionsService);
  protected readonly popoverController = inject(PopoverController);
  private readonly selectedSite = inject(SelectedSiteService);
  protected readonly submitService = inject(SubmitService);
  private readonly translateService = inject(TranslateService);

  protected abstract readonly editorPath: string;
  protected abstract readonly networkConfigDatasource: Pick<RestDatasource<unknown>, 'delete'>;
  /** The beginning of the log entry if the network couldn't be deleted. */
  protected abstract readonly deletionLogText: string;

  originalNetwork!: Network;
  /** The copy that the user edits. */
  network!: Network;
  private scopeProposal: Observable<unknown> = of(undefined);

  /** The ID of `originalNetwork`, or of its wired network if it is wireless. */
  abstract get wiredNetworkId(): string | null | undefined;
  /** The ID of `network`, or of its wired network if it is wireless. */
  abstract getWiredNetworkId(): string | null | undefined;
  protected abstract findNetwork(id: string): Network | undefined;
  /** Creates a new network with its default settings. */
  protected abstract createNetwork(metaData: WiredNetworkListMetaData): Network;
  protected abstract shouldProposeScope(network: Network): boolean;
  /** Whether the current settings of the network require a subnet. If so, the network can't be saved without one. */
  protected abstract hasScope(network: Network): boolean;
  protected abstract confirmDeletion(): Promise<void>;

  get isMoreActions() {
    const { id, isDeletable } = this.originalNetwork;
    return !!id && isDeletable && this.permissionsService.has(ApiSitePermission.NetworkDeleteAll);
  }

  get moreMenuItems(): MoreMenuItem[] {
    return [
      {
        id: NetworkMoreActionEnum.DELETE,
        label: this.translateService.instant('network-overview.more-actions.delete'),
        onClick: () => void this.confirmDeletion(),
      },
    ];
  }

  /** The page to open after the editor if there is no previous page. */
  get backTo() {
    return sitePath(this.selectedSite.getSelectedId(), 'tabs', 'network', NetworksRoutePathEnum.LAN);
  }

  /**
   * Returns the header of a sub-page. `above` is the path of its parent page within the editor, for example
   * `network-schedule`. By default, the parent is the first page of the editor.
   */
  getSubPageHeader(headerTitleKey: string, ...above: string[]): HeaderOptions {
    const { id } = this.originalNetwork;
    const path = ['network', this.editorPath, id, ...above].filter(Boolean);
    return {
      headerTitleKey,
      backButtonDefaultHref: sitePath(this.selectedSite.getSelectedId(), ...path),
      hasAlertsButton: !!id,
    };
  }

  /**
   * Loads the network for the pages of the editor, or creates a new network if there is no ID. Emits the copy to edit,
   * or `undefined` if the site has no such network. The defaults of a new network depend on the capabilities: wrap the
   * routes in `openAtOnce`, which waits for the capabilities.
   */
  initNetwork(id?: string | null): Observable<Network | undefined> {
    const found = id
      ? this.loadStoredNetwork(id)
      : this.wiredNetworkDatasource.getOnceRecent().pipe(map(({ metaData }) => this.createNetwork(metaData)));
    return found.pipe(
      map(network => {
        if (!network) return undefined;
        this.originalNetwork = network;
        this.network = copyToEdit(network);
        this.scopeProposal = this.shouldProposeScope(network)
          ? this.proposeScope(this.originalNetwork, this.network)
          : of(undefined);
        return this.network;
      }),
    );
  }

  /** Saves the network and closes the editor. Resolves to whether that succeeded. */
  save(request: Observable<unknown>) {
    const { network } = this;
    const name = network.getName();
    // the network can't be saved without a subnet: wait until one has been proposed
    const scope = this.hasScope(network)
      ? this.scopeProposal.pipe(timeout(HttpConstants.REQUEST_TIMEOUT_MS))
      : of(undefined);
    return this.submitService
      .submitAndGoBack({
        request: scope.pipe(switchMap(() => request)),
        message: 'network-overview.text-configuring',
        logText: 'Network Configuration error',
        reload: () => this.wiredNetworkDatasource.forceRefreshObservable(),
        name,
        backTo: this.backTo,
      })
      .then(isSaved => {
        // reload the capabilities, because they contain the limits for new networks
        if (isSaved) this.capabilitiesService.forceRefresh();
        return isSaved;
      });
  }

  /** Goes back one page without confirmation. The copy is discarded with the editor. */
  discard() {
    return this.submitService.leave(this.backTo);
  }

  /**
   * The stored subnet. The user can select it again, although the list of reserved subnets may contain it. Undefined for
   * a new network, and if another network has taken the subnet while this network didn't use it.
   */
  get ownSubnet() {
    const { id, dhcpScope } = this.originalNetwork;
    const subnet = id ? dhcpScope?.network : undefined;
    if (!subnet || this.hasScope(this.originalNetwork)) return subnet;
    const container = this.networkService.getCachedWiredNetworkContainer();
    const others = container ? networksOf(container).filter(other => other.id !== id) : [];
    return others.some(other => other.dhcpScope?.network.isSameNetwork(subnet)) ? undefined : subnet;
  }

  hasChanges() {
    return !this.originalNetwork.isEqual(this.network);
  }

  hasSharedServicesChanged(services: readonly SharedServiceGroup[]) {
    return this.findSwitchedServices(services).length > 0;
  }

  /** Returns the services that the user has switched on or off. */
  findSwitchedServices(services: readonly SharedServiceGroup[]) {
    const wasShared = new Map(
      this.originalNetwork.otherNetworkSharedServices.map(({ id, isShared }) => [id, isShared]),
    );
    return services.filter(({ id, isShared }) => isShared !== (wasShared.get(id) ?? false));
  }

  /**
   * Saves the services that the user has `switched`. The request must contain all services, so the unchanged ones are
   * sent with their current state on the server.
   */
  updateSharedServices(
    services: SharedServiceGroup[],
    switched = this.findSwitchedServices(services),
  ): Observable<unknown> {
    if (!this.wiredNetworkId || !switched.length) return EMPTY;
    // also update the copy that the user edits: otherwise, saving the copy later would undo this change
    const networks = [this.originalNetwork, this.network];
    // the user may switch more services before the response arrives
    const sent = deepClone(services);
    const isSwitched = ({ id }: SharedServiceGroup) => switched.some(one => one.id === id);
    const unchanged = sent.filter(group => !isSwitched(group));
    const request = this.wiredNetworkDatasource.updateSharedServiceList(
      this.wiredNetworkId,
      sent,
      sent.filter(isSwitched),
    );
    return this.wiredNetworkDatasource.getOncePolled().pipe(
      tap(container => this.applyServerState(unchanged, container)),
      catchError(() => of(undefined)),
      switchMap(() => request),
      tap({
        next: () => {
          for (const { name, isShared } of sent)
            this.logger.info(`Changed state of shared service: ${name} to ${isShared}`);
          for (const network of networks) network.otherNetworkSharedServices = deepClone(sent);
          // reload the cached list of networks: if the user opened this network from the old list and saved it, that
          // would undo the change
          this.networkService.forceRefresh();
        },
        error: (error: unknown) =>
          this.logger.error(`Failed to change state of shared service: ${describeError(error)}`),
      }),
    );
  }

  async deleteNetwork() {
    const { id } = this.originalNetwork;
    const isDeleted = await this.submitService.submitAndGoBack({
      request: this.networkConfigDatasource.delete(this.originalNetwork),
      reload: () => this.wiredNetworkDatasource.forceRefreshObservable(),
      name: this.originalNetwork.getName(),
      failure: 'network-overview.delete-failed',
      logText: this.deletionLogText,
      backTo: this.backTo,
      goesBackOnFailure: true,
    });
    if (isDeleted) this.logger.info(`Deleted network: ${id}`);
    this.capabilitiesService.forceRefresh();
  }

  protected readReservedIpSubnets() {
    return this.reservedIpSubnetsDatasource.getOnce().pipe(map(({ reservedIpSubnets }) => reservedIpSubnets));
  }

  protected async askBeforeDeletion(message: string) {
    if (await askPopup(this.popoverController, { message, confirmKey: 'popup-confirm.button-delete', isFinal: true }))
      await this.deleteNetwork();
  }

  private applyServerState(services: SharedServiceGroup[], container: WiredNetworkContainer) {
    const stored = networksOf(container).find(({ id }) => id === this.originalNetwork.id)?.otherNetworkSharedServices;
    for (const service of services)
      service.isShared = stored?.find(({ id }) => id === service.id)?.isShared ?? service.isShared;
  }

  /** Finds the network in the cached list. Loads the list first if a link has opened the editor directly. */
  private loadStoredNetwork(id: string): Observable<Network | undefined> {
    const cached = this.findNetwork(id);
    const found = cached
      ? of(cached)
      : this.networkService.getWiredNetworkListOnce().pipe(map(() => this.findNetwork(id)));
    return found.pipe(map(deepClone));
  }

  /**
   * Loads the reserved subnets, and gives the networks a subnet that is still free. Keeps the other DHCP settings. If
   * the user enters a subnet before the response arrives, keeps that subnet.
   */
  private proposeScope(...networks: Network[]) {
    const previousScopes = networks.map(({ dhcpScope }) => dhcpScope);
    const proposal = this.readReservedIpSubnets().pipe(
      map(reservedIpSubnets => {
        const { ipSubnet, ipReservations } = reservedIpSubnets.generateAvailableWiredDhcpScope();
        for (const network of networks.filter(({ dhcpScope }, index) => dhcpScope === previousScopes[index])) {
          const { dns = new DnsSettings(), domainNameSuffix } = network.dhcpScope ?? {};
          network.dhcpScope = NetworkIpSettings.fromIpSubnet(ipSubnet, ipReservations, dns, domainNameSuffix).clone();
        }
      }),
      shareReplay(1),
    );
    proposal.subscribe({ error: (error: unknown) => this.logger.error(describeError(error)) });
    return proposal;
  }
}

export function networksOf(container: WiredNetworkContainer) {
  return [...container.getWiredNetworks(), ...container.getWireless()];
}

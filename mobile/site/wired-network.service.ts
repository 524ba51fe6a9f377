import { inject, Injectable } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import type { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import type { WiredNetworkListMetaData } from '@common/networks/wired-network-meta-data';
import { showPopup } from '@mobile/blocks/popups.component';

import { NetworkEditServiceBase } from './network-edit-service-base';
import { NetworksRoutePathEnum } from './route-paths';

/** The wired network that the user edits. */
@Injectable()
export class WiredNetworkService extends NetworkEditServiceBase<WiredNetworkEntity> {
  protected readonly editorPath = NetworksRoutePathEnum.WIRED_OVERVIEW;
  protected readonly networkConfigDatasource = this.wiredNetworkDatasource;
  protected readonly deletionLogText = 'Delete wired network failed';
  private readonly selectedSiteService = inject(SelectedSiteService);

  get wiredNetwork() {
    return this.network;
  }

  set wiredNetwork(network: WiredNetworkEntity) {
    this.network = network;
  }

  get wiredNetworkId() {
    return this.originalNetwork.id;
  }

  getWiredNetworkId() {
    return this.network.id;
  }

  protected findNetwork(id: string) {
    return this.networkService.getWiredNetworkList()?.find(network => network.id === id);
  }

  protected createNetwork({ defaultWiredNetwork }: WiredNetworkListMetaData) {
    const network = defaultWiredNetwork.clone();
    network.active = true;
    network.isInternetAllowed = true;
    network.useDhcpScope ||= this.shouldProposeScope(network);
    return network;
  }

  /**
   * Whether to propose a subnet. Only a gateway assigns IP addresses, so a site without a gateway needs no subnets. An
   * existing network keeps its subnet: otherwise its clients would lose their addresses.
   */
  protected shouldProposeScope(network: WiredNetworkEntity) {
    return !network.id && this.capabilitiesService.isGatewayConfigurationSupported;
  }

  protected hasScope({ useDhcpScope }: WiredNetworkEntity) {
    return useDhcpScope;
  }

  protected async confirmDeletion() {
    const reservedIpSubnets = await this.submitService.loadWithSpinner(this.readReservedIpSubnets());
    if (!reservedIpSubnets) return;
    const { dhcpScope, wirelessNetworks } = this.originalNetwork;
    const site = this.selectedSiteService.getSelected();
    if (site?.id && dhcpScope?.network.isValid() && reservedIpSubnets.isDomainOverlap(site.id, dhcpScope.network)) {
      const entityName = { text: this.originalNetwork.name, isEntityName: true };
      const domainName = { text: site.domainName ?? '', isEntityName: true };
      const message = {
        textTemplate: 'networks.delete-network-dialog.banner-domain-description',
        replace: { entityName, domainName },
      };
      await showPopup(this.popoverController, { message, buttonItems: [{ text: 'popup-confirm.button-ok' }] });
    } else if (wirelessNetworks.length) await this.askBeforeDeletion('network-overview.deleting-wired-network-warning');
    else await this.deleteNetwork();
  }
}

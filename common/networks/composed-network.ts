import type { NetworkTopologyEnum } from '@common/access/network-topology-enum';
import type { ApplicationCategoryUsage } from '@common/applications/application-category-usage';
import type { DataSize } from '@common/core/data-size';
import { EntityBase } from '@common/core/entity-base';

import { NetworkSetupEnum } from './network-setup-enum';
import { NetworkTypeEnum } from './network-type-enum';
import type { SharedServiceGroup } from './shared-service';
import type { WiredNetworkEntity } from './wired-network-entity';
import type { WirelessNetwork } from './wireless-network';

interface ComposedNetworkParts {
  topology?: NetworkTopologyEnum;
  setup: NetworkSetupEnum;
  wiredNetwork?: WiredNetworkEntity;
  wirelessNetwork?: WirelessNetwork;
  isNew?: boolean;
}

/**
 * A row of the list that contains all wired and wireless networks. The rows of both kinds have the same properties. In
 * the row of a wireless network, `wiredNetwork` is the wired network to which it is assigned.
 */
export class ComposedNetwork extends EntityBase {
  readonly topology?: NetworkTopologyEnum;
  readonly setup: NetworkSetupEnum;
  readonly wiredNetwork?: WiredNetworkEntity;
  readonly isNew: boolean;
  private wireless?: WirelessNetwork;

  constructor({ topology, setup, wiredNetwork, wirelessNetwork, isNew }: ComposedNetworkParts) {
    super();
    this.topology = topology;
    this.setup = setup;
    this.wiredNetwork = wiredNetwork;
    this.isNew = isNew ?? false;
    this.wirelessNetwork = wirelessNetwork;
  }

  get wirelessNetwork() {
    return this.wireless;
  }

  /** Sets the wireless network, and also replaces it in the list of wireless networks of `wiredNetwork`. */
  set wirelessNetwork(network: WirelessNetwork | undefined) {
    this.wireless = network;
    this.id = this.network?.id ?? '';
    const wirelessNetworks = this.wiredNetwork?.wirelessNetworks ?? [];
    const index = wirelessNetworks.findIndex(
      ({ id, wiredNetworkId }) => id === network?.id && wiredNetworkId === this.wiredNetwork?.id,
    );
    if (network && index >= 0) wirelessNetworks[index] = network;
  }

  get isWireless() {
    return this.setup === NetworkSetupEnum.WIRELESS;
  }

  get networkName() {
    return this.network?.getName() ?? null;
  }

  get wiredNetworkId() {
    return this.isWireless && this.wireless ? this.wireless.wiredNetworkId : this.wiredNetwork?.id;
  }

  get type() {
    if (this.isWireless) return this.wireless?.type ?? null;
    if (!this.wiredNetwork) return null;
    return this.wiredNetwork.isManagement ? NetworkTypeEnum.DEFAULT : NetworkTypeEnum.WIRED;
  }

  get usageType() {
    return (this.network ?? this.wiredNetwork)?.type;
  }

  get active() {
    return this.network?.active ?? null;
  }

  get isDeletable() {
    return this.network?.isDeletable ?? null;
  }

  get isRestrictedAccess() {
    return this.network?.isRestrictedAccess ?? false;
  }

  set isRestrictedAccess(isRestricted: boolean) {
    if (this.network) this.network.isRestrictedAccess = isRestricted;
  }

  get isInternetAllowed() {
    return this.network?.isInternetAllowed ?? false;
  }

  set isInternetAllowed(isAllowed: boolean) {
    if (this.network) this.network.isInternetAllowed = isAllowed;
  }

  get isIntraSubnetTrafficAllowed() {
    return this.network?.isIntraSubnetTrafficAllowed ?? false;
  }

  set isIntraSubnetTrafficAllowed(isAllowed: boolean) {
    if (this.network) this.network.isIntraSubnetTrafficAllowed = isAllowed;
  }

  get isSpecificDestinationsAllowed() {
    return this.network?.isSpecificDestinationsAllowed ?? false;
  }

  set isSpecificDestinationsAllowed(isAllowed: boolean) {
    if (this.network) this.network.isSpecificDestinationsAllowed = isAllowed;
  }

  get allowedDestinations() {
    return this.network?.allowedDestinations ?? [];
  }

  set allowedDestinations(destinations: string[]) {
    if (this.network) this.network.allowedDestinations = destinations;
  }

  get useVlan() {
    return this.isWireless ? (this.wireless?.useVlan ?? null) : this.wiredNetwork ? true : null;
  }

  get vlanId() {
    return this.network?.vlanId ?? null;
  }

  get wiredNetworkVlanIdStr() {
    return this.isWireless ? null : (this.wiredNetwork?.vlanId?.toString() ?? null);
  }

  get health() {
    return (this.network ?? this.wiredNetwork)?.health ?? null;
  }

  get clientCount() {
    return (this.isWireless ? this.wireless?.wirelessClientCount : this.wiredNetwork?.wiredClientCount) ?? null;
  }

  get applicationDataPending() {
    return this.isWireless && !!this.wireless?.applicationsDataPending && !!this.wiredNetwork?.active;
  }

  get transferredData() {
    return this.network?.transferredData;
  }

  get totalDataTransferred() {
    return (this.isWireless && this.wireless?.transferredData.totalDataTransferred) || null;
  }

  set totalDataTransferred(size: DataSize | null) {
    if (this.isWireless && this.wireless && size) this.wireless.transferredData.totalDataTransferred = size;
  }

  get applicationList() {
    return (this.isWireless && this.wireless?.transferredData.applicationList) || null;
  }

  set applicationList(applications: ApplicationCategoryUsage[] | null) {
    if (this.isWireless && this.wireless && applications) this.wireless.transferredData.applicationList = applications;
  }

  get schedule() {
    return (this.isWireless && this.wireless?.schedule) || null;
  }

  get dhcpScope() {
    return this.network?.dhcpScope;
  }

  /** The subnet as text, for example "192.168.1.0/24". */
  get ipSubnet() {
    return (this.dhcpScope ?? this.wiredNetwork?.dhcpScope)?.ipSubnet.getStr();
  }

  get currentNetworkSharedServices() {
    return this.network?.currentNetworkSharedServices ?? [];
  }

  set currentNetworkSharedServices(services: SharedServiceGroup[]) {
    if (this.network) this.network.currentNetworkSharedServices = services;
  }

  get otherNetworkSharedServices() {
    return this.network?.otherNetworkSharedServices ?? [];
  }

  set otherNetworkSharedServices(services: SharedServiceGroup[]) {
    if (this.network) this.network.otherNetworkSharedServices = services;
  }

  get bssCount() {
    return (this.isWireless && this.wireless?.bssCount) || 0;
  }

  get isSharedServicesSupported() {
    return !this.isNew && !!this.network?.isSharedServicesEnabled && this.type !== NetworkTypeEnum.GUEST;
  }

  getName() {
    return this.networkName ?? '';
  }

  getScheduleState() {
    return this.network?.getScheduleState();
  }

  /** Returns an empty request body, because `wiredNetwork` and `wirelessNetwork` are saved with their own requests. */
  prepareData() {
    return {};
  }

  private get network(): WirelessNetwork | WiredNetworkEntity | undefined {
    return this.isWireless ? this.wireless : this.wiredNetwork;
  }
}

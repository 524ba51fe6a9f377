import { NetworkTopologyEnum } from '@common/access/network-topology-enum';
import { replyOf } from '@common/backend/replies';
import { DataSize } from '@common/core/data-size';
import { readName } from '@common/core/texts';
import { Throughput } from '@common/core/throughput';

import { SiteAlertSummary, SiteAlertSummaryRecord } from './site-alert-summary';

export interface LandingPageBody extends SiteAlertSummaryRecord {
  siteName?: string;
  wirelessClientsCount?: number;
  wiredClientsCount?: number;
  currentNetworkThroughputInBitsPerSecond?: number;
  totalDataTransferredDuringLast24HoursInBytes?: number;
  isApplicationDataAvailable?: boolean;
  noWirelessNetwork?: boolean;
  configuredWiredNetworksCount?: number;
  currentlyActiveWiredNetworksCount?: number;
  configuredWirelessNetworksCount?: number;
  currentlyActiveWirelessNetworksCount?: number;
  shouldShowWiredNetworks?: boolean;
  shouldShowWirelessNetworks?: boolean;
  deviceEntitiesCount?: number;
  deviceEntitiesUpCount?: number;
  deviceCount?: number;
  deviceUpCount?: number;
  configuredPoliciesCount?: number;
  currentlyActivePoliciesCount?: number;
}

/** Summary of the selected site. */
export class LandingPageSummary extends SiteAlertSummary {
  readonly siteName: string;
  readonly wirelessClientsCount: number;
  readonly wiredClientsCount: number;
  readonly currentNetworkThroughput: Throughput;
  readonly totalDataTransferredDuringLast24Hours?: DataSize;
  readonly isApplicationDataAvailable: boolean;
  readonly noWirelessNetwork: boolean;
  readonly configuredWiredNetworksCount: number;
  readonly activeWiredNetworksCount: number;
  readonly configuredWirelessNetworksCount: number;
  readonly activeWirelessNetworksCount: number;
  readonly shouldShowWiredNetworks: boolean;
  readonly shouldShowWirelessNetworks: boolean;
  readonly deviceEntitiesCount: number;
  readonly deviceEntitiesUpCount: number;
  readonly deviceCount: number;
  readonly deviceUpCount: number;
  readonly configuredPoliciesCount: number;
  readonly currentlyActivePoliciesCount: number;

  constructor(body: LandingPageBody = {}) {
    super(body);
    this.siteName = readName(body.siteName) ?? '';
    this.wirelessClientsCount = body.wirelessClientsCount ?? 0;
    this.wiredClientsCount = body.wiredClientsCount ?? 0;
    this.currentNetworkThroughput = new Throughput(body.currentNetworkThroughputInBitsPerSecond ?? 0);
    const transferred = body.totalDataTransferredDuringLast24HoursInBytes;
    this.totalDataTransferredDuringLast24Hours = transferred === undefined ? undefined : new DataSize(transferred);
    this.isApplicationDataAvailable = body.isApplicationDataAvailable ?? false;
    this.noWirelessNetwork = body.noWirelessNetwork ?? false;
    this.configuredWiredNetworksCount = body.configuredWiredNetworksCount ?? 0;
    this.activeWiredNetworksCount = body.currentlyActiveWiredNetworksCount ?? 0;
    this.configuredWirelessNetworksCount = body.configuredWirelessNetworksCount ?? 0;
    this.activeWirelessNetworksCount = body.currentlyActiveWirelessNetworksCount ?? 0;
    this.shouldShowWiredNetworks = body.shouldShowWiredNetworks ?? false;
    this.shouldShowWirelessNetworks = body.shouldShowWirelessNetworks ?? false;
    this.deviceEntitiesCount = body.deviceEntitiesCount ?? 0;
    this.deviceEntitiesUpCount = body.deviceEntitiesUpCount ?? 0;
    this.deviceCount = body.deviceCount ?? 0;
    this.deviceUpCount = body.deviceUpCount ?? 0;
    this.configuredPoliciesCount = body.configuredPoliciesCount ?? 0;
    this.currentlyActivePoliciesCount = body.currentlyActivePoliciesCount ?? 0;
  }

  getNetworkTopology() {
    return NetworkTopologyEnum.of(this.shouldShowWiredNetworks, this.shouldShowWirelessNetworks);
  }

  getTotalVisibleActiveNetworksCount() {
    const topology = this.getNetworkTopology();
    const wireless = topology === NetworkTopologyEnum.WIRED ? 0 : this.activeWirelessNetworksCount;
    const wired = topology === NetworkTopologyEnum.WIRELESS ? 0 : this.activeWiredNetworksCount;
    return wireless + wired;
  }
}

export class LandingPageRecord extends replyOf(
  'LandingPage',
  (body?: LandingPageBody) => new LandingPageSummary(body),
) {
  getLandingPage() {
    return this.LandingPage;
  }
}

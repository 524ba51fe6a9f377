import { CategoryUsageReply, NetworkTransferredData } from '@common/applications/network-transferred-data';
import { Throughput } from '@common/core/throughput';
import { BandEnum } from '@common/devices/band-enum';
import { EntityHealth, EntityHealthReply } from '@common/health/entity-health';
import { ScheduleStateEnum } from '@common/schedules/schedule-state-enum';

import { NetworkTypeEnum } from './network-type-enum';
import { SharedServiceGroup, SharedServiceReply } from './shared-service';
import { WirelessNetworkConfig, WirelessNetworkConfigReply } from './wireless-network-config';

export interface WirelessNetworkReply extends WirelessNetworkConfigReply, EntityHealthReply {
  isSharedServicesEnabled?: boolean;
  localTarvixServices?: SharedServiceReply[];
  sharedTarvixServices?: SharedServiceReply[];
  wirelessClientsCount?: number;
  wireless24GHzClientsCount?: number;
  wireless5GHzClientsCount?: number;
  wireless6GHzClientsCount?: number;
  downstreamThroughputInBitsPerSecond?: number;
  upstreamThroughputInBitsPerSecond?: number;
  applicationsDataPending?: boolean;
  applicationCategoryUsage?: CategoryUsageReply[];
}

/** A wireless network with its settings (`WirelessNetworkConfig`), health, usage and shared services. */
export class WirelessNetwork extends WirelessNetworkConfig {
  override readonly health: EntityHealth;
  readonly isSharedServicesEnabled: boolean;
  currentNetworkSharedServices: SharedServiceGroup[];
  otherNetworkSharedServices: SharedServiceGroup[];
  readonly wirelessClientCount: number;
  readonly downstreamThroughput: Throughput;
  readonly upstreamThroughput: Throughput;
  readonly applicationsDataPending: boolean;
  override transferredData: NetworkTransferredData;
  private readonly clientsByBand: Map<BandEnum, number>;

  constructor(reply: WirelessNetworkReply) {
    super(reply);
    this.health = new EntityHealth(reply);
    this.isSharedServicesEnabled = !!reply.isSharedServicesEnabled;
    this.currentNetworkSharedServices = SharedServiceGroup.getGroupedSharedServiceList(reply.localTarvixServices);
    this.otherNetworkSharedServices = SharedServiceGroup.getGroupedSharedServiceList(reply.sharedTarvixServices);
    this.wirelessClientCount = reply.wirelessClientsCount ?? 0;
    this.clientsByBand = new Map([
      [BandEnum.BAND_2_4GHZ, reply.wireless24GHzClientsCount ?? 0],
      [BandEnum.BAND_5GHZ, reply.wireless5GHzClientsCount ?? 0],
      [BandEnum.BAND_6GHZ, reply.wireless6GHzClientsCount ?? 0],
    ]);
    this.downstreamThroughput = new Throughput(reply.downstreamThroughputInBitsPerSecond ?? 0);
    this.upstreamThroughput = new Throughput(reply.upstreamThroughputInBitsPerSecond ?? 0);
    this.applicationsDataPending = !!reply.applicationsDataPending;
    this.transferredData = new NetworkTransferredData(reply.applicationCategoryUsage);
  }

  get isSharedServicesSupported() {
    return !!this.id && this.isSharedServicesEnabled && this.type !== NetworkTypeEnum.GUEST;
  }

  getScheduleState() {
    if (!this.active) return ScheduleStateEnum.INACTIVE;
    return this.networkActivationEffectivePolicy?.weekSchedule.scheduleState ?? ScheduleStateEnum.ACTIVE;
  }

  getWirelessClientsCount(band: BandEnum) {
    return this.clientsByBand.get(band) ?? 0;
  }

  override prepareData() {
    return {
      ...super.prepareData(),
      localTarvixServices: prepareServices(this.currentNetworkSharedServices),
      sharedTarvixServices: prepareServices(this.otherNetworkSharedServices),
    };
  }
}

function prepareServices(groups: readonly SharedServiceGroup[]) {
  return groups.toSorted((a, b) => a.compareByName(b)).flatMap(group => group.prepareData());
}

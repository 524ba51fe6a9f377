import { CategoryUsageReply, NetworkTransferredData } from '@common/applications/network-transferred-data';
import { ifPresent } from '@common/core/records';
import { EntityHealth, EntityHealthReply } from '@common/health/entity-health';
import { ScheduleStateEnum } from '@common/schedules/schedule-state-enum';

import { SharedServiceGroup, SharedServiceReply } from './shared-service';
import { WiredNetwork, WiredNetworkReply } from './wired-network';

export interface WiredNetworkEntityReply extends WiredNetworkReply, EntityHealthReply {
  isSharedServicesEnabled?: boolean;
  localTarvixServices?: SharedServiceReply[];
  sharedTarvixServices?: SharedServiceReply[];
  wiredClientsCount?: number;
  applicationCategoryUsage?: CategoryUsageReply[];
}

/** A wired network with its settings (`WiredNetwork`), health, usage and shared services. */
export class WiredNetworkEntity extends WiredNetwork {
  override readonly health: EntityHealth;
  readonly isSharedServicesEnabled: boolean;
  currentNetworkSharedServices: SharedServiceGroup[];
  otherNetworkSharedServices: SharedServiceGroup[];
  readonly wiredClientCount: number;
  override readonly transferredData?: NetworkTransferredData;

  constructor(reply: WiredNetworkEntityReply) {
    super(reply);
    this.health = new EntityHealth(reply);
    this.isSharedServicesEnabled = !!reply.isSharedServicesEnabled;
    this.currentNetworkSharedServices = SharedServiceGroup.getGroupedSharedServiceList(reply.localTarvixServices);
    this.otherNetworkSharedServices = SharedServiceGroup.getGroupedSharedServiceList(reply.sharedTarvixServices);
    this.wiredClientCount = reply.wiredClientsCount ?? 0;
    this.transferredData = ifPresent(reply.applicationCategoryUsage, usage => new NetworkTransferredData(usage));
  }

  get isSharedServicesSupported() {
    return !!this.id && this.isSharedServicesEnabled;
  }

  /** Wired networks have no schedule, so the state depends only on whether the network is enabled. */
  getScheduleState() {
    return this.active ? ScheduleStateEnum.ACTIVE : ScheduleStateEnum.INACTIVE;
  }
}

import { naturalCompare } from '@common/core/comparators';
import { Duration } from '@common/core/duration';
import { readEach } from '@common/core/lists';
import { readName } from '@common/core/texts';

import { BridgePriorityEnum } from './bridge-priority-enum';
import { DeviceStackRoleEnum } from './device-stack-role-enum';
import { DeviceTypeEnum } from './device-type-enum';

interface SpanningTreeDeviceReply {
  id?: string;
  name?: string;
  type?: string;
  stackId?: string;
  stackName?: string;
  stackRole?: string;
  priority?: number | null;
}

export interface SpanningTreeReply {
  useRstp?: boolean;
  stpBaseBridgePriority?: number;
  rootBridgeId?: string;
  rootBridge?: SpanningTreeDeviceReply | null;
  rootBridgePriority?: number;
  helloMessageFrequencyInSeconds?: number;
  topologyChangesCount?: number;
  topologyChangesDurationInSeconds?: number | null;
  devicePriorities?: SpanningTreeDeviceReply[];
}

/** A switch in the spanning tree. */
export class SpanningTreeDevice {
  readonly id: string;
  readonly name: string;
  readonly type?: DeviceTypeEnum;
  readonly stackId?: string;
  readonly stackName?: string;
  readonly stackRole?: DeviceStackRoleEnum;
  readonly priority?: number | null;

  constructor(reply: SpanningTreeDeviceReply) {
    this.id = reply.id ?? '';
    this.name = readName(reply.name) ?? '';
    this.type = DeviceTypeEnum.fromApiId(reply.type);
    this.stackId = reply.stackId;
    this.stackName = readName(reply.stackName);
    this.stackRole = DeviceStackRoleEnum.fromApiId(reply.stackRole);
    this.priority = reply.priority;
  }

  /** Sorts by name. The members of a stack stay together, sorted by role. */
  compareTo(other: SpanningTreeDevice) {
    if (this.stackId && this.stackId === other.stackId && this.stackRole && other.stackRole)
      return this.stackRole.compareTo(other.stackRole);
    return naturalCompare(this.stackName ?? this.name, other.stackName ?? other.name);
  }
}

/** The spanning tree protocol of a site, which prevents loops: settings and current state. */
export class SpanningTree {
  useRstp: boolean;
  stpBaseBridgePriority: BridgePriorityEnum;
  readonly rootBridgeId?: string;
  readonly rootBridge?: SpanningTreeDevice;
  readonly rootBridgePriority?: number;
  /** In seconds. */
  readonly helloMessageFrequency?: number;
  readonly topologyChangesCount: number;
  readonly topologyChangesDurationInSeconds?: Duration;
  readonly devicePriorities: SpanningTreeDevice[];
  readonly devicePriorityMap = new Map<number, SpanningTreeDevice[]>();

  constructor(reply: SpanningTreeReply) {
    this.useRstp = reply.useRstp ?? false;
    this.stpBaseBridgePriority = BridgePriorityEnum.fromValue(reply.stpBaseBridgePriority);
    this.rootBridgeId = reply.rootBridgeId;
    this.rootBridge = reply.rootBridge ? new SpanningTreeDevice(reply.rootBridge) : undefined;
    this.rootBridgePriority = reply.rootBridgePriority;
    this.helloMessageFrequency = reply.helloMessageFrequencyInSeconds;
    this.topologyChangesCount = reply.topologyChangesCount ?? 0;
    const seconds = reply.topologyChangesDurationInSeconds;
    this.topologyChangesDurationInSeconds = typeof seconds === 'number' ? new Duration(seconds) : undefined;
    this.devicePriorities = readEach(reply.devicePriorities, device => new SpanningTreeDevice(device));
    for (const device of this.devicePriorities) {
      // 0 is a valid priority
      if (typeof device.priority === 'number')
        this.devicePriorityMap.set(device.priority, [...(this.devicePriorityMap.get(device.priority) ?? []), device]);
    }
    for (const group of this.devicePriorityMap.values()) group.sort((a, b) => a.compareTo(b));
  }

  prepareData() {
    return { useRstp: this.useRstp, stpBaseBridgePriority: this.stpBaseBridgePriority.getValue() };
  }
}

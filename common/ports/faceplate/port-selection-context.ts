import type { DeviceStack } from '@common/devices/device-stack';
import type { InventoryDevice } from '@common/devices/inventory-device';
import type { PortMapping } from '@common/networks/device-port-mappings';
import type { WiredNetwork } from '@common/networks/wired-network';
import type { WanConfig } from '@common/wan/wan-config';
import { Subject } from 'rxjs';

import type { EthernetPortStatus } from '../ethernet-port-status';
import type { PoeSchedulePortMapping } from '../poe-schedule-device-mapping';
import type { TrunkPort } from '../trunk-port';

/** The port that is assigned to a WAN. */
export interface WanAssignmentPort {
  portNumber?: number;
  vlanTagged?: boolean;
}

/** The state that a ports panel shares with its selection strategy: inputs, the last tap and outputs. */
export class PortSelectionContext {
  device!: InventoryDevice;
  /** If set, the link aggregations are read from the stack instead of the device. */
  deviceStack?: DeviceStack | null;
  userSelectedPortNumber?: number;
  showSelectedMemberList = true;
  wan?: WanConfig | null;
  onChangeCb?: (portNumbers: number[]) => void;
  readonly selectedPortChange = new Subject<EthernetPortStatus | undefined>();
  readonly selectedTrunkChange = new Subject<TrunkPort | undefined>();

  readonly linkAgg: { trunkNumber?: number | null } = {};
  readonly network: { wiredNetwork?: WiredNetwork | null } = {};
  readonly networkAssignment = new AssignedPorts<PortMapping>();
  readonly powerSchedule = new AssignedPorts<PoeSchedulePortMapping>();
  readonly wanNetworkAssignmentPort = {
    assignmentPort: undefined as WanAssignmentPort | null | undefined,
    assignmentPortChange: new Subject<WanAssignmentPort>(),
  };
  readonly portMirroring = {
    mirrorDestinationPortNumber: undefined as number | null | undefined,
    mirroredPortNumbers: undefined as number[] | null | undefined,
    mirroredPortNumbersChange: new Subject<number[]>(),
  };

  findTrunkPort(trunkNumber?: number | null) {
    return (this.deviceStack ?? this.device).config.trunkPorts.findTrunkPort(trunkNumber ?? undefined);
  }
}

/**
 * The assignments of a device's ports, for example to a network, with one record for each port. A tap on a port changes
 * its record in place.
 */
class AssignedPorts<T extends { readonly portNumber?: number }> {
  portMappings?: T[] | null;
  readonly portMappingsChange = new Subject<T[]>();

  find(portNumber?: number) {
    return this.portMappings?.find(mapping => mapping.portNumber === portNumber);
  }

  report() {
    if (this.portMappings) this.portMappingsChange.next(this.portMappings);
  }
}

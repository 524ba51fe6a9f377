import type { DeviceStack } from '@common/devices/device-stack';
import type { InventoryDevice } from '@common/devices/inventory-device';
import type { PortMapping } from '@common/networks/device-port-mappings';
import type { WiredNetwork } from '@common/networks/wired-network';
import type { WanConfig } from '@common/wan/wan-config';
import { Subject } from 'rxjs';

import type { EthernetPortStatus } from '../ethernet-port-status';
import type { PoeSchedulePortMapping } from '../poe-schedule-device-mapping';
import type { TrunkPort } from '../trunk-port';

/** The port that carries a link to the internet. */
export interface WanAssignmentPort {
  portNumber?: number;
  vlanTagged?: boolean;
}

/** What a ports panel and the strategy of its mode share: what the page has given, the last tap, and what is reported to the page. */
export class PortSelectionContext {
  device!: InventoryDevice;
  /** Its link aggregations hold for the ports of all members. */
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

/** What a page assigns to the ports of a device, one record a port. They are changed in place. */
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

import { readEach } from '@common/core/lists';
import { EthernetPortReply } from '@common/ports/ethernet-port-status';
import { PortFactory } from '@common/ports/port-factory';

import { CapabilitiesOverrides } from './device-capabilities';
import { DeviceConfig, DeviceConfigReply } from './device-config';
import { DeviceModelEnum } from './device-model-enum';
import { DeviceStatusInfo } from './device-status-info';

export interface DeviceDetailReply extends DeviceConfigReply {
  model?: string;
  ethernetPorts?: EthernetPortReply[];
  deviceStackId?: string;
  isLocatorLedActive?: boolean;
  stpBridgePriority?: number;
  isStpRootBridge?: boolean;
  location?: string;
}

/** The settings of a device of the site. Some of its capabilities depend on its status. */
export class DeviceDetail extends DeviceConfig {
  /** Only set for members of a stack. */
  readonly deviceStackId?: string;
  isLocatorLedActive: boolean;
  readonly stpBridgePriority: number;
  readonly isStpRootBridge: boolean;
  location: string;
  private readonly receivedLocation: string;

  constructor(
    reply: DeviceDetailReply,
    readonly statusInfo: DeviceStatusInfo,
  ) {
    const model = DeviceModelEnum.fromApiId(reply.model);
    super(reply, {
      makeEthernetPorts: () =>
        readEach(reply.ethernetPorts, (port, index) => PortFactory.createPort(index, port, model)),
      flags: (model !== DeviceModelEnum.UNKNOWN && reply.capabilities) || {},
    });
    this.deviceStackId = reply.deviceStackId;
    this.isLocatorLedActive = reply.isLocatorLedActive ?? false;
    this.stpBridgePriority = reply.stpBridgePriority ?? 0;
    this.isStpRootBridge = reply.isStpRootBridge ?? false;
    this.receivedLocation = (this.capabilities.has.switching && reply.location) || '';
    this.location = this.receivedLocation;
  }

  /**
   * Whether the user can test connections from this device. The members of a stack can't be tested alone: pass
   * `isForStack` for a test of the whole stack.
   */
  canShowNetworkDiagnostics(isForStack = false) {
    return (isForStack || !this.deviceStackId) && (this.statusInfo.isActive || this.statusInfo.isSynchronizing);
  }

  override prepareData() {
    return {
      ...super.prepareData(),
      ethernetPorts: this.ethernetPorts.map(port => port.prepareData()),
      ...(this.location !== this.receivedLocation && { location: this.location }),
    };
  }

  protected override getCapabilitiesOverrides(): CapabilitiesOverrides {
    const canReachPorts = () => this.statusInfo.isUp && !this.statusInfo.isRestarting;
    return {
      ...super.getCapabilitiesOverrides(),
      canShowNetworkDiagnostics: isForStack => this.canShowNetworkDiagnostics(isForStack),
      canShowPortMirroring: canReachPorts,
      canShowCableTest: canReachPorts,
    };
  }
}

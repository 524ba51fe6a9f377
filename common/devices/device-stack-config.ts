import { CapabilitiesOverrides } from './device-capabilities';
import { DeviceConfigBase, DeviceConfigBaseReply } from './device-config-base';
import { DeviceStackMembers } from './device-stack-members';
import { StackRedundancyTopologyEnum } from './stack-redundancy-topology-enum';

export interface DeviceStackConfigReply extends DeviceConfigBaseReply {
  desiredRedundancyTopology?: string;
}

/** The settings that all members of a stack share. Ports and locator LEDs belong to the members. */
export class DeviceStackConfig extends DeviceConfigBase {
  desiredRedundancyTopology?: StackRedundancyTopologyEnum;

  constructor(
    reply: DeviceStackConfigReply,
    private readonly members: DeviceStackMembers,
  ) {
    super(reply, {
      makeEthernetPorts: () => members.memberList.flatMap(({ device }) => device.config.ethernetPorts),
      flags: members.activeConductor.device.capabilities.has,
    });
    this.desiredRedundancyTopology = StackRedundancyTopologyEnum.fromApiId(reply.desiredRedundancyTopology);
  }

  get hasActivePortMirroring() {
    return this.members.memberList.some(({ device }) => device.statusInfo.isUp && device.config.hasActivePortMirroring);
  }

  get isLocatorLedActive() {
    return this.members.getOnlineMembers().every(({ device }) => device.config.isLocatorLedActive);
  }

  set isLocatorLedActive(isActive: boolean) {
    for (const { device } of this.members.getOnlineMembers()) device.config.isLocatorLedActive = isActive;
  }

  override prepareData() {
    return {
      ...super.prepareData(),
      desiredRedundancyTopology: this.desiredRedundancyTopology?.getApiId(),
      deviceStackMembers: this.members.prepareData(),
    };
  }

  protected override getCapabilitiesOverrides(): CapabilitiesOverrides {
    const devices = () => this.members.memberList.map(({ device }) => device.capabilities);
    return {
      ...super.getCapabilitiesOverrides(),
      canShowPortMirroring: () => devices().some(capabilities => capabilities.canShowPortMirroring),
      canShowNetworkDiagnostics: () => devices().some(capabilities => capabilities.canShowNetworkDiagnostics(true)),
      canShowCableTest: () => devices().some(capabilities => capabilities.canShowCableTest),
    };
  }
}

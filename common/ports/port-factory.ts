import { TranslateSingleton } from '@common/core/translate-singleton';
import { DeviceModelEnum } from '@common/devices/device-model-enum';

import { EthernetPortReply, EthernetPortStatus } from './ethernet-port-status';
import { TrunkPort, TrunkPortReply } from './trunk-port';

/** Makes the ports of a reply and names them as they are labelled on the device. */
export class PortFactory {
  static defaultPortName({ portLabel, faceplatePortNumber }: { portLabel?: string; faceplatePortNumber?: number }) {
    const portNb = portLabel ? TranslateSingleton.translateIfReady(portLabel) : faceplatePortNumber;
    return TranslateSingleton.translateIfReady('device-details.ethernet-ports.default-name', { portNb });
  }

  static defaultTrunkPortName(trunkNumber?: number) {
    return TranslateSingleton.translateIfReady('device-details.ethernet-ports.default-name-trunk', {
      portNb: trunkNumber,
    });
  }

  /** The labels follow the order of the reply, not the port numbers. */
  static createPort(index: number, reply: EthernetPortReply, deviceModel: DeviceModelEnum) {
    const portLabel = deviceModel.getMemberItem().ethPortsTemplate.labels?.[index]?.text;
    const faceplatePortNumber = reply.faceplatePortNumber ?? reply.portNumber;
    return new EthernetPortStatus(reply, {
      deviceModel,
      portLabel: portLabel ?? String(faceplatePortNumber ?? ''),
      defaultName: this.defaultPortName({ portLabel, faceplatePortNumber }),
    });
  }

  static createTrunkPort(reply: TrunkPortReply) {
    return new TrunkPort(reply, this.defaultTrunkPortName(reply.trunkNumber));
  }
}

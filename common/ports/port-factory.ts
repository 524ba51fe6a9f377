import { TranslateSingleton } from '@common/core/translate-singleton';
import { DeviceModelEnum } from '@common/devices/device-model-enum';

import { EthernetPortReply, EthernetPortStatus } from './ethernet-port-status';
import { TrunkPort, TrunkPortReply } from './trunk-port';

/** Creates ports from responses, with the names that are printed on the device. */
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

  /** `index` is the position of the port in the response. The labels printed on the device have the same order. */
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

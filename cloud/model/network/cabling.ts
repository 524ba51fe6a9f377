import { ApiDeviceType } from '@common/wire/devices';
import { type Device, modelOf, type Port, portOf } from './device';
import type { Network } from './network';

export function connectPorts(own: Port, peer: Port): Port {
  own.peer = peer;
  peer.peer = own;
  return own;
}

/** Returns the first unused port, preferably one with PoE if the device needs power. */
export function freePort(network: Network, device: Device, needsPower: boolean): Port | undefined {
  const free = device.ports.filter(
    port =>
      !port.isFibre && !port.peer && !network.wanOn(port) && !network.clients.some(client => client.port === port),
  );
  return (needsPower && free.find(({ hasPoe }) => hasPoe)) || free[0];
}

/**
 * Connects a device to its parent, by default at the parent's next free port. The uplink is the last port of a switch,
 * and the first port of other devices.
 */
export function connectDevice(network: Network, device: Device, parent: Device, parentPortNumber?: number): void {
  const uplink = modelOf(device).type === ApiDeviceType.Switch ? device.ports.at(-1)! : device.ports[0];
  const parentPort =
    parentPortNumber === undefined
      ? freePort(network, parent, !!modelOf(device).wifi)
      : portOf(parent, parentPortNumber);
  if (!parentPort) throw new Error(`${parent.id} has no free port`);
  const tagged = network.wired.filter(({ isManagement }) => !isManagement).map(({ id }) => id);
  for (const port of [uplink, parentPort]) port.settings.customMappingTaggedWiredNetworkIds = tagged;
  device.uplink = connectPorts(uplink, parentPort);
}

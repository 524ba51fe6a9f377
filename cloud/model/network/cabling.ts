import { ApiDeviceType } from '@common/wire/devices';
import { type Device, modelOf, type Port, portOf } from './device';
import type { Network } from './network';

export function join(own: Port, peer: Port): Port {
  own.peer = peer;
  peer.peer = own;
  return own;
}

/** The next port that nothing hangs on, if possible one that gives power when that is asked for. */
export function freePort(network: Network, device: Device, needsPower: boolean): Port | undefined {
  const free = device.ports.filter(
    port =>
      !port.isFibre && !port.peer && !network.wanOn(port) && !network.clients.some(client => client.port === port),
  );
  return (needsPower && free.find(({ hasPoe }) => hasPoe)) || free[0];
}

/** Takes the next free port of the parent where none is named. The last port of a switch leads up, the first one of anything else. */
export function connect(
  network: Network,
  device: Device,
  parent: Device,
  { of, own }: { of?: number; own?: number } = {},
): void {
  const up =
    own === undefined
      ? modelOf(device).type === ApiDeviceType.Switch
        ? device.ports.at(-1)!
        : device.ports[0]
      : portOf(device, own)!;
  const down = of === undefined ? freePort(network, parent, !!modelOf(device).wifi) : portOf(parent, of);
  if (!down) throw new Error(`${parent.id} has no free port`);
  const tagged = network.wired.filter(({ isManagement }) => !isManagement).map(({ id }) => id);
  for (const port of [up, down]) port.settings.customMappingTaggedWiredNetworkIds = tagged;
  device.uplink = join(up, down);
}

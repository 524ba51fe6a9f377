/** The endpoint for the topology graph of a site. */
import { ApiTopologyIconType } from '@common/wire/devices';
import { snapshotOf } from '../model/network/changes';
import { type Device, parentOf } from '../model/network/device';
import type { Client } from '../model/network/network';
import { clientRecord } from './clients';
import { deviceRecord } from './device-record';
import type { Rest } from './rest';
import { stackRecord } from './stacks';

interface Edge {
  sourceNodeId: string;
  targetNodeId: string;
  loopDetected: boolean;
}

export function topology(rest: Rest): void {
  rest.site.get('graphTopology', ({ site }) => {
    const snapshot = snapshotOf(site);
    const { devices, stacks, gateway } = site.network;
    if (!devices.length) return {};
    const root = {
      id: `${site.id}-root`,
      iconType: gateway ? ApiTopologyIconType.Internet : ApiTopologyIconType.NetworkSegment,
    };
    // the graph shows only those wired clients that the user watches
    const watched = site.network.clients.filter(({ port, isWatched }) => port && isWatched);
    return {
      nodes: [
        root,
        ...stacks.map(stack => ({
          id: stack.id,
          iconType: ApiTopologyIconType.DeviceStack,
          deviceStack: stackRecord(snapshot, stack),
        })),
        ...devices.map(device => ({
          id: device.id,
          iconType: ApiTopologyIconType.Device,
          device: deviceRecord(snapshot, device),
        })),
        ...watched.map(client => ({
          id: client.id,
          iconType: ApiTopologyIconType.NetworkSegment,
          wiredClient: clientRecord(snapshot, client),
        })),
      ],
      edges: [
        ...devices.flatMap(device => edgesTo(device, root.id)),
        ...watched.flatMap(client => edgesToClient(client)),
      ],
    };
  });
}

/**
 * Returns the edges between a device and its parent. The graph contains a node for each stack and a node for each of
 * its members. So a connection between a stack and another device needs two edges: one for the member, one for the
 * stack.
 */
function edgesTo(device: Device, rootId: string): Edge[] {
  const parent = parentOf(device);
  const loopDetected = device.ports.some(({ detection }) => detection === 'loop');
  const edge = (sourceNodeId: string, targetNodeId: string): Edge => ({ sourceNodeId, targetNodeId, loopDetected });
  const edges = [edge(parent?.id ?? rootId, device.id)];
  if (device.stack === parent?.stack && device.stack) return edges;
  if (device.stack || parent?.stack)
    edges.push(edge(parent?.stack?.id ?? parent?.id ?? rootId, device.stack?.id ?? device.id));
  return edges;
}

function edgesToClient({ id, port }: Client): Edge[] {
  const { device } = port!;
  return [device, ...(device.stack ? [device.stack] : [])].map(parent => ({
    sourceNodeId: parent.id,
    targetNodeId: id,
    loopDetected: false,
  }));
}

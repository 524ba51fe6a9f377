import { ClientListEntry, ClientListEntryReply } from '@common/clients/client-list-entry';
import { readEach } from '@common/core/lists';
import { ifPresent } from '@common/core/records';
import { DeviceStack, DeviceStackReply } from '@common/devices/device-stack';
import { DeviceReply, InventoryDevice } from '@common/devices/inventory-device';

import { SiteTopologyIconTypeEnum } from './site-topology-icon-type-enum';

interface TopologyNodeReply {
  id?: string;
  iconType?: string;
  device?: DeviceReply;
  deviceStack?: DeviceStackReply;
  wiredClient?: ClientListEntryReply;
}

interface TopologyEdgeReply {
  sourceNodeId?: string;
  targetNodeId?: string;
  loopDetected?: boolean;
}

export interface SiteGraphTopologyReply {
  nodes?: TopologyNodeReply[];
  edges?: TopologyEdgeReply[];
}

/** A node of the topology: a device, a stack, a wired client, a network segment or the internet. */
export class TopologyNode {
  readonly id: string;
  /** Undefined for devices, which have their own icons. */
  readonly iconType?: SiteTopologyIconTypeEnum;
  readonly device?: InventoryDevice;
  readonly deviceStack?: DeviceStack;
  readonly wiredClient?: ClientListEntry;

  constructor(reply: TopologyNodeReply) {
    this.id = reply.id ?? '';
    this.iconType = reply.iconType
      ? SiteTopologyIconTypeEnum.fromApiId(reply.iconType)
      : SiteTopologyIconTypeEnum.NETWORK_SEGMENT;
    this.device = ifPresent(reply.device, device => new InventoryDevice(device));
    this.deviceStack = ifPresent(reply.deviceStack, stack => new DeviceStack(stack));
    this.wiredClient = ifPresent(reply.wiredClient, client => new ClientListEntry(client));
  }
}

export class TopologyEdge {
  readonly id: string;
  readonly sourceNodeId: string;
  readonly targetNodeId: string;
  readonly loopDetected: boolean;

  constructor(reply: TopologyEdgeReply, index: number) {
    this.id = `id-${index}`;
    this.sourceNodeId = reply.sourceNodeId ?? '';
    this.targetNodeId = reply.targetNodeId ?? '';
    this.loopDetected = reply.loopDetected ?? false;
  }
}

/** The network of a site: its nodes and the links between them. */
export class SiteGraphTopology {
  readonly nodes: TopologyNode[];
  readonly edges: TopologyEdge[];

  constructor(reply: SiteGraphTopologyReply) {
    this.nodes = readEach(reply.nodes, node => new TopologyNode(node));
    // each switch of a stack also has its own node in the response: add the stack's problems to these nodes, too
    for (const { deviceStack } of this.nodes) deviceStack?.addProblemsTo(this.nodes);
    this.edges = readEach(reply.edges, (edge, index) => new TopologyEdge(edge, index));
  }

  getNodeById(nodeId: string) {
    return this.nodes.find(({ id }) => id === nodeId);
  }
}

import { graphlib, layout } from '@dagrejs/dagre';

import { SiteGraphTopology, TopologyEdge, TopologyNode } from './site-graph-topology';
import { SiteTopologyIconTypeEnum } from './site-topology-icon-type-enum';
import { TopologyOrientationEnum } from './topology-orientation-enum';

/** The part of a topology that is drawn. */
export interface SiteGraph {
  nodes: TopologyNode[];
  edges: TopologyEdge[];
  /** The IDs of the members of each stack, if they are drawn separately. */
  clusters: Map<string, string[]>;
}

/** Everything that the layout depends on. */
export interface GraphShape {
  nodes: { id: string; stackId?: string }[];
  edges: { from: string; to: string }[];
  orientation: TopologyOrientationEnum;
}

/**
 * The position of a node. The unit is the distance between neighbouring nodes. Depending on the orientation of the map,
 * `x` or `y` is the distance from the root.
 */
export interface GraphPosition {
  x: number;
  y: number;
}

/** The distance between neighbouring nodes that the layout library should use. */
const STEP = 100;

/**
 * Returns the nodes and links that are connected to the root, which is usually the internet. A stack is one node or, if
 * `showsMembers` is true, a node for each member.
 */
export function getSiteGraph(topology: SiteGraphTopology, showsMembers: boolean): SiteGraph {
  const nodesById = new Map(topology.nodes.map(node => [node.id, node]));
  const neighbours = new Map<string, string[]>();
  for (const { sourceNodeId, targetNodeId } of topology.edges) {
    neighbours.set(sourceNodeId, [...(neighbours.get(sourceNodeId) ?? []), targetNodeId]);
    neighbours.set(targetNodeId, [...(neighbours.get(targetNodeId) ?? []), sourceNodeId]);
  }

  const drawn = new Map<string, TopologyNode>();
  const clusters = new Map<string, string[]>();
  const toVisit = topology.nodes.filter(isRoot).slice(0, 1);
  while (toVisit.length) {
    const node = toVisit.pop()!;
    const stackId = node.device?.config.deviceStackId;
    if (drawn.has(node.id) || (showsMembers ? node.deviceStack : stackId)) continue;
    drawn.set(node.id, node);
    if (stackId) clusters.set(stackId, [...(clusters.get(stackId) ?? []), node.id]);
    const next = (neighbours.get(node.id) ?? []).flatMap(id => nodesById.get(id) ?? []);
    toVisit.push(...next.reverse());
  }
  const edges = topology.edges.filter(
    ({ sourceNodeId, targetNodeId }) => drawn.has(sourceNodeId) && drawn.has(targetNodeId),
  );
  return { nodes: [...drawn.values()], edges, clusters };
}

export function getShape({ nodes, edges }: SiteGraph, orientation: TopologyOrientationEnum): GraphShape {
  return {
    nodes: nodes.map(({ id, device }) => ({ id, stackId: device?.config.deviceStackId })),
    edges: edges.map(({ sourceNodeId, targetNodeId }) => ({ from: sourceNodeId, to: targetNodeId })),
    orientation,
  };
}

export function computeLayout(shape: GraphShape): Map<string, GraphPosition> {
  return computeTreeLayout(shape) ?? computeGraphLayout(shape);
}

/**
 * A fast layout for trees, in which each node is centred above its children. Nearly all sites are trees. Returns
 * undefined for other graphs, and if the members of a stack are drawn separately.
 */
function computeTreeLayout({ nodes, edges, orientation }: GraphShape): Map<string, GraphPosition> | undefined {
  if (edges.length !== nodes.length - 1 || nodes.some(({ stackId }) => stackId)) return undefined;
  const children = new Map<string, string[]>();
  for (const { from, to } of edges) children.set(from, [...(children.get(from) ?? []), to]);
  const depths = new Map<string, number>();
  const offsets = new Map<string, number>();
  let width = 0;
  const placeNode = (id: string, depth: number): number => {
    if (depths.has(id)) return 0;
    depths.set(id, depth);
    const childOffsets = (children.get(id) ?? []).map(next => placeNode(next, depth + 1));
    const offset = childOffsets.length ? (childOffsets[0] + childOffsets.at(-1)!) / 2 : width++;
    offsets.set(id, offset);
    return offset;
  };
  placeNode(nodes[0].id, 0);
  // some nodes can't be reached from the root: the graph has a ring, or a link that points towards the root
  if (depths.size !== nodes.length) return undefined;
  return new Map(nodes.map(({ id }) => [id, toPosition(depths.get(id)!, offsets.get(id)!, orientation)]));
}

function computeGraphLayout({ nodes, edges, orientation }: GraphShape): Map<string, GraphPosition> {
  const graph = new graphlib.Graph({ compound: true });
  graph.setGraph({
    rankdir: orientation === TopologyOrientationEnum.LEFT_RIGHT ? 'LR' : 'TB',
    nodesep: STEP,
    edgesep: 1,
    ranksep: STEP,
    marginx: 0,
    marginy: 0,
  });
  graph.setDefaultEdgeLabel(() => ({}));
  for (const stackId of new Set(nodes.flatMap(node => node.stackId ?? []))) graph.setNode(`stack ${stackId}`, {});
  for (const { id, stackId } of nodes) {
    graph.setNode(id, { width: 1, height: 1 });
    if (stackId) graph.setParent(id, `stack ${stackId}`);
  }
  for (const { from, to } of edges) graph.setEdge(from, to);
  layout(graph);
  const positions = nodes.map(({ id }) => ({ id, ...(graph.node(id) as GraphPosition) }));
  const [along, across] =
    orientation === TopologyOrientationEnum.LEFT_RIGHT ? (['x', 'y'] as const) : (['y', 'x'] as const);
  // the library leaves too much space between a stack and the next levels of the map: place all levels at equal
  // distances
  const ranks = [...new Set(positions.map(position => position[along]))].sort((a, b) => a - b);
  const first = Math.min(...positions.map(position => position[across]));
  return new Map(
    positions.map(position => [
      position.id,
      toPosition(ranks.indexOf(position[along]), (position[across] - first) / STEP, orientation),
    ]),
  );
}

const toPosition = (along: number, across: number, orientation: TopologyOrientationEnum): GraphPosition =>
  orientation === TopologyOrientationEnum.LEFT_RIGHT ? { x: along, y: across } : { x: across, y: along };

/** Whether the node can be the root of the map: the internet or a network segment. */
function isRoot({ wiredClient, device, deviceStack, iconType }: TopologyNode) {
  return !(wiredClient || device || deviceStack) || iconType === SiteTopologyIconTypeEnum.INTERNET;
}

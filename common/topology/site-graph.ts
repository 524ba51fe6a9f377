import { graphlib, layout } from '@dagrejs/dagre';

import { SiteGraphTopology, TopologyEdge, TopologyNode } from './site-graph-topology';
import { SiteTopologyIconTypeEnum } from './site-topology-icon-type-enum';
import { TopologyOrientationEnum } from './topology-orientation-enum';

/** What is drawn of a topology. */
export interface SiteGraph {
  nodes: TopologyNode[];
  edges: TopologyEdge[];
  /** The members of each stack, if they are drawn. */
  clusters: Map<string, string[]>;
}

/** What decides where things stand. */
export interface GraphShape {
  nodes: { id: string; stackId?: string }[];
  edges: { from: string; to: string }[];
  orientation: TopologyOrientationEnum;
}

/** How many steps away from the root, and how many beside the first of them. */
export interface GraphPlace {
  x: number;
  y: number;
}

/** Of the layout only; `SiteTopologyComponent` says how far it is on the screen. */
const STEP = 100;

/** Whatever hangs below the root, each stack either as one node or as its members. */
export function getSiteGraph(topology: SiteGraphTopology, isStackOpen: boolean): SiteGraph {
  const nodesById = new Map(topology.nodes.map(node => [node.id, node]));
  const neighbours = new Map<string, string[]>();
  for (const { sourceNodeId, targetNodeId } of topology.edges) {
    neighbours.set(sourceNodeId, [...(neighbours.get(sourceNodeId) ?? []), targetNodeId]);
    neighbours.set(targetNodeId, [...(neighbours.get(targetNodeId) ?? []), sourceNodeId]);
  }

  const drawn = new Map<string, TopologyNode>();
  const clusters = new Map<string, string[]>();
  const waiting = topology.nodes.filter(isRoot).slice(0, 1);
  while (waiting.length) {
    const node = waiting.pop()!;
    const stackId = node.device?.config.deviceStackId;
    if (drawn.has(node.id) || (isStackOpen ? node.deviceStack : stackId)) continue;
    drawn.set(node.id, node);
    if (stackId) clusters.set(stackId, [...(clusters.get(stackId) ?? []), node.id]);
    const next = (neighbours.get(node.id) ?? []).flatMap(id => nodesById.get(id) ?? []);
    waiting.push(...next.reverse());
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

/** Neighbours are at least one step apart, in both directions. */
export function layOut(shape: GraphShape): Map<string, GraphPlace> {
  return layOutTree(shape) ?? layOutGraph(shape);
}

/** Nearly every site is a tree, which needs no search for the best order: each device stands over the middle of what hangs on it. */
function layOutTree({ nodes, edges, orientation }: GraphShape): Map<string, GraphPlace> | undefined {
  if (edges.length !== nodes.length - 1 || nodes.some(({ stackId }) => stackId)) return undefined;
  const below = new Map<string, string[]>();
  for (const { from, to } of edges) below.set(from, [...(below.get(from) ?? []), to]);
  const depths = new Map<string, number>();
  const acrosses = new Map<string, number>();
  let width = 0;
  const put = (id: string, depth: number): number => {
    if (depths.has(id)) return 0;
    depths.set(id, depth);
    const beside = (below.get(id) ?? []).map(next => put(next, depth + 1));
    const across = beside.length ? (beside[0] + beside.at(-1)!) / 2 : width++;
    acrosses.set(id, across);
    return across;
  };
  put(nodes[0].id, 0);
  // where links form a ring, or lead the other way, something is left over
  if (depths.size !== nodes.length) return undefined;
  return new Map(nodes.map(({ id }) => [id, turn(depths.get(id)!, acrosses.get(id)!, orientation)]));
}

function layOutGraph({ nodes, edges, orientation }: GraphShape): Map<string, GraphPlace> {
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
  const places = nodes.map(({ id }) => ({ id, ...(graph.node(id) as GraphPlace) }));
  const [along, across] =
    orientation === TopologyOrientationEnum.LEFT_RIGHT ? (['x', 'y'] as const) : (['y', 'x'] as const);
  // around an open stack the layout leaves more room than is needed
  const ranks = [...new Set(places.map(place => place[along]))].sort((a, b) => a - b);
  const first = Math.min(...places.map(place => place[across]));
  return new Map(
    places.map(place => [place.id, turn(ranks.indexOf(place[along]), (place[across] - first) / STEP, orientation)]),
  );
}

const turn = (along: number, across: number, orientation: TopologyOrientationEnum): GraphPlace =>
  orientation === TopologyOrientationEnum.LEFT_RIGHT ? { x: along, y: across } : { x: across, y: along };

/** The way into the site. */
function isRoot({ wiredClient, device, deviceStack, iconType }: TopologyNode) {
  return !(wiredClient || device || deviceStack) || iconType === SiteTopologyIconTypeEnum.INTERNET;
}

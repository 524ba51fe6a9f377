import { computeLayout, getShape, getSiteGraph } from './site-graph';
import { SiteGraphTopology } from './site-graph-topology';
import { TopologyOrientationEnum } from './topology-orientation-enum';

const edge = (sourceNodeId: string, targetNodeId: string) => ({ sourceNodeId, targetNodeId });
const device = (id: string, deviceStackId?: string) => ({ id, iconType: 'device', device: { id, deviceStackId } });

/**
 * A stack of two switches below the gateway, each with an access point. The response contains each link of a member
 * twice: once from the member and once from the stack.
 */
const topology = new SiteGraphTopology({
  nodes: [
    { id: 'internet', iconType: 'internet' },
    device('gateway'),
    {
      id: 'stack',
      iconType: 'deviceStack',
      deviceStack: {
        id: 'stack',
        activeAlerts: [{ type: 'poePseFault', alertTypeProperties: { devices: [{ deviceId: 'second' }] } }],
      },
    },
    device('first', 'stack'),
    device('second', 'stack'),
    device('lobby'),
    device('bar'),
    device('nowhere'),
  ],
  edges: [
    edge('internet', 'gateway'),
    edge('gateway', 'first'),
    edge('gateway', 'stack'),
    edge('first', 'second'),
    edge('first', 'lobby'),
    edge('stack', 'lobby'),
    edge('second', 'bar'),
    edge('stack', 'bar'),
    edge('bar', 'gone'),
  ],
});

describe('The graph of a site', () => {
  it('shows a stack as one node', () => {
    const graph = getSiteGraph(topology, false);
    expect(graph.nodes.map(({ id }) => id)).toEqual(['internet', 'gateway', 'stack', 'lobby', 'bar']);
    expect(graph.edges).toHaveLength(4);
    expect(graph.clusters.size).toBe(0);
  });

  it('shows the members of a stack', () => {
    const graph = getSiteGraph(topology, true);
    expect(graph.nodes.map(({ id }) => id)).toEqual(['internet', 'gateway', 'first', 'second', 'bar', 'lobby']);
    expect([...graph.clusters]).toEqual([['stack', ['first', 'second']]]);
    expect(
      graph.nodes.filter(({ device }) => device?.hasProblems).map(({ id }) => id),
      'the member that an alert of the stack names',
    ).toEqual(['second']);
  });

  it.each([true, false])('never places two nodes at the same position (stacks shown as their members: %s)', isOpen => {
    const positions = [
      ...computeLayout(getShape(getSiteGraph(topology, isOpen), TopologyOrientationEnum.LEFT_RIGHT)).values(),
    ];
    expect(positions[0].x).toBe(0);
    for (const [index, { x, y }] of positions.entries()) {
      for (const other of positions.slice(index + 1))
        expect(Math.max(Math.abs(x - other.x), Math.abs(y - other.y))).toBeGreaterThanOrEqual(1);
    }
  });

  it.each([
    {
      links: 'a tree',
      edges: [edge('a', 'b'), edge('a', 'c'), edge('b', 'd'), edge('b', 'e')],
      positions: { a: [1.25, 0], b: [0.5, 1], c: [2, 1], d: [0, 2], e: [1, 2] },
    },
    { links: 'a link towards the root', edges: [edge('a', 'b'), edge('a', 'c'), edge('b', 'd'), edge('e', 'b')] },
    { links: 'a ring', edges: [edge('a', 'b'), edge('b', 'c'), edge('c', 'b'), edge('d', 'e')] },
  ])('centres each device above its children, and places all nodes of $links', ({ edges, positions }) => {
    const nodes = [...'abcde'].map(id => ({ id }));
    const layout = computeLayout({
      nodes,
      edges: edges.map(({ sourceNodeId, targetNodeId }) => ({ from: sourceNodeId, to: targetNodeId })),
      orientation: TopologyOrientationEnum.TOP_BOTTOM,
    });
    expect([...layout.keys()]).toEqual([...'abcde']);
    if (positions) expect(Object.fromEntries([...layout].map(([id, { x, y }]) => [id, [x, y]]))).toEqual(positions);
  });

  it('swaps the axes with the orientation', () => {
    const [upright, lying] = [TopologyOrientationEnum.TOP_BOTTOM, TopologyOrientationEnum.LEFT_RIGHT].map(orientation =>
      computeLayout(getShape(getSiteGraph(topology, false), orientation)),
    );
    expect(upright.get('lobby')!.y).toBe(lying.get('lobby')!.x);
  });
});

import { SpanningTree } from './spanning-tree';

describe('SpanningTree', () => {
  it('groups the switches by priority, and sorts the members of a stack by role', () => {
    const member = (name: string, stackRole: string) => ({
      id: name,
      name,
      stackId: 's',
      stackName: 'Core',
      stackRole,
      priority: 0,
    });
    const tree = new SpanningTree({
      stpBaseBridgePriority: 1000,
      topologyChangesDurationInSeconds: 0,
      devicePriorities: [
        member('x', 'backup'),
        { id: 'b10', name: 'bar 10', priority: 0 },
        member('y', 'conductor'),
        { id: 'b2', name: 'Bar 2', priority: 0 },
        { id: 'z', name: 'z' },
      ],
    });
    expect([...tree.devicePriorityMap].map(([priority, devices]) => [priority, devices.map(({ id }) => id)])).toEqual([
      [0, ['b2', 'b10', 'y', 'x']],
    ]);
    expect([tree.topologyChangesDurationInSeconds?.getDurationInSecond(), tree.prepareData()]).toEqual([
      0,
      { useRstp: false, stpBaseBridgePriority: 32768 },
    ]);
  });
});

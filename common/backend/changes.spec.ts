import { applyChange, findChange } from './changes';

const port = (portNumber: number, speed: number, rest = {}) => ({ portNumber, speed, tagged: ['a', 'b'], ...rest });

describe('Changes between two replies', () => {
  it.each([
    ['a value', { up: 1, ports: [port(1, 10), port(2, 10)] }, { up: 2, ports: [port(1, 10), port(2, 100)] }],
    ['a new part', { ports: [port(1, 10)] }, { ports: [port(1, 10, { wan: {} })] }],
    ['a part that has gone', { ports: [port(1, 10, { wan: {} })] }, { ports: [port(1, 10)] }],
    ['a part in place of another one', { toString: 1 }, { valueOf: 1 }],
    ['one part more, one less', { a: 1, b: 2 }, { a: 1, c: 2 }],
    ['a longer list', { elements: [1, 2] }, { elements: [1, 2, 3] }],
    ['a shorter list', { elements: [[1], [2]] }, { elements: [[1]] }],
    ['a list in place of an object', { a: {} }, { a: [] }],
    ['nothing there any more', { a: { b: 1 } }, { a: null }],
    ['a first reply', undefined, { a: 1 }],
    ['an empty reply', { a: 1 }, null],
    ['nothing', { a: [{ b: null }, 'c'] }, { a: [{ b: null }, 'c'] }],
  ])('lead from one to the other: %s', (_, former, value) => {
    const before = structuredClone(former);
    expect(applyChange(former, structuredClone(findChange(former, value)))).toEqual(value);
    expect(former).toEqual(before);
  });

  it('contain only new values, and keep the other objects', () => {
    const former = { elements: [port(1, 10), port(2, 10)] };
    const change = findChange(former, { elements: [port(1, 10), port(2, 100)] });
    expect(JSON.stringify(change)).toBe(
      '{"parts":[["elements",{"parts":[["1",{"parts":[["speed",{"value":100}]]}]]}]]}',
    );
    const { elements } = applyChange(former, change) as typeof former;
    expect([elements[0] === former.elements[0], elements[1].tagged === former.elements[1].tagged]).toEqual([
      true,
      true,
    ]);
    expect(findChange(former, structuredClone(former))).toBeUndefined();
  });
});

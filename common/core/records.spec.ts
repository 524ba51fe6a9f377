import { ConfigRecordBase } from './config-record-base';
import { chunkArray, sameEntityIds } from './lists';
import { NamedEntity } from './named-entity';
import { mergeRecord } from './records';

class Settings extends ConfigRecordBase {
  constructor(private readonly body: object) {
    super();
  }

  prepareData() {
    return this.body;
  }
}

describe('records', () => {
  it('are merged by key, lists replaced whole, and neither side is changed', () => {
    const record = { id: 'a', kept: 1, ports: [1, 2, 3], dns: { primary: 'x', secondary: 'y' } };
    const ports = [4];
    const merged = mergeRecord(record, { id: undefined, ports, dns: { primary: 'z' }, name: null });
    expect(merged).toEqual({ id: 'a', kept: 1, ports: [4], dns: { primary: 'z', secondary: 'y' }, name: null });
    expect(merged.ports).not.toBe(ports);
    expect(record.dns.primary).toBe('x');
  });

  it.each([
    [{ a: [1, { b: 2 }] }, { a: [1, { b: 2 }] }, true, false],
    [{ a: 1, b: undefined }, { a: 1 }, true, false],
    [{ a: 1 }, { a: 1 }, true, true],
    [{ a: [1] }, { a: { 0: 1 } }, false, false],
    [{ a: null }, { a: {} }, false, false],
    [{ a: 1 }, { b: 1 }, false, false],
  ])('%j and %j are equal: %s, the same: %s', (one, other, equal, same) => {
    const [a, b] = [new Settings(one), new Settings(other)];
    expect([a.isEqual(b), b.isEqual(a), a.shallowEqual(b)]).toEqual([equal, equal, same]);
  });
});

describe('lists', () => {
  it('are cut in pieces', () => {
    expect([chunkArray([1, 2, 3, 4, 5], 2), chunkArray([1], 0)]).toEqual([[[1, 2], [3, 4], [5]], []]);
  });

  it('hold the same entities in any order', () => {
    const [a, b, c] = ['a', 'b', 'c'].map(id => new NamedEntity({ id }));
    expect([sameEntityIds([a, b], [b, a]), sameEntityIds([a, b], [a, c]), sameEntityIds([a], [a, b])]).toEqual([true, false, false]);
  });
});

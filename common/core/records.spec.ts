import { ConfigRecordBase } from './config-record-base';
import { EnumBase } from './enum-base';
import { chunkArray, sameEntityIds } from './lists';
import { NamedEntity } from './named-entity';
import { deepClone } from './records';

class StateEnum extends EnumBase {
  static readonly members: StateEnum[] = [];
  static readonly UP = this.addMember({ apiId: 'up' });
  static readonly DOWN = this.addMember({ apiId: 'down' });
  static override readonly fromApiId = (apiId?: string) => this.findByApiId(apiId) ?? this.DOWN;
}

class Settings<Body extends object> extends ConfigRecordBase {
  constructor(private readonly body: Body) {
    super();
  }

  prepareData() {
    return this.body;
  }
}

describe('deepClone and ConfigRecordBase', () => {
  it('copies nested values, so that changes to the copy leave the original unchanged', () => {
    const original = Object.assign(new Settings({ ports: [{ number: 1 }] }), {
      kind: StateEnum.UP,
      since: new Date(5),
      byDay: new Map([[StateEnum.UP, { hours: 1 }]]),
      none: null,
    });
    const copy = deepClone(original);
    expect(copy).toBeInstanceOf(Settings);
    expect(copy).toEqual(original);
    expect(copy.kind).toBe(StateEnum.UP);
    copy.prepareData().ports.push({ number: 2 });
    copy.since.setTime(6);
    copy.byDay.get(StateEnum.UP)!.hours = 2;
    expect([original.prepareData(), original.since.getTime(), original.byDay.get(StateEnum.UP)]).toEqual([
      { ports: [{ number: 1 }] },
      5,
      { hours: 1 },
    ]);
  });

  it('copies sets', () => {
    const original = { media: new Set(['mobile']) };
    const copy = deepClone(original);
    copy.media.add('email');
    expect([copy.media.has('mobile'), original.media.size]).toEqual([true, 1]);
  });

  it.each([
    [{ a: [1, { b: 2 }] }, { a: [1, { b: 2 }] }, true, false],
    [{ a: 1, b: undefined }, { a: 1 }, true, false],
    [{ a: 1 }, { a: 1 }, true, true],
    [{ a: [1] }, { a: { 0: 1 } }, false, false],
    [{ a: null }, { a: {} }, false, false],
    [{ a: 1 }, { b: 1 }, false, false],
  ])('compares %j and %j: isEqual %s, shallowEqual %s', (one, other, equal, same) => {
    const [a, b] = [new Settings(one), new Settings(other)];
    expect([a.isEqual(b), b.isEqual(a), a.shallowEqual(b)]).toEqual([equal, equal, same]);
  });
});

describe('list functions', () => {
  it('split a list into chunks', () => {
    expect([chunkArray([1, 2, 3, 4, 5], 2), chunkArray([1], 0)]).toEqual([[[1, 2], [3, 4], [5]], []]);
  });

  it('find the same entities in any order', () => {
    const [a, b, c] = ['a', 'b', 'c'].map(id => new NamedEntity({ id }));
    expect([sameEntityIds([a, b], [b, a]), sameEntityIds([a, b], [a, c]), sameEntityIds([a], [a, b])]).toEqual([
      true,
      false,
      false,
    ]);
  });
});

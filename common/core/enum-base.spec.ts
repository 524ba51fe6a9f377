import { EnumBase } from './enum-base';

class StateEnum extends EnumBase {
  static readonly members: StateEnum[] = [];
  static readonly DOWN = this.addMember({
    apiId: 'deviceDown',
    str: 'state.down',
    strShort: 'state.down-short',
    sortRank: 3,
  });
  static readonly MEMBER_DOWN = this.addMember({ ...this.DOWN.getMemberItem(), id: 'memberDown', label: '' });
  static readonly NONE = this.addMember({ id: '', pluralMapping: 'state.none' });
  static override readonly fromId = (id?: string) => this.findById(id);
  static override readonly fromApiId = (id?: string) => this.findByApiId(id);
}

class OtherEnum extends EnumBase {
  static readonly members: OtherEnum[] = [];
  static readonly ONE = this.addMember({ apiId: 'deviceDown' });
}

describe('EnumBase', () => {
  it('stores the members of each enumeration separately and in order', () => {
    expect(StateEnum.members).toEqual([StateEnum.DOWN, StateEnum.MEMBER_DOWN, StateEnum.NONE]);
    expect(OtherEnum.members).toEqual([OtherEnum.ONE]);
  });

  it.each([
    ['fromApiId', 'deviceDown', StateEnum.DOWN],
    ['fromId', 'memberDown', StateEnum.MEMBER_DOWN],
    ['fromId', 'deviceDown', StateEnum.DOWN],
    ['fromApiId', undefined, StateEnum.NONE],
    ['fromId', 'other', undefined],
  ] as const)('%s(%s) distinguishes members with the same API value', (lookup, id, expected) => {
    expect(StateEnum[lookup](id)).toBe(expected);
  });

  it('preserves an unknown API value and displays it as the default member', () => {
    const asleep = StateEnum.read('asleep', StateEnum.DOWN);
    expect([asleep.getApiId(), asleep.getId(), asleep.getStr(), asleep.shown]).toEqual([
      'asleep',
      'asleep',
      'state.down',
      StateEnum.DOWN,
    ]);
    expect(asleep).not.toBe(StateEnum.DOWN);
    expect(StateEnum.read('asleep', StateEnum.DOWN)).toBe(asleep);
    expect(StateEnum.members).not.toContain(asleep);
    expect([StateEnum.read('deviceDown'), StateEnum.read(undefined, StateEnum.DOWN)]).toEqual([
      StateEnum.DOWN,
      StateEnum.NONE,
    ]);
    expect([
      StateEnum.read('asleep')?.getApiId(),
      StateEnum.read('asleep')?.getStr(),
      StateEnum.read('asleep')?.shown,
    ]).toEqual(['asleep', '', undefined]);
  });

  it('derives missing texts', () => {
    expect(StateEnum.NONE.getStrShort()).toBe('');
    expect(StateEnum.NONE.getStrPlural()).toBe('state.none.other');
    expect(StateEnum.DOWN.getStrSingular(false)).toBe('');
    expect(`${StateEnum.DOWN}|${StateEnum.MEMBER_DOWN}`).toBe('state.down|');
  });

  it('sorts by rank, missing members last', () => {
    expect(StateEnum.DOWN.compareTo(StateEnum.NONE)).toBe(3);
    expect(StateEnum.DOWN.compareTo()).toBe(-1);
  });
});

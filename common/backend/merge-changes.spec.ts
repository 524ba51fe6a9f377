import { includesChanges, mergeChanges } from './merge-changes';
import { RecordGoneError } from './record-gone-error';

describe('What a person changed, laid on the record as the service holds it now', () => {
  it('leaves what others changed, and sends neither what only the service says nor an empty text for what it keeps to itself', () => {
    const stored = {
      status: 'up',
      name: 'Theirs',
      ports: [
        { portNumber: 1, link: 'up', name: 'Till' },
        { portNumber: 2, link: 'up', name: 'Camera', networkId: 'a' },
      ],
    };
    const before = {
      name: 'Old',
      secret: '',
      leds: 'on',
      ports: [
        { portNumber: 1, name: '', networkId: '' },
        { portNumber: 2, name: '', networkId: 'a' },
      ],
    };
    const after = { ...before, ports: [before.ports[0], { portNumber: 2, name: 'Door', networkId: '' }] };
    expect(mergeChanges(stored, before, after)).toEqual({
      name: 'Theirs',
      leds: 'on',
      ports: [
        { portNumber: 1, name: 'Till' },
        { portNumber: 2, name: 'Door', networkId: '' },
      ],
    });
  });

  it.each([
    ['removed by either', 'a b c d', 'd c b', 'a b c', 'c b'],
    ['added by either, also behind one that is gone', 'a b c', 'a theirs c', 'a b mine too c', 'a mine too theirs c'],
    ['added by both', 'a b', 'b new a', 'a b new', 'b new a'],
    ['added to none', '', 'theirs', 'mine', 'mine theirs'],
    ['moved by the other', 'a b c', 'c a b', 'a mine b c', 'c a mine b'],
    ['moved by this person', 'a b c', 'b a theirs c', 'c a b', 'c a theirs b'],
  ])('finds the entries of a list again: %s', (_, before, stored, after, result) => {
    const valuesOf = (names: string) => names.split(' ').filter(Boolean);
    expect(mergeChanges(valuesOf(stored), valuesOf(before), valuesOf(after))).toEqual(valuesOf(result));
    const entriesOf = (names: string) => valuesOf(names).map(id => ({ id }));
    expect(mergeChanges(entriesOf(stored), entriesOf(before), entriesOf(after))).toEqual(entriesOf(result));
  });

  it('takes entries without an id for new ones, and a list in which nothing tells them apart for one value', () => {
    const [a, theirs, mine] = [{ id: 'a' }, { id: 'theirs' }, { name: 'Mine' }];
    expect(mergeChanges([a, theirs], [a], [mine, { ...mine }, a])).toEqual([mine, mine, a, theirs]);
    const unnamed = { id: '', name: 'Mine' };
    expect(mergeChanges([a], [a], [a, unnamed, { ...unnamed }])).toEqual([a, unnamed, unnamed]);
    const [print, scan, play] = ['print', 'scan', 'play'].map(type => ({ macAddress: 'm', type }));
    expect([
      mergeChanges([print, scan], [print], [print]),
      mergeChanges([print, scan], [print], [play]),
      mergeChanges([print], [print, scan], [scan, play]),
    ]).toEqual([[print, scan], [play], [scan, play]]);
    expect(mergeChanges([{ from: 1 }], [{ from: 1 }], [{ from: 2 }])).toEqual([{ from: 2 }]);
  });

  it('fails for who has changed an entry that is gone', () => {
    expect(() =>
      mergeChanges([{ id: 'a' }], [{ id: 'a' }, { id: 'b', name: '' }], [{ id: 'a' }, { id: 'b', name: 'Mine' }]),
    ).toThrow(RecordGoneError);
  });

  it('mixes nothing that means something only together', () => {
    const lay = (stored: object, before: object, after: object) =>
      mergeChanges(
        [{ id: 'a', ...stored }],
        [{ id: 'a', ...before }],
        [{ id: 'a', ...after }],
        [['security', 'server']],
      );
    const stored = { name: 'Old', security: 'server', server: { host: 'theirs', realm: 'r' } };
    for (const before of [
      { name: 'Old', security: 'password' },
      { name: 'Old', security: 'server', server: { host: 'h' } },
    ]) {
      expect(lay(stored, before, { ...before, name: 'Mine' })).toEqual([{ id: 'a', ...stored, name: 'Mine' }]);
      expect(lay(stored, before, { name: 'Old', security: 'open' })).toEqual([
        { id: 'a', name: 'Old', security: 'open' },
      ]);
    }
    const untold = { security: 'wpa2', server: { host: 'h', secret: '' } };
    expect(lay({ security: 'wpa2', server: { host: 'h' } }, untold, { ...untold, security: 'wpa3' })).toEqual([
      { id: 'a', security: 'wpa3', server: { host: 'h' } },
    ]);
    // the server has no value for any of the keys: the defaults of the form are sent
    expect(
      lay({ name: 'Old' }, { security: 'open', server: '' }, { name: 'Mine', security: 'open', server: '' }),
    ).toEqual([{ id: 'a', name: 'Mine', security: 'open' }]);
  });
});

describe('Whether what a person changed stands in the record as the service holds it now', () => {
  const [a, b, c] = ['a', 'b', 'c'].map(id => ({ id, name: id }));
  it.each<[string, unknown, unknown, unknown, unknown]>([
    [
      'a value, whatever else has changed',
      { name: 'Old', leds: 'on' },
      { name: 'Mine', leds: 'on' },
      { name: 'Mine', leds: 'theirs', status: 'up' },
      { name: 'Old', leds: 'on' },
    ],
    ['a value that is taken away', { name: 'Old', host: { name: 'h' } }, { name: '', host: null }, {}, { name: 'Old' }],
    ['a secret, where it is told', { sharedSecret: '' }, { sharedSecret: 'mine' }, { sharedSecret: 'mine' }, {}],
    [
      'a secret that no reply tells, by what was changed beside it',
      { name: 'Old', server: { host: 'h' } },
      { name: 'Mine', server: { host: 'h', sharedSecret: 's' } },
      { name: 'Mine', server: { host: 'h' } },
      { name: 'Old', server: { host: 'h' } },
    ],
    [
      'the other of two kinds',
      { kind: 'a', a: 1, b: 2 },
      { kind: 'b', b: 2 },
      { kind: 'b', a: 1, b: 2 },
      { kind: 'a', a: 1, b: 2 },
    ],
    [
      'what the service is left to choose',
      { name: 'Old', carrier: 'a' },
      { name: 'Mine', carrier: null },
      { name: 'Mine', carrier: 'a' },
      { name: 'Old', carrier: 'a' },
    ],
    ['a part that is no longer sent', { name: 'n', host: 'h' }, { name: 'n' }, { name: 'n' }, { name: 'n', host: 'h' }],
    ['an entry', [a, b], [a, { ...b, name: 'Mine' }], [{ ...b, name: 'Mine', status: 'up' }, c], [a, b]],
    ['an entry that somebody removes', [a, b], [a, { ...b, name: 'Mine' }], [a, { ...b, name: 'Mine' }], [a]],
    [
      'a new entry, which gets its name there',
      [a],
      [a, { name: 'Mine' }],
      [a, { id: 'x', name: 'Mine', place: 2 }],
      [a, { id: 'x', name: 'Theirs' }],
    ],
    ['an entry that is taken out', [a, b], [a], [{ ...a, name: 'Theirs' }, c], [a, b, c]],
    ['an order', [a, b], [b, a], [b, c, a], [a, b]],
    ['plain values', ['x'], ['x', 'mine'], ['theirs', 'mine'], ['x', 'theirs']],
    [
      'entries that nothing tells apart',
      [{ from: 1 }],
      [{ from: 1 }, { from: 3 }],
      [
        { from: 1, to: 1 },
        { from: 3, to: 3 },
      ],
      [{ from: 1, to: 1 }],
    ],
  ])('%s', (_, before, after, stored, missing) => {
    expect([stored, missing].map(one => includesChanges({ part: one }, { part: before }, { part: after }))).toEqual([
      true,
      false,
    ]);
  });
});

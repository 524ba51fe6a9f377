import { includesChanges, mergeChanges, withModelValues } from './merge-changes';
import { RecordDeletedError } from './record-deleted-error';

describe('mergeChanges', () => {
  it('keeps the changes of other users, and omits read-only keys and hidden secrets', () => {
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
    ['entries removed by either user', 'a b c d', 'd c b', 'a b c', 'c b'],
    [
      'entries added by either user, also after a removed one',
      'a b c',
      'a theirs c',
      'a b mine too c',
      'a mine too theirs c',
    ],
    ['the same entry added by both', 'a b', 'b new a', 'a b new', 'b new a'],
    ['entries added to an empty list', '', 'theirs', 'mine', 'mine theirs'],
    ['entries moved by the other user', 'a b c', 'c a b', 'a mine b c', 'c a mine b'],
    ['entries moved by this user', 'a b c', 'b a theirs c', 'c a b', 'c a theirs b'],
  ])('merges lists: %s', (_, before, stored, after, result) => {
    const valuesOf = (names: string) => names.split(' ').filter(Boolean);
    expect(mergeChanges(valuesOf(stored), valuesOf(before), valuesOf(after))).toEqual(valuesOf(result));
    const entriesOf = (names: string) => valuesOf(names).map(id => ({ id }));
    expect(mergeChanges(entriesOf(stored), entriesOf(before), entriesOf(after))).toEqual(entriesOf(result));
  });

  it('treats entries without an ID as new, and a list without identifying keys as one value', () => {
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

  it('fails if another user has removed the changed entry', () => {
    expect(() =>
      mergeChanges([{ id: 'a' }], [{ id: 'a' }, { id: 'b', name: '' }], [{ id: 'a' }, { id: 'b', name: 'Mine' }]),
    ).toThrow(RecordDeletedError);
  });

  it('merges atomic keys as a unit', () => {
    const merge = (stored: object, before: object, after: object) =>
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
      expect(merge(stored, before, { ...before, name: 'Mine' })).toEqual([{ id: 'a', ...stored, name: 'Mine' }]);
      expect(merge(stored, before, { name: 'Old', security: 'open' })).toEqual([
        { id: 'a', name: 'Old', security: 'open' },
      ]);
    }
    const withHiddenSecret = { security: 'wpa2', server: { host: 'h', secret: '' } };
    expect(
      merge({ security: 'wpa2', server: { host: 'h' } }, withHiddenSecret, { ...withHiddenSecret, security: 'wpa3' }),
    ).toEqual([{ id: 'a', security: 'wpa3', server: { host: 'h' } }]);
    // the server has no value for any of the keys: the defaults of the form are sent
    expect(
      merge({ name: 'Old' }, { security: 'open', server: '' }, { name: 'Mine', security: 'open', server: '' }),
    ).toEqual([{ id: 'a', name: 'Mine', security: 'open' }]);
  });
});

describe('withModelValues', () => {
  it.each<[string, unknown, unknown, unknown]>([
    [
      'corrected and missing values',
      { mode: 'old', host: { name: '' } },
      { mode: 'new', host: null, mtu: 1500 },
      { mode: 'new', host: null, mtu: 1500 },
    ],
    ['keys that are not sent', [{ id: 'a', link: 'up' }], [{ id: 'a', name: 'b' }], [{ id: 'a', name: 'b' }]],
    ['values that the model does not know', { band: '7ghz' }, { band: undefined }, { band: '7ghz' }],
    ['hidden secrets', { server: {} }, { server: { sharedSecret: '' } }, { server: {} }],
    ['an address that the model does not know', { dns: '2001:db8::1' }, { dns: '' }, { dns: '2001:db8::1' }],
    ['a name that the model clears', { name: 'Switch 1' }, { name: '' }, { name: '' }],
    ['unknown values in a list', ['a', 'new', 'b'], ['b', 'a'], ['a', 'new', 'b']],
    [
      'invalid entries of a list',
      [{ id: 'a', mode: 'old' }, { id: 'b' }],
      [{ id: 'a', mode: 'new' }],
      [{ id: 'a', mode: 'new' }, { id: 'b' }],
    ],
    ['invalid entries without an ID', [{ from: 1 }, {}], [{ from: 1 }], [{ from: 1 }, {}]],
    ['entries that the model adds', [], ['a'], ['a']],
  ])('handles %s', (_, stored, body, result) => {
    expect(withModelValues(stored, body)).toEqual(result);
  });
});

describe('includesChanges finds in the server record', () => {
  const [a, b, c] = ['a', 'b', 'c'].map(id => ({ id, name: id }));
  it.each<[string, unknown, unknown, unknown, unknown]>([
    [
      'a changed value, whatever else has changed',
      { name: 'Old', leds: 'on' },
      { name: 'Mine', leds: 'on' },
      { name: 'Mine', leds: 'theirs', status: 'up' },
      { name: 'Old', leds: 'on' },
    ],
    ['a cleared value', { name: 'Old', host: { name: 'h' } }, { name: '', host: null }, {}, { name: 'Old' }],
    ['a secret that the server returns', { sharedSecret: '' }, { sharedSecret: 'mine' }, { sharedSecret: 'mine' }, {}],
    [
      "a secret that the server doesn't return, by the other changes",
      { name: 'Old', server: { host: 'h' } },
      { name: 'Mine', server: { host: 'h', sharedSecret: 's' } },
      { name: 'Mine', server: { host: 'h' } },
      { name: 'Old', server: { host: 'h' } },
    ],
    [
      'a change of the kind',
      { kind: 'a', a: 1, b: 2 },
      { kind: 'b', b: 2 },
      { kind: 'b', a: 1, b: 2 },
      { kind: 'a', a: 1, b: 2 },
    ],
    [
      'a value that the server chooses',
      { name: 'Old', carrier: 'a' },
      { name: 'Mine', carrier: null },
      { name: 'Mine', carrier: 'a' },
      { name: 'Old', carrier: 'a' },
    ],
    [
      'a value, even if the response has no `kind`',
      undefined,
      { kind: 'a', isOn: true },
      { isOn: true },
      { isOn: false },
    ],
    ['a key that is no longer sent', { name: 'n', host: 'h' }, { name: 'n' }, { name: 'n' }, { name: 'n', host: 'h' }],
    ['an entry', [a, b], [a, { ...b, name: 'Mine' }], [{ ...b, name: 'Mine', status: 'up' }, c], [a, b]],
    [
      'a changed entry that another user may remove',
      [a, b],
      [a, { ...b, name: 'Mine' }],
      [a, { ...b, name: 'Mine' }],
      [a],
    ],
    [
      'a new entry, which gets its ID on the server',
      [a],
      [a, { name: 'Mine' }],
      [a, { id: 'x', name: 'Mine', place: 2 }],
      [a, { id: 'x', name: 'Theirs' }],
    ],
    [
      'a new entry whose ID the server keeps, not a similar entry with another ID',
      [a],
      [a, { id: 'b', isOn: true }],
      [a, { id: 'b', isOn: true }],
      [a, { id: 'c', isOn: true }],
    ],
    ['a removed entry', [a, b], [a], [{ ...a, name: 'Theirs' }, c], [a, b, c]],
    ['a new order', [a, b], [b, a], [b, c, a], [a, b]],
    ['plain values', ['x'], ['x', 'mine'], ['theirs', 'mine'], ['x', 'theirs']],
    [
      'entries without identifying keys',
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

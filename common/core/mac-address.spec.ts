import { MacAddress } from './mac-address';

describe('MacAddress', () => {
  it.each([
    ['aabbccddeeff', 'aa:bb:cc:dd:ee:ff'],
    ['AA-BB-CC-DD-EE-FF', 'AA:BB:CC:DD:EE:FF'],
    ['aa:bb-cc:dd-ee:ff', 'aa:bb:cc:dd:ee:ff'],
    ['aabb.ccdd.eeff', undefined],
    ['gg:hh:ii:jj:kk:ll', undefined],
    ['aabbccddeef', undefined],
  ])('parses the typed address %s as %s', (typed, value) => {
    expect(MacAddress.fromString(typed)?.getValue()).toBe(value);
  });

  it('ignores case for display and sorting, but not in `isEqual`', () => {
    const address = new MacAddress('AA:BB:CC:DD:EE:FF');
    expect(`${address}`).toBe('aa:bb:cc:dd:ee:ff');
    expect(address.compareTo(new MacAddress('aa:bb:cc:dd:ee:ff'))).toBe(0);
    expect(address.isEqual('aa:bb:cc:dd:ee:ff')).toBe(false);
  });
});

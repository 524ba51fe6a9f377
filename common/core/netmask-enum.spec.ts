import { NetmaskEnum } from './netmask-enum';

describe('NetmaskEnum', () => {
  it.each([
    [0, '0.0.0.0'],
    [1, '128.0.0.0'],
    [17, '255.255.128.0'],
    [24, '255.255.255.0'],
    [30, '255.255.255.252'],
    [32, '255.255.255.255'],
  ])('/%i is %s', (prefixLength, mask) => {
    const netmask = NetmaskEnum.fromValue(prefixLength);
    expect(netmask?.getApiId()).toBe(mask);
    expect(NetmaskEnum.fromId(mask)).toBe(netmask);
  });

  it('returns undefined for an invalid mask', () => {
    expect([
      NetmaskEnum.fromId('255.255.255.1'),
      NetmaskEnum.fromId(),
      NetmaskEnum.fromValue(33),
      NetmaskEnum.fromValue(),
    ]).toEqual(Array(4).fill(undefined));
  });

  it('lists the available masks', () => {
    expect(NetmaskEnum.getSortedMembers().map(mask => mask.getValue())).toEqual(
      Array.from({ length: 32 }, (_, index) => index + 1),
    );
    expect(NetmaskEnum.getDefaultScopeList().map(mask => mask.getValue())).toEqual([21, 22, 23, 24, 25]);
    expect([NetmaskEnum.LENGTH_24, NetmaskEnum.LENGTH_20].map(mask => mask.getClientsStr())).toEqual([
      'netmask-enum.LENGTH_24.strClients',
      'netmask-enum.LENGTH_20.str',
    ]);
  });
});

import { IpSubnet } from './ip-subnet';
import { NetmaskEnum } from './netmask-enum';

const ip = (text: string) => IpSubnet.fromString(text);

describe('IpSubnet', () => {
  it.each([
    ['192.168.1.10/24', '192.168.1.10/24', []],
    ['192.168.1.1/24', '192.168.1.1/24', ['first']],
    ['192.168.1.0/24', '192.168.1.0/24', ['network']],
    ['192.168.1.255/24', '192.168.1.255/24', ['broadcast']],
    ['10.0.0.0/31', '10.0.0.0/31', ['network']],
    ['10.0.0.1/31', '10.0.0.1/31', ['broadcast', 'first']],
    ['255.255.255.255', '255.255.255.255', ['network', 'broadcast']],
    ['0.0.0.0/0', '0.0.0.0/0', ['network']],
    ['10.0.0.1/33', '10.0.0.1', ['network', 'broadcast']],
    ['10.0.0.1/', '10.0.0.1', ['network', 'broadcast']],
    ['256.1.1.1', '', []],
    ['1.2.3', '', []],
    [' 1.2.3.4', '', []],
    ['', '', []],
  ])('parses "%s" as "%s"', (text, shown, places) => {
    const subnet = ip(text);
    expect(subnet.getCIDRAddressStr()).toBe(shown);
    expect(subnet.isValid()).toBe(shown !== '');
    const is = {
      network: subnet.isNetworkAddress(),
      broadcast: subnet.isBroadcastAddress(),
      first: subnet.isFirstAddressInSubnet(),
    };
    expect(
      Object.entries(is)
        .filter(([, holds]) => holds)
        .map(([name]) => name),
    ).toEqual(places);
  });

  it.each([
    ['172.16.0.0/12', 'private'],
    ['172.31.255.1', 'private'],
    ['172.15.255.255', ''],
    ['172.32.0.1', ''],
    ['192.168.0.0/15', ''],
    ['127.255.255.255', 'loopback'],
    ['126.0.0.0/7', ''],
  ])('classifies %s as "%s"', (text, kind) => {
    expect([ip(text).isPrivateNetwork(), ip(text).isLoopbackAddress()]).toEqual([
      kind === 'private',
      kind === 'loopback',
    ]);
  });

  it.each([
    ['192.168.1.0/24', '192.168.1.128/25', true],
    ['192.168.1.0/24', '192.168.0.0/16', true],
    ['10.0.0.0/8', '11.0.0.0/8', false],
    ['0.0.0.0/0', '203.0.113.9', true],
    ['0.0.0.0/0', 'nonsense', false],
  ])('%s overlaps %s: %s', (one, other, overlaps) => {
    expect([ip(one).overlap(ip(other)), ip(other).overlap(ip(one))]).toEqual([overlaps, overlaps]);
  });

  it('accepts and preserves leading zeros', () => {
    expect(`${ip('010.001.002.003')}`).toBe('010.001.002.003');
    expect(ip('010.001.002.003').equals(ip('10.1.2.3'))).toBe(true);
  });

  it('is invalid with two prefix lengths', () => {
    expect(new IpSubnet('10.0.0.0/8', NetmaskEnum.LENGTH_24).isValid()).toBe(false);
  });

  it('sorts by address, the larger subnet first', () => {
    const sorted = ['255.0.0.1', '10.0.0.0/16', '10.0.0.0/8', '9.0.0.0'].map(ip).sort((a, b) => a.compareTo(b));
    expect(sorted.map(one => one.getCIDRAddressStr())).toEqual(['9.0.0.0', '10.0.0.0/8', '10.0.0.0/16', '255.0.0.1']);
  });

  it('is sent as network and netmask', () => {
    expect(ip('10.0.0.0/8').prepareData()).toEqual({ network: '10.0.0.0', netmask: '255.0.0.0' });
    expect(ip('10.0.0.1').prepareData()).toStrictEqual({ network: '10.0.0.1' });
    expect(ip('10.0.0.1').prepareData({ forceAsSubnet: true })).toEqual({
      network: '10.0.0.1',
      netmask: '255.255.255.255',
    });
    expect(ip('x').prepareData({ forceAsSubnet: true })).toStrictEqual({});
    expect(IpSubnet.fromIpSubnet({ network: '10.0.0.0', netmask: '255.128.0.0' }).getCIDRAddressStr()).toBe(
      '10.0.0.0/9',
    );
    expect([0, 4294967295].map(value => IpSubnet.fromLong(value).toString())).toEqual(['0.0.0.0', '255.255.255.255']);
  });
});

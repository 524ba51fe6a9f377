import { DnsServersEnum } from '@common/networks/dns-servers-enum';
import { NetworkIpSettings } from '@common/networks/network-ip-settings';
import { ReservedIpSubnets } from '@common/networks/reserved-ip-subnets';

import { DhcpScopeForm } from './dhcp-scope-form';

const subnet = (network: string, netmask = '255.255.255.0') => ({ network, netmask });

describe('DhcpScopeForm', () => {
  const reserved = new ReservedIpSubnets({
    wanIpSubnets: [subnet('10.9.0.0')],
    configuredLocalDhcpSubnets: [subnet('10.1.0.0'), subnet('10.2.4.0')],
  });
  const site = { isGatewayConfigurationSupported: true, isNetworkDomainNameSuffixSupported: false };
  const create = (scope?: ConstructorParameters<typeof NetworkIpSettings>[0]) => {
    const form = new DhcpScopeForm(site);
    const stored = scope ? new NetworkIpSettings(scope) : undefined;
    form.fill(stored, new NetworkIpSettings(subnet('172.30.1.0')), reserved.copySelf(stored?.network));
    return { form, stored, controls: form.group.controls };
  };
  const type = <T>(control: { markAsDirty(): void; setValue(value: T): void }, value: T) => {
    control.markAsDirty();
    control.setValue(value);
  };

  it('keeps the stored subnet if the user changes nothing or only other fields', () => {
    const { form, stored, controls } = create({
      ...subnet('10.1.0.0'),
      domainName: 'shop.example',
      dns: { dnsServerAssignationMode: 'automatic' },
      ipReservations: [{ macAddress: 'aa:bb:cc:dd:ee:ff', ipAddress: '10.1.0.7' }],
    });
    expect(form.getScope()).toBe(stored);
    type(controls.dnsServerMode, DnsServersEnum.CUSTOM);
    expect(form.group.valid).toBe(false);
    type(controls.customPrimaryDns, '1.1.1.1');
    expect([form.group.valid, form.getScope()?.prepareData(), stored?.dns?.dnsServerMode]).toEqual([
      true,
      expect.objectContaining({
        ...subnet('10.1.0.0'),
        domainName: 'shop.example',
        dns: expect.objectContaining({ dnsServerAssignationMode: 'custom', customPrimaryDns: '1.1.1.1' }),
        ipReservations: [expect.objectContaining({ ipAddress: '10.1.0.7' })],
      }),
      DnsServersEnum.AUTOMATIC,
    ]);
  });

  it('discards an incomplete DNS server when the user selects automatic servers', () => {
    const { form, stored, controls } = create({
      ...subnet('10.1.0.0'),
      dns: { dnsServerAssignationMode: 'custom', customPrimaryDns: '1.1.1.1' },
    });
    type(controls.customPrimaryDns, '9.9.');
    type(controls.dnsServerMode, DnsServersEnum.AUTOMATIC);
    expect([form.group.valid, form.getScope()?.dns?.customPrimaryDns]).toEqual([true, stored?.dns?.customPrimaryDns]);
  });

  it('revalidates the subnet when its mask changes, and not while the form is inactive', () => {
    const { form, controls } = create(subnet('10.2.5.0'));
    expect(form.group.valid).toBe(true);
    type(controls.dhcpScopeSubnetMask, '255.255.254.0');
    // expects `dirty`, because fields that aren't dirty don't show their errors
    expect([controls.dhcpScopeBaseIpAddress.valid, controls.dhcpScopeBaseIpAddress.dirty]).toEqual([false, true]);
    form.setActive(false);
    expect(form.group.invalid).toBe(false);
    form.setActive(true);
    type(controls.dhcpScopeSubnetMask, '255.255.255.0');
    expect(form.group.valid).toBe(true);
  });

  it('adds custom DNS servers to a scope without stored ones', () => {
    const { form, controls } = create(subnet('10.1.0.0'));
    type(controls.dnsServerMode, DnsServersEnum.CUSTOM);
    type(controls.customPrimaryDns, '1.1.1.1');
    expect(form.getScope()?.dns?.prepareData()).toMatchObject({
      dnsServerAssignationMode: 'custom',
      customPrimaryDns: '1.1.1.1',
    });
  });

  it('shows that the stored subnet overlaps another network as soon as the user changes any field', () => {
    const { form, controls } = create({
      ...subnet('10.9.0.0', '255.255.254.0'),
      dns: { dnsServerAssignationMode: 'custom', customPrimaryDns: '1.1.1.1' },
    });
    expect([form.group.valid, controls.dhcpScopeBaseIpAddress.dirty]).toEqual([false, false]);
    type(controls.customPrimaryDns, '9.9.9.9');
    expect(controls.dhcpScopeBaseIpAddress.dirty).toBe(true);
  });

  it('accepts a stored domain that the current rules forbid', () => {
    const form = new DhcpScopeForm({ ...site, isNetworkDomainNameSuffixSupported: true });
    form.fill(new NetworkIpSettings({ ...subnet('10.3.0.0'), domainName: 'lan' }), new NetworkIpSettings(), reserved);
    expect(form.group.valid).toBe(true);
    type(form.group.controls.domainNameSuffix, 'wan');
    expect(form.group.valid).toBe(false);
  });

  it('proposes a subnet if none is stored', () => {
    const { form } = create();
    expect(form.getScope()?.prepareData()).toMatchObject(subnet('172.30.1.0'));
  });
});

/*
 * Checks that IpAddressAssignment builds complete settings from a response and that prepareData
 * turns them back into the format of the service. The cases cover missing settings, a full round
 * trip, and creation from objects in place of text.
 */
import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';

import { IpAddressAssignment } from './ip-address-assignment';
import { IpAssignmentSchemeEnum } from './ip-assignment-scheme-enum';
import { StaticIpConfig } from './static-ip-config';

describe('IpAddressAssignment', () => {
  // An absent response, null settings and a scheme without settings all lead to the same defaults.
  // The scheme 'wwan' is displayed as DHCP but must be sent back unchanged.
  it.each([
    [undefined, 'dhcp'],
    [{ dhcpConfig: null, staticIpConfig: null, pppoeConfig: null }, 'dhcp'],
    [{ ipAssignmentScheme: 'wwan' }, 'wwan'],
  ])('has all settings although the response is %j', (reply, ipAssignmentScheme) => {
    const assignment = new IpAddressAssignment(reply);
    expect(assignment.ipAssignmentScheme.shown).toBe(IpAssignmentSchemeEnum.DHCP);
    // Converting to JSON and back drops undefined properties, as happens when a request is sent.
    expect(JSON.parse(JSON.stringify(assignment.prepareData()))).toEqual({
      ipAssignmentScheme,
      dhcpConfig: { useStaticDns: false },
      staticIpConfig: { netmask: '255.255.255.0' },
      pppoeConfig: { useStaticDns: false, pppoeUsername: '', pppoePassword: '', pppoeServiceName: '', pppoeMtu: 1492 },
    });
  });

  it('sends back the values of the response', () => {
    // The values differ from the defaults above, for example an MTU of 1400 and not 1492, so a
    // default can't pass for a value that was read.
    const body = {
      ipAssignmentScheme: 'pppoe',
      dhcpConfig: { useStaticDns: true, primaryDns: '1.1.1.1', secondaryDns: '1.0.0.1' },
      staticIpConfig: {
        ipAddress: '10.0.0.5',
        netmask: '255.0.0.0',
        ipGateway: '10.0.0.1',
        primaryDns: '1.1.1.1',
        secondaryDns: '1.0.0.1',
      },
      pppoeConfig: {
        useStaticDns: true,
        primaryDns: '9.9.9.9',
        pppoeUsername: 'u',
        pppoePassword: 'p',
        pppoeServiceName: 's',
        pppoeMtu: 1400,
      },
    };
    expect(new IpAddressAssignment(body).prepareData()).toEqual(body);
  });

  it('can be created from values', () => {
    // Enum members and IpSubnet objects are accepted where a response has text; LENGTH_8 is sent
    // as 255.0.0.0.
    const staticIpConfig = new StaticIpConfig({
      ipAddress: new IpSubnet('10.0.0.5', NetmaskEnum.LENGTH_8),
      netmask: NetmaskEnum.LENGTH_8,
    });
    const assignment = new IpAddressAssignment({ ipAssignmentScheme: IpAssignmentSchemeEnum.STATIC, staticIpConfig });
    expect(assignment.prepareData()).toMatchObject({
      ipAssignmentScheme: 'static',
      staticIpConfig: { ipAddress: '10.0.0.5', netmask: '255.0.0.0' },
    });
  });
});

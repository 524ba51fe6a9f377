import { FormControl, ValidatorFn } from '@angular/forms';

import { CustomValidators } from '@common/core/custom-validators';
import { IpSubnet } from '@common/core/ip-subnet';

import { NetworkValidators } from './network-validators';
import { ReservedIpSubnets } from './reserved-ip-subnets';

const reserved = new ReservedIpSubnets({
  managementIpSubnets: [
    { network: '10.1.0.0', netmask: '255.255.0.0' },
    { network: '10.1.0.7' },
    { network: 'nonsense' },
  ],
  wanIpSubnets: [{ network: '192.168.50.0', netmask: '255.255.255.0' }],
  defaultLocalDhcpSubnets: [{ network: '172.16.0.0', netmask: '255.255.0.0' }],
  configuredLocalDhcpSubnets: [
    { network: '10.1.5.0', netmask: '255.255.255.0' },
    { network: '10.9.0.0', netmask: '255.255.255.0' },
  ],
  domainIpSubnets: [{ network: '10.8.0.0', netmask: '255.255.255.0' }],
});

const OWN = { network: '10.9.0.0', netmask: '255.255.255.0' };

/** Returns the translation key of the error message. */
function errorKeyOf(checks: ValidatorFn[], value: unknown, errorStr: (errors: FormControl['errors']) => string) {
  return errorStr(new FormControl(value, checks).errors);
}

describe('NetworkValidators', () => {
  it.each([
    ['Lobby', ''],
    ['x'.repeat(33), ''],
    ['', 'network-validators.name-error.required'],
    ['Lab "A"', 'custom-validators.UNSUPPORTED_DOUBLE_QUOTE.str'],
    ['Staff', 'network-validators.name-error.duplicate'],
  ])('validates the network name %s', (name, text) => {
    const isTaken = CustomValidators.getCheckForDuplicateValueValidator(['Staff'], undefined, one => one);
    expect(
      errorKeyOf(NetworkValidators.getNetworkNameValidators(isTaken), name, errors =>
        NetworkValidators.getNetworkNameErrorStr(errors),
      ),
    ).toBe(text);
  });

  it.each([
    ['1234567', 'network-validators.pre-shared-key-error.min-length'],
    ['a key^ of blanks', ''],
    ['a "quoted" key', 'custom-validators.INVALID_CHARACTER.str'],
    ['schlüssel', 'custom-validators.INVALID_CHARACTER.str'],
    ['x'.repeat(63), ''],
    ['x'.repeat(64), 'custom-validators.MAX_LENGTH.str'],
  ])('validates the Wi-Fi password %s', (key, text) => {
    expect(
      errorKeyOf(NetworkValidators.getPreSharedKeyValidation(), key, errors =>
        NetworkValidators.getPreSharedKeyErrorStr(errors),
      ),
    ).toBe(text);
  });

  it.each([
    [[2, '3332', 3350, 4092], ''],
    [[1, 4093, '10.0', 'abc'], 'network-validators.vlan-id-error.range'],
    [[3333, '3349'], 'network-validators.vlan-id-error.reserved-range'],
    [['10.5'], 'custom-validators.DECIMALS_NOT_ACCEPTED.str'],
    [['', null], 'network-validators.vlan-id-error.required'],
  ])('validates the VLANs %j', (vlanIds, text) => {
    for (const vlanId of vlanIds) {
      expect([
        vlanId,
        errorKeyOf(NetworkValidators.getVlanIdValidation(), vlanId, errors =>
          NetworkValidators.getVlanIdErrorStr(errors),
        ),
      ]).toEqual([vlanId, text]);
    }
  });

  it('allows VLAN 1 for the management network', () => {
    const errorStr = (errors: FormControl['errors']) => NetworkValidators.getVlanIdErrorStr(errors, true);
    expect(errorKeyOf(NetworkValidators.getManagementVlanIdValidation(), 1, errorStr)).toBe('');
    expect(errorKeyOf(NetworkValidators.getManagementVlanIdValidation(), 0, errorStr)).toBe(
      'network-validators.vlan-id-error.range-management',
    );
  });

  it.each([
    ['127.0.0.1', false, 'custom-validators.INVALID_IP_ADDRESS.str'],
    ['255.255.255.0', true, 'custom-validators.INVALID_IP_ADDRESS.str'],
    ['255.255.255.255', false, ''],
    ['radius', true, ''],
    ['radius', false, 'custom-validators.INVALID_IP_V4_ADDRESS.str'],
    ['ra dius', true, 'custom-validators.INVALID_DOMAIN_NAME_OR_IP.str'],
    ['', false, 'network-validators.radius-server-host-error.required-ip'],
  ])('validates the RADIUS server %s, with host names allowed: %s', (host, isHostnameAllowed, text) => {
    const control = new FormControl(host, NetworkValidators.getRadiusServerValidators(isHostnameAllowed));
    expect(NetworkValidators.getRadiusHostErrorStr(control, isHostnameAllowed)).toBe(text);
  });

  it.each([
    ['192.168.1.5', '255.255.255.0', 'routing.error-ip-subnet-reserved'],
    ['192.168.0.1', '255.255.0.0', 'routing.error-ip-subnet-reserved'],
    ['192.168.10.0', '255.255.255.0', 'custom-validators.INVALID_IP_ADDRESS.str'],
    ['192.168.10.255', '255.255.255.0', 'custom-validators.INVALID_IP_ADDRESS.str'],
    ['127.0.0.1', '255.0.0.0', 'custom-validators.INVALID_IP_ADDRESS.str'],
    ['10.0.0.1', '255.255.255.254', 'custom-validators.INVALID_IP_ADDRESS.str'],
    ['10.9.0.0', '255.255.255.0', 'custom-validators.INVALID_IP_ADDRESS.str'],
    ['10.9.0.5', '255.255.255.0', 'routing.error-ip-subnet-overlap'],
    ['10.20.0.5', '255.255.255.0', ''],
    ['10.9.0.5', '', ''],
    ['10.9.0', '255.255.255.0', ''],
  ])('validates the routing interface %s with %s', (address, mask, text) => {
    const errors = NetworkValidators.validateIpSubnetForSwitchRouting(address, mask, reserved);
    expect(NetworkValidators.getIpSubnetForSwitchRoutingErrorStr(errors)).toBe(text);
  });

  it.each([
    ['10.1.5.0', false, 'network-ip-assignment.error-management-ip-subnet-overlap'],
    ['10.1.5.0', true, 'network-ip-assignment.error-configured-ip-subnet-overlap'],
    ['192.168.50.0', true, 'network-ip-assignment.error-management-ip-subnet-overlap'],
    ['172.16.3.0', false, 'network-ip-assignment.error-default-local-ip-subnet-overlap'],
    ['10.8.0.0', false, 'wired-network-ip-assignment.error-configured-ip-subnet-overlap-domain'],
    ['8.8.8.0', false, 'network-ip-assignment.error-not-private-network'],
    ['10.20.0.0', false, ''],
  ])('validates the DHCP scope %s, with a gateway: %s', (address, hasGateway, text) => {
    const errors = NetworkValidators.validateIpSubnetForIpAssignment(
      address,
      '255.255.255.0',
      reserved,
      true,
      hasGateway,
    );
    expect(NetworkValidators.getIpSubnetForIpAssignmentErrorStr(errors)).toBe(text);
  });

  it("ignores the network's own scope when it checks for overlaps", () => {
    const own = reserved.getIpSubnetsForType('configuredLocalDhcp' as never)[1];
    expect([reserved.isOverlap(own), reserved.copySelf(own).isOverlap(own)]).toEqual([true, false]);
  });

  it.each([
    ['another network', { configuredLocalDhcpSubnets: [OWN, OWN] }],
    ['a WAN', { wanIpSubnets: [OWN] }],
    ['the management network', { managementIpSubnets: [OWN] }],
  ])("finds an overlap if %s has the same subnet as the network's own scope", (_, reply) => {
    const own = IpSubnet.fromIpSubnet(OWN);
    expect(new ReservedIpSubnets(reply).copySelf(own).isOverlap(own)).toBe(true);
  });

  it.each([
    ['', 'custom-validators.REQUIRED.str'],
    ['10.1.0.7', 'network-validators.radius-nas-ip-error.already-used'],
    ['10.2.0.7', 'network-validators.radius-nas-ip-error.management-ip-subnet'],
    ['10.1.0.8', ''],
  ])('validates the NAS address %s', (address, text) => {
    expect(
      errorKeyOf([NetworkValidators.getNasIpAddressValidator(reserved)], address, errors =>
        NetworkValidators.getNasIpAddressErrorStr(errors),
      ),
    ).toBe(text);
  });

  it.each([
    [null, false],
    [{ untaggedNetworkId: 'off' }, false],
    [{ taggedNetworkIdList: ['off', 'on'] }, false],
    [{ taggedNetworkIdList: ['off'] }, true],
    [{ untaggedNetworkId: null, taggedNetworkIdList: [] }, true],
  ])('requires a network on a port: %j', (mapping, isWrong) => {
    const networks = [
      { id: 'on', isActive: true },
      { id: 'off', isActive: false },
    ];
    expect(
      new FormControl(
        mapping,
        NetworkValidators.portNetworkMappingValidator(() => networks),
      ).invalid,
    ).toBe(isWrong);
  });
});

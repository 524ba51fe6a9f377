import { AbstractControl, FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { CustomValidators, setInUse } from '@common/core/custom-validators';
import { EMPTY_VALUE } from '@common/core/empty-value';
import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { deepClone } from '@common/core/records';
import { DnsServersEnum } from '@common/networks/dns-servers-enum';
import { DnsSettings } from '@common/networks/dns-settings';
import { NetworkIpSettings } from '@common/networks/network-ip-settings';
import { NetworkValidators } from '@common/networks/network-validators';
import { ReservedIpSubnets } from '@common/networks/reserved-ip-subnets';
import { SubnetConfig } from '@common/networks/subnet-config';

interface Site {
  isGatewayConfigurationSupported: boolean;
  isNetworkDomainNameSuffixSupported: boolean;
}

/** The DHCP scope of a network: its subnet and the DNS settings for its clients. */
export class DhcpScopeForm {
  readonly group = new FormGroup({
    dhcpScopeBaseIpAddress: control(''),
    dhcpScopeSubnetMask: control(''),
    dnsServerMode: control(DnsServersEnum.AUTOMATIC),
    customPrimaryDns: control(''),
    customSecondaryDns: control('', ...CustomValidators.getIpV4ValidationOptional()),
    // accepts the stored value, which may not comply with the current rules
    domainNameSuffix: control('', suffix =>
      suffix.value === this.scope?.domainNameSuffix ? null : checkDomain(suffix),
    ),
  });
  /** The subnet masks to choose from. `fill` adds the stored mask if it isn't among them. */
  readonly masks = NetmaskEnum.getDefaultScopeList();
  private scope?: NetworkIpSettings;
  private reservedIpSubnets?: ReservedIpSubnets;
  private isActive = true;

  constructor(private readonly site: Site) {
    const { dhcpScopeBaseIpAddress: address, customPrimaryDns } = this.group.controls;
    address.setValidators(CustomValidators.getIpV4Validation(this.checkSubnet));
    customPrimaryDns.setValidators(CustomValidators.getIpV4Validation());
    // revalidate all fields, because a change in one can make another invalid: with a wider mask, for example, the
    // address can overlap another network
    this.group.valueChanges.subscribe(() => this.setActive(this.isActive));
  }

  get dns() {
    return this.scope?.dns;
  }

  get isAutomaticDnsMode() {
    return this.group.controls.dnsServerMode.value.shown === DnsServersEnum.AUTOMATIC;
  }

  get hasDomainNameSuffix() {
    return this.site.isNetworkDomainNameSuffixSupported;
  }

  getAutomaticPrimaryDns() {
    return this.dns?.automaticPrimaryDns?.getIpAddress() || EMPTY_VALUE;
  }

  getAutomaticSecondaryDns() {
    return this.dns?.automaticSecondaryDns?.getIpAddress() || EMPTY_VALUE;
  }

  /** Returns the subnet in the form, which may be invalid. */
  getSubnet() {
    const { dhcpScopeBaseIpAddress, dhcpScopeSubnetMask } = this.group.getRawValue();
    return SubnetConfig.ipSubnet(dhcpScopeBaseIpAddress, NetmaskEnum.fromId(dhcpScopeSubnetMask));
  }

  /** Fills the form with the scope. If the scope has no subnet, uses the subnet of `proposed`. */
  fill(scope: NetworkIpSettings | undefined, proposed: NetworkIpSettings, reservedIpSubnets: ReservedIpSubnets) {
    this.scope = scope;
    this.reservedIpSubnets = reservedIpSubnets;
    if (scope?.netmask && !this.masks.includes(scope.netmask)) this.masks.push(scope.netmask);
    this.group.reset({
      dhcpScopeBaseIpAddress: scope?.network.getIpAddress() || proposed.network.getIpAddress(),
      dhcpScopeSubnetMask: String((scope?.netmask ?? proposed.netmask)?.id ?? ''),
      dnsServerMode: scope?.dns?.dnsServerMode ?? DnsServersEnum.AUTOMATIC,
      customPrimaryDns: scope?.dns?.customPrimaryDns?.getIpAddress() ?? '',
      customSecondaryDns: scope?.dns?.customSecondaryDns?.getIpAddress() ?? '',
      domainNameSuffix: scope?.domainNameSuffix ?? '',
    });
    this.setActive(this.isActive);
  }

  setActive(isActive: boolean) {
    this.isActive = isActive;
    const { customPrimaryDns, customSecondaryDns, domainNameSuffix, ...others } = this.group.controls;
    const isCustom = isActive && !this.isAutomaticDnsMode;
    for (const one of Object.values(others)) setInUse(one, isActive);
    setInUse(customPrimaryDns, isCustom);
    setInUse(customSecondaryDns, isCustom);
    setInUse(domainNameSuffix, isActive && this.hasDomainNameSuffix);
  }

  /**
   * Returns the scope with the user's changes. If the network has no subnet yet, the scope gets the proposed subnet.
   * Set `isSubnetOptional` to leave the subnet empty unless the user has edited it.
   */
  getScope(isSubnetOptional = false): NetworkIpSettings | undefined {
    const { controls } = this.group;
    if (this.scope?.network.isValid() && !this.group.dirty) return this.scope;
    const dns = deepClone(this.scope?.dns) ?? (this.isAutomaticDnsMode ? undefined : new DnsSettings());
    if (dns) this.writeDns(dns);
    const isSubnetKept =
      (this.scope?.network.isValid() || isSubnetOptional) &&
      controls.dhcpScopeBaseIpAddress.pristine &&
      controls.dhcpScopeSubnetMask.pristine;
    const domainNameSuffix = isEdited(controls.domainNameSuffix)
      ? controls.domainNameSuffix.value
      : this.scope?.domainNameSuffix;
    return NetworkIpSettings.fromIpSubnet(
      isSubnetKept ? (this.scope?.ipSubnet ?? new SubnetConfig()) : this.getSubnet(),
      deepClone(this.scope?.ipReservations),
      dns,
      domainNameSuffix,
    );
  }

  private writeDns(dns: DnsSettings) {
    const { customPrimaryDns, customSecondaryDns, dnsServerMode } = this.group.controls;
    if (dnsServerMode.dirty) dns.dnsServerMode = dnsServerMode.value;
    if (isEdited(customPrimaryDns)) dns.customPrimaryDns = new IpSubnet(customPrimaryDns.value);
    if (isEdited(customSecondaryDns))
      dns.customSecondaryDns = customSecondaryDns.value ? new IpSubnet(customSecondaryDns.value) : undefined;
  }

  private readonly checkSubnet: ValidatorFn = ({ value }) =>
    NetworkValidators.validateIpSubnetForIpAssignment(
      value,
      this.group.controls.dhcpScopeSubnetMask.value,
      this.reservedIpSubnets,
      true,
      this.site.isGatewayConfigurationSupported,
    );
}

const checkDomain = Validators.compose(CustomValidators.getDomainValidators(false))!;

/** Whether to save the field. A hidden field is disabled: it keeps its input, but the input isn't saved. */
const isEdited = ({ dirty, enabled }: AbstractControl) => dirty && enabled;

function control<T>(value: T, ...validators: ValidatorFn[]) {
  return new FormControl(value, { nonNullable: true, validators });
}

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

/** The subnet in which a network gives out addresses, and what a client learns with its own. */
export class DhcpScopeForm {
  readonly group = new FormGroup({
    dhcpScopeBaseIpAddress: control(''),
    dhcpScopeSubnetMask: control(''),
    dnsServerMode: control(DnsServersEnum.AUTOMATIC),
    customPrimaryDns: control(''),
    customSecondaryDns: control('', ...CustomValidators.getIpV4ValidationOptional()),
    // one that is stored can break the rules of today
    domainNameSuffix: control('', suffix =>
      suffix.value === this.scope?.domainNameSuffix ? null : checkDomain(suffix),
    ),
  });
  /** Those offered, and what is stored. */
  readonly masks = NetmaskEnum.getDefaultScopeList();
  private scope?: NetworkIpSettings;
  private reservedIpSubnets?: ReservedIpSubnets;
  private isActive = true;

  constructor(private readonly site: Site) {
    const { dhcpScopeBaseIpAddress: address, customPrimaryDns } = this.group.controls;
    address.setValidators(CustomValidators.getIpV4Validation(this.checkSubnet));
    customPrimaryDns.setValidators(CustomValidators.getIpV4Validation());
    // under a wider mask the same address can meet another network; one that is stored can do so, too, which nobody would look for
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

  /** The subnet that the form holds, as far as it is one. */
  getSubnet() {
    const { dhcpScopeBaseIpAddress, dhcpScopeSubnetMask } = this.group.getRawValue();
    return SubnetConfig.ipSubnet(dhcpScopeBaseIpAddress, NetmaskEnum.fromId(dhcpScopeSubnetMask));
  }

  /** `proposed` stands in for what the scope lacks. */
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
   * The scope with the user's changes. If it has no subnet, it gets the proposed one. With `isSubnetOptional`, it stays without
   * until the user edits the subnet.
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

/** What was typed and isn't in use any more is not saved. */
const isEdited = ({ dirty, enabled }: AbstractControl) => dirty && enabled;

function control<T>(value: T, ...validators: ValidatorFn[]) {
  return new FormControl(value, { nonNullable: true, validators });
}

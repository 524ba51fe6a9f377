import { AbstractControl, ValidationErrors, ValidatorFn, Validators } from '@angular/forms';

import {
  CustomValidators,
  errorIf,
  firstErrorStr,
  requiredWhen,
  setValidation,
  withExtra,
} from '@common/core/custom-validators';
import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { RadiusServer } from '@common/guest-portal/radius-server';

import { ReservedIpSubnets } from './reserved-ip-subnets';
import { WirelessNetworkConfig } from './wireless-network-config';

const Common = CustomValidators.Errors;

const Errors = {
  RESERVED_NAME: 'reservedName',
  RESERVED_VLAN_RANGE: 'reservedVlanRange',
  MANAGEMENT_IP_SUBNET_OVERLAP_ERROR: 'MANAGEMENT_IP_SUBNET_OVERLAP_ERROR',
  DEFAULT_LOCAL_IP_SUBNET_OVERLAP_ERROR: 'DEFAULT_LOCAL_IP_SUBNET_OVERLAP_ERROR',
  CONFIGURED_IP_SUBNET_OVERLAP_ERROR: 'CONFIGURED_IP_SUBNET_OVERLAP_ERROR',
  CONFIGURED_IP_SUBNET_OVERLAP_DOMAIN_ERROR: 'CONFIGURED_IP_SUBNET_OVERLAP_DOMAIN_ERROR',
  CONFIGURED_IP_SUBNET_RESERVED_ERROR: 'CONFIGURED_IP_SUBNET_RESERVED_ERROR',
  IS_NOT_PRIVATE_NETWORK_ERROR: 'IS_NOT_PRIVATE_NETWORK_ERROR',
  IP_ADDRESS_ALREADY_IN_USE_ERROR: 'IP_ADDRESS_ALREADY_IN_USE_ERROR',
  NAS_IP_NOT_IN_MANAGEMENT_SUBNET_ERROR: 'IS_NAS_IP_NOT_IN_MANAGEMENT_SUBNET_ERROR',
  RADIUS_HOST_DUPLICATE_PRIMARY: 'RADIUS_HOST_DUPLICATE_PRIMARY',
  RADIUS_HOST_DUPLICATE_SECONDARY: 'RADIUS_HOST_DUPLICATE_SECONDARY',
  PORT_WITHOUT_NETWORK_MAPPING: 'PORT_WITHOUT_NETWORK_MAPPING',
} as const;

const PRESHARED_KEY_CHARSET_REGEX = /[^a-zA-Z0-9 ~\\/|!@#$%?^&*()_+=\-{}[\];:'<>,.]/;
const RESERVED_ROUTING_SUBNET = new IpSubnet('192.168.1.0', NetmaskEnum.LENGTH_24);

interface PortNetworkMapping {
  untaggedNetworkId?: string | null;
  taggedNetworkIdList?: string[];
}

interface MappedNetwork {
  id: string;
  isActive: boolean;
}

/** Validators for the settings of a network and its services, and the error messages that belong to them. */
export class NetworkValidators {
  static readonly Errors = Errors;

  static getNetworkNameValidators(extra?: ValidatorFn): ValidatorFn[] {
    return withExtra(
      [
        Validators.required,
        CustomValidators.maxSize(WirelessNetworkConfig.NETWORK_NAME_MAX_LENGTH),
        CustomValidators.validateNoDoubleQuotes,
      ],
      extra,
    );
  }

  static setNetworkNameValidation(control: AbstractControl, extra?: ValidatorFn) {
    setValidation(control, this.getNetworkNameValidators(extra));
  }

  static reservedNamePrefix(prefix: string): ValidatorFn {
    return control => this.getReservedNamePrefixError(control.value, prefix);
  }

  static getReservedNamePrefixError(value: string | null | undefined, prefix: string) {
    return errorIf(!!value?.startsWith(prefix), Errors.RESERVED_NAME);
  }

  static getNetworkNameErrorStr(errors?: ValidationErrors | null) {
    return errorStr(errors, {
      [Common.REQUIRED]: 'network-validators.name-error.required',
      [Common.DUPLICATE]: 'network-validators.name-error.duplicate',
      [Common.UNSUPPORTED_DOUBLE_QUOTE]: 'custom-validators.UNSUPPORTED_DOUBLE_QUOTE.str',
      [Errors.RESERVED_NAME]: 'network-validators.name-error.reserved',
    });
  }

  static getPreSharedKeyValidation(extra?: ValidatorFn): ValidatorFn[] {
    const lengths = [
      Validators.minLength(WirelessNetworkConfig.NETWORK_PSK_MIN_LENGTH),
      Validators.maxLength(WirelessNetworkConfig.NETWORK_PSK_MAX_LENGTH),
    ];
    return withExtra([Validators.required, ...lengths, this.validatePreSharedKeyCharsetControl], extra);
  }

  static setPreSharedKeyValidation(control: AbstractControl) {
    setValidation(control, this.getPreSharedKeyValidation());
  }

  static validatePreSharedKeyCharsetControl(this: void, control: AbstractControl) {
    return NetworkValidators.validatePreSharedKeyCharsetValue(control.value);
  }

  static validatePreSharedKeyCharsetValue(value?: string | null) {
    return errorIf(PRESHARED_KEY_CHARSET_REGEX.test(value ?? ''), Common.INVALID_CHARACTER);
  }

  static getPreSharedKeyErrorStr(errors?: ValidationErrors | null) {
    return errorStr(errors, {
      [Common.REQUIRED]: 'network-validators.pre-shared-key-error.required',
      [Common.minlength]: 'network-validators.pre-shared-key-error.min-length',
    });
  }

  /**
   * Returns the validators for the host of a RADIUS server. If the form also has a secondary server, add
   * `CustomValidators.getDuplicateValueValidationAsync` to both controls, so that the user can't enter the same host
   * twice. `storedHost` can be a host name even if host names aren't allowed, so that it doesn't prevent other changes.
   */
  static getRadiusServerValidators(
    isHostnameAllowed: boolean,
    extra?: ValidatorFn,
    storedHost?: string,
  ): ValidatorFn[] {
    const validateHost: ValidatorFn = control =>
      isHostnameAllowed || control.value === storedHost
        ? CustomValidators.validateHostnameOrIp(control)
        : CustomValidators.validateIpV4Address(control);
    return withExtra(
      [
        Validators.required,
        CustomValidators.maxSize(RadiusServer.RADIUS_SERVER_HOST_MAX_LENGTH),
        validateHost,
        validateServerAddress,
      ],
      extra,
    );
  }

  static setRadiusServerValidators(control: AbstractControl, isHostnameAllowed: boolean, storedHost?: string) {
    setValidation(control, this.getRadiusServerValidators(isHostnameAllowed, undefined, storedHost));
  }

  static getRadiusHostErrorStr(control: AbstractControl, isHostnameAllowed: boolean) {
    return errorStr(control.errors, {
      [Common.REQUIRED]: isHostnameAllowed
        ? 'network-validators.radius-server-host-error.required'
        : 'network-validators.radius-server-host-error.required-ip',
      [Common.INVALID_HOSTNAME_OR_IP]: 'custom-validators.INVALID_DOMAIN_NAME_OR_IP.str',
      [Errors.RADIUS_HOST_DUPLICATE_PRIMARY]: 'network-validators.radius-server-host-error.duplicate-primary',
      [Errors.RADIUS_HOST_DUPLICATE_SECONDARY]: 'network-validators.radius-server-host-error.duplicate-secondary',
    });
  }

  static getRadiusSharedSecret(required = true): ValidatorFn[] {
    return requiredWhen(required, Validators.maxLength(RadiusServer.RADIUS_SHARED_SECRET_MAX_LENGTH));
  }

  static setRadiusSharedSecret(control: AbstractControl, required = true) {
    setValidation(control, this.getRadiusSharedSecret(required));
  }

  static getRadiusSharedSecretErrorStr(errors?: ValidationErrors | null) {
    return errorStr(errors, { [Common.REQUIRED]: 'network-validators.radius-shared-secret-error.required' });
  }

  static getTcpUdbPortRangeValidators(required = false): ValidatorFn[] {
    return CustomValidators.getRangeValidation(
      CustomValidators.TCP_UCP_PORT_MIN,
      CustomValidators.TCP_UCP_PORT_MAX,
      required,
    );
  }

  /** Requires that a port carries at least one network: an untagged network or an active tagged network. */
  static portNetworkMappingValidator(networks: () => MappedNetwork[]): ValidatorFn {
    return ({ value }: AbstractControl<PortNetworkMapping | null | undefined>) => {
      const isActive = (id: string) => networks().some(network => network.id === id && network.isActive);
      return errorIf(
        !!value && !value.untaggedNetworkId && !value.taggedNetworkIdList?.some(isActive),
        Errors.PORT_WITHOUT_NETWORK_MAPPING,
      );
    };
  }

  static getPortNetworkMappingErrorStr(errors?: ValidationErrors | null) {
    return firstErrorStr(errors, {
      [Errors.PORT_WITHOUT_NETWORK_MAPPING]: 'network-validators.networkMapping.required',
    });
  }

  static getVlanIdValidation(required = true) {
    return this.getVlanIdValidators(WirelessNetworkConfig.NETWORK_VLAN_ID_MIN_VALUE, required);
  }

  static getManagementVlanIdValidation() {
    return this.getVlanIdValidators(WirelessNetworkConfig.NETWORK_MANAGEMENT_VLAN_ID_MIN_VALUE);
  }

  static getVlanIdValidators(min: number, required = true): ValidatorFn[] {
    return requiredWhen(
      required,
      CustomValidators.getWholeNumberValidation(),
      Validators.pattern(/^\d*$/),
      Validators.min(min),
      Validators.max(WirelessNetworkConfig.NETWORK_VLAN_ID_MAX_VALUE),
      this.reservedVlanRange(
        WirelessNetworkConfig.NETWORK_VLAN_ID_RESERVED_RANGE_MIN_VALUE,
        WirelessNetworkConfig.NETWORK_VLAN_ID_RESERVED_RANGE_MAX_VALUE,
      ),
    );
  }

  static reservedVlanRange(low: number, high: number): ValidatorFn {
    return control => this.getReservedVlanRangeError(control.value, low, high);
  }

  static getReservedVlanRangeError(value: unknown, low: number, high: number) {
    const vlanId = parseInt(String(value), 10);
    return errorIf(vlanId >= low && vlanId <= high, Errors.RESERVED_VLAN_RANGE);
  }

  static getVlanIdErrorStr(errors?: ValidationErrors | null, isManagement = false) {
    const range = isManagement
      ? 'network-validators.vlan-id-error.range-management'
      : 'network-validators.vlan-id-error.range';
    return errorStr(errors, {
      [Common.REQUIRED]: 'network-validators.vlan-id-error.required',
      [Common.DECIMALS_NOT_ACCEPTED]: 'custom-validators.DECIMALS_NOT_ACCEPTED.str',
      [Common.MIN]: range,
      [Common.MAX]: range,
      pattern: range,
      [Errors.RESERVED_VLAN_RANGE]: 'network-validators.vlan-id-error.reserved-range',
      [Common.DUPLICATE]: 'network-validators.vlan-id-error.duplicate',
    });
  }

  /** Validates the IP address of a switch in a network that the switch routes. */
  static validateIpSubnetForSwitchRouting(
    address: string,
    mask: string,
    reserved?: ReservedIpSubnets,
  ): ValidationErrors | null {
    const subnet = subnetOf(address, mask);
    if (!subnet) return null;
    const isInvalid = subnet.isNetworkAddress() || subnet.isBroadcastAddress() || subnet.isLoopbackAddress();
    return (
      errorIf(isInvalid, Common.INVALID_IP_ADDRESS) ??
      errorIf(subnet.overlap(RESERVED_ROUTING_SUBNET), Errors.CONFIGURED_IP_SUBNET_RESERVED_ERROR) ??
      errorIf(!!reserved?.isOverlapConfiguredLocalDhcpSubnets(subnet), Errors.CONFIGURED_IP_SUBNET_OVERLAP_ERROR)
    );
  }

  static getIpSubnetForSwitchRoutingErrorStr(errors?: ValidationErrors | null) {
    return errorStr(errors, {
      [Errors.CONFIGURED_IP_SUBNET_OVERLAP_ERROR]: 'routing.error-ip-subnet-overlap',
      [Errors.CONFIGURED_IP_SUBNET_RESERVED_ERROR]: 'routing.error-ip-subnet-reserved',
    });
  }

  /**
   * Validates the base address of a DHCP scope. If `isManagementChecked` is set, the scope must not overlap the subnets
   * of the WANs (on a site with a gateway) or the management subnets (on a site without one).
   */
  static validateIpSubnetForIpAssignment(
    address: string,
    mask: string,
    reserved: ReservedIpSubnets | undefined,
    isManagementChecked: boolean,
    hasGateway: boolean,
  ): ValidationErrors | null {
    const subnet = subnetOf(address, mask);
    if (!subnet) return null;
    const isOnManagement = hasGateway
      ? reserved?.isOverlapWanIpSubnets(subnet)
      : reserved?.isOverlapManagementIpSubnets(subnet);
    return (
      errorIf(isManagementChecked && !!isOnManagement, Errors.MANAGEMENT_IP_SUBNET_OVERLAP_ERROR) ??
      errorIf(!!reserved?.isOverlapDefaultLocalDhcpSubnets(subnet), Errors.DEFAULT_LOCAL_IP_SUBNET_OVERLAP_ERROR) ??
      errorIf(!!reserved?.isOverlapConfiguredLocalDhcpSubnets(subnet), Errors.CONFIGURED_IP_SUBNET_OVERLAP_ERROR) ??
      errorIf(!!reserved?.isOverlapSitesDomainDhcpSubnets(subnet), Errors.CONFIGURED_IP_SUBNET_OVERLAP_DOMAIN_ERROR) ??
      errorIf(!subnet.isPrivateNetwork(), Errors.IS_NOT_PRIVATE_NETWORK_ERROR)
    );
  }

  static getIpSubnetForIpAssignmentErrorStr(errors?: ValidationErrors | null) {
    return errorStr(errors, {
      [Errors.MANAGEMENT_IP_SUBNET_OVERLAP_ERROR]: 'network-ip-assignment.error-management-ip-subnet-overlap',
      [Errors.DEFAULT_LOCAL_IP_SUBNET_OVERLAP_ERROR]: 'network-ip-assignment.error-default-local-ip-subnet-overlap',
      [Errors.CONFIGURED_IP_SUBNET_OVERLAP_ERROR]: 'network-ip-assignment.error-configured-ip-subnet-overlap',
      [Errors.CONFIGURED_IP_SUBNET_OVERLAP_DOMAIN_ERROR]:
        'wired-network-ip-assignment.error-configured-ip-subnet-overlap-domain',
      [Errors.IS_NOT_PRIVATE_NETWORK_ERROR]: 'network-ip-assignment.error-not-private-network',
    });
  }

  /** Validates the source address of RADIUS requests: an unused address in one of the management subnets. */
  static getNasIpAddressValidator(reservedIpSubnets: ReservedIpSubnets): ValidatorFn {
    return ({ value }) => {
      if (!value) return { [Common.REQUIRED]: true };
      const address = new IpSubnet(value);
      return (
        errorIf(reservedIpSubnets.isKnownManagementIpAddress(address), Errors.IP_ADDRESS_ALREADY_IN_USE_ERROR) ??
        errorIf(!reservedIpSubnets.isOverlapManagementIpSubnets(address), Errors.NAS_IP_NOT_IN_MANAGEMENT_SUBNET_ERROR)
      );
    };
  }

  static getNasIpAddressErrorStr(errors?: ValidationErrors | null) {
    return errorStr(errors, {
      [Common.INVALID_IP_V4_ADDRESS]: 'custom-validators.INVALID_IP_V4_ADDRESS.str',
      [Errors.IP_ADDRESS_ALREADY_IN_USE_ERROR]: 'network-validators.radius-nas-ip-error.already-used',
      [Errors.NAS_IP_NOT_IN_MANAGEMENT_SUBNET_ERROR]: 'network-validators.radius-nas-ip-error.management-ip-subnet',
    });
  }
}

function errorStr(errors: ValidationErrors | null | undefined, texts: Record<string, string>) {
  return firstErrorStr(errors, texts) || CustomValidators.getErrorStr(errors);
}

function subnetOf(address: string, mask: string) {
  const subnet = new IpSubnet(address, NetmaskEnum.fromId(mask));
  return mask && subnet.isValid() ? subnet : undefined;
}

/** Rejects loopback addresses and netmasks. They are valid IP addresses, but not addresses of a server. */
function validateServerAddress(control: AbstractControl): ValidationErrors | null {
  const address = new IpSubnet(control.value);
  return errorIf(
    address.isValid() && (address.isLoopbackAddress() || !CustomValidators.validateIpV4Mask(control)),
    Common.INVALID_IP_ADDRESS,
  );
}

/*
 * Builds and validates the form for an IP address assignment, with a group of fields for static
 * addresses, PPPoE and DHCP. All groups are created and recorded in a snapshot first; the
 * subscriptions then attach only the group of the selected scheme, and the DNS server fields only
 * for custom servers. Groups outside the form stay in private fields, so switching back and forth
 * loses no input. Saving writes the selected scheme to a deep clone of the stored settings, which
 * also supply the defaults and the address that the validator treats as the form's own.
 */
import { AbstractControl, FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { deepClone } from '@common/core/records';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { newControl } from '@common/forms/form-controls';
import { FormGroupSnapshot } from '@common/forms/form-group-snapshot';
import type { FormItemDef } from '@common/forms/form-item-def';
import { FormModelBase } from '@common/forms/form-model-base';
import type { DnsConfig } from '@common/networks/dns-config';
import { DnsServersEnum } from '@common/networks/dns-servers-enum';
import type { TranslateService } from '@ngx-translate/core';
import { Observable, startWith, tap } from 'rxjs';

import type { IpAddressAssignment } from './ip-address-assignment';
import { ConnectivityWarningEnum, IpAssignmentErrorEnum } from './ip-assignment-errors';
import { IpAssignmentSchemeEnum } from './ip-assignment-scheme-enum';

type TextGroup<Name extends string> = Record<Name, FormControl<string>>;
type DnsServersGroup = FormGroup<TextGroup<'primaryDns' | 'secondaryDns'>>;
export type DnsFormGroup = FormGroup<{
  dnsServerAssignationMode: FormControl<DnsServersEnum>;
  /**
   * Optional because it is part of the group only while the mode is CUSTOM.
   */
  dnsServersFormGroup?: DnsServersGroup;
}>;
export type StaticIpFormGroup = FormGroup<
  TextGroup<'ipAddress' | 'ipGateway' | 'primaryDns' | 'secondaryDns'> & { netmask: FormControl<NetmaskEnum> }
>;
type PppoeGroup = FormGroup<
  TextGroup<'username' | 'password' | 'serviceName' | 'mtu'> & { dnsConfigFormGroup: DnsFormGroup }
>;
type DhcpGroup = FormGroup<{ dnsConfigFormGroup: DnsFormGroup }>;

/** Contains only the group of the selected scheme, for example `staticConfigFormGroup`. */
export type IpAddressAssignmentFormGroup = FormGroup<{
  ipAssignmentScheme: FormControl<IpAssignmentSchemeEnum>;
  staticConfigFormGroup?: StaticIpFormGroup;
  pppoeConfigFormGroup?: PppoeGroup;
  dhcpConfigFormGroup?: DhcpGroup;
}>;

/**
 * The translation key for each error. An error without a key is translated by its own value
 * instead.
 */
type ErrorKeys = Partial<Record<IpAssignmentErrorEnum, string>>;

export interface ExcludedIpAddressScopes {
  ipAddresses: IpSubnet[];
  /** Whether only the addresses themselves are in use, or their whole subnets. */
  scopeType: 'ipAddress' | 'subnet';
}

/**
 * The limits for the PPPoE fields. Without them, the user name, the length of the password and the
 * MTU aren't validated.
 */
export interface PppoeMetaData {
  mtuRange: { min: number; max: number };
  maxUsernameLength: number;
  maxPasswordLength: number;
}

export interface IpAddressAssignmentContext {
  /** The initial settings in the form. */
  ipAddressAssignment: IpAddressAssignment;
  /**
   * If true, neither the current IP data nor the connectivity warning is displayed.
   */
  isNew: boolean;
  /** The schemes that the user can select. By default, all schemes. */
  ipAssignmentSchemeItems?: FormItemDef<IpAssignmentSchemeEnum>[];
  pppoeMetaData?: PppoeMetaData;
  /**
   * Called anew whenever validation reaches the check for addresses in use, so the result may
   * change while the form is open.
   */
  getExcludedIpAddressScopes: () => ExcludedIpAddressScopes;
  /**
   * Merged over DEFAULT_ERROR_KEYS, so an entry here replaces the default key of the same error.
   */
  formErrorKeys: ErrorKeys;
  warningKeys: Partial<Record<ConnectivityWarningEnum, string>>;
}

const ERRORS = 'ip-address-assignment.errors';
/**
 * Has no key for an address that is already in use. The owner of the form supplies that text
 * through formErrorKeys.
 */
const DEFAULT_ERROR_KEYS: ErrorKeys = {
  [IpAssignmentErrorEnum.INVALID_IP_DIFFERENT_SUBNET]: `${ERRORS}.invalid-ip-different-subnet`,
  [IpAssignmentErrorEnum.INVALID_IP_DIFFERENT_THAN_GATEWAY]: `${ERRORS}.invalid-ip-different-than-gateway`,
};

/** The form for how a device or a WAN gets its IP address. Used inside other forms. */
export class IpAddressAssignmentForm extends FormModelBase<IpAddressAssignmentFormGroup, IpAddressAssignment> {
  readonly ipAssignmentSchemeItems: FormItemDef<IpAssignmentSchemeEnum>[];
  readonly netmaskItems: FormItemDef<NetmaskEnum>[] = NetmaskEnum.getSortedMembers().map(value => ({
    value,
    id: String(value.getId()),
    label: String(value.getId()),
  }));

  /**
   * The stored settings, not the edited ones. refreshData replaces them.
   */
  private ipAddressAssignment: IpAddressAssignment;
  /**
   * The groups of all schemes, whether they are in the form at the moment or not. They are
   * assigned in createFormGroup, not in the constructor.
   */
  private staticGroup!: StaticIpFormGroup;
  private pppoeGroup!: PppoeGroup;
  private dhcpGroup!: DhcpGroup;
  /** The initial controls, including the groups of schemes that aren't selected. */
  private snapshot!: FormGroupSnapshot;
  /**
   * The server fields of each DNS group, for PPPoE and DHCP. A group has no reference to its
   * server fields while they are removed, so they are kept here to be put back.
   */
  private dnsServersGroups!: Map<DnsFormGroup, DnsServersGroup>;

  constructor(
    dependenciesService: DependenciesService,
    private readonly context: IpAddressAssignmentContext,
  ) {
    super('ipAddressAssignmentForm', dependenciesService);
    this.ipAddressAssignment = context.ipAddressAssignment;
    this.ipAssignmentSchemeItems =
      context.ipAssignmentSchemeItems ?? this.formUtils.toFormItemsDef(IpAssignmentSchemeEnum.getSortedMembers());
  }

  /**
   * Creates a validator for the group with the static addresses. The error contains the translated text of the first
   * problem.
   */
  static subnetValidator(
    translateService: TranslateService,
    getExcludedIpAddressScopes: () => ExcludedIpAddressScopes,
    getCurrentIpAddress: () => IpSubnet | undefined,
    errorKeys: ErrorKeys,
  ): ValidatorFn {
    const isInUse = (ipAddress: IpSubnet) => {
      const { ipAddresses, scopeType } = getExcludedIpAddressScopes();
      // A missing or invalid address matches nothing. Without a valid stored address, no scope is
      // therefore ignored.
      const isSame = (scope: IpSubnet, other?: IpSubnet) =>
        !!other?.isValid() && (scopeType === 'subnet' ? scope.overlap(other) : scope.equals(other));
      // Read at each validation instead of once, because refreshData can replace the stored
      // settings during the life of the validator.
      const current = getCurrentIpAddress();
      return ipAddresses.some(scope => isSame(scope, ipAddress) && !isSame(scope, current));
    };
    const findError = ({ value }: AbstractControl<StaticIpFormGroup['value']>) => {
      const [ipAddress, ipGateway] = [value.ipAddress, value.ipGateway].map(text => new IpSubnet(text, value.netmask));
      // Incomplete or malformed addresses are reported by the validators of their own controls, so
      // the group adds no second error.
      if (!ipAddress.isValid() || !ipGateway.isValid()) return undefined;
      if (!ipGateway.isSameNetwork(ipAddress)) return IpAssignmentErrorEnum.INVALID_IP_DIFFERENT_SUBNET;
      // The address may equal the gateway if the caller has overridden the key of this error with
      // an empty one.
      const mustDiffer = !!errorKeys[IpAssignmentErrorEnum.INVALID_IP_DIFFERENT_THAN_GATEWAY];
      if (mustDiffer && ipAddress.equals(ipGateway)) return IpAssignmentErrorEnum.INVALID_IP_DIFFERENT_THAN_GATEWAY;
      return isInUse(ipAddress) ? IpAssignmentErrorEnum.INVALID_SCOPE_ALREADY_IN_USE : undefined;
    };
    return group => {
      const error = findError(group);
      // The translated text is the value of the error, where
      // getIpAddressAssignmentStaticFormGroupError picks it up. It is translated during
      // validation, so a change of language shows after the next validation.
      return error ? { [error]: translateService.instant(errorKeys[error] ?? error) } : null;
    };
  }

  override get isNew() {
    return this.context.isNew;
  }

  /** Whether the service has stored a password that its responses don't contain. */
  get isPasswordHidden() {
    return this.ipAddressAssignment.pppoeConfig.isPasswordHidden;
  }

  get pppoeMetaData() {
    return this.context.pppoeMetaData;
  }

  /**
   * Also assigns this.formGroup, which the snapshot needs. The result still contains the groups of
   * all schemes; showScheme removes the unused ones as soon as the subscriptions start.
   */
  createFormGroup() {
    const { ipAssignmentScheme, staticConfigFormGroup, pppoeConfigFormGroup, dhcpConfigFormGroup } =
      this.getDefaultFormData();
    const { getIpV4Validation, getIpV4ValidationOptional } = CustomValidators;
    const { pppoeMetaData, getExcludedIpAddressScopes, formErrorKeys } = this.context;
    // Must come before the createDnsGroup calls, which fill the map. A new map also drops the
    // groups of an earlier call.
    this.dnsServersGroups = new Map();
    this.staticGroup = new FormGroup(
      {
        ipAddress: newControl(staticConfigFormGroup.ipAddress, getIpV4Validation()),
        netmask: newControl(staticConfigFormGroup.netmask, Validators.required),
        ipGateway: newControl(staticConfigFormGroup.ipGateway, getIpV4Validation()),
        primaryDns: newControl(staticConfigFormGroup.primaryDns, getIpV4Validation()),
        secondaryDns: newControl(staticConfigFormGroup.secondaryDns, getIpV4ValidationOptional()),
      },
      IpAddressAssignmentForm.subnetValidator(
        this.translateService,
        getExcludedIpAddressScopes,
        () => this.ipAddressAssignment.staticIpConfig.ipAddress,
        { ...DEFAULT_ERROR_KEYS, ...formErrorKeys },
      ),
    );
    // The password rule is wrapped in a function, so that isPasswordHidden is read at each
    // validation and follows refreshData.
    this.pppoeGroup = new FormGroup({
      username: newControl(
        pppoeConfigFormGroup.username,
        pppoeMetaData ? Validators.maxLength(pppoeMetaData.maxUsernameLength) : [],
      ),
      password: newControl(pppoeConfigFormGroup.password, [
        control => this.requirePassword(control),
        ...(pppoeMetaData ? [Validators.maxLength(pppoeMetaData.maxPasswordLength)] : []),
      ]),
      serviceName: newControl(pppoeConfigFormGroup.serviceName),
      mtu: newControl(
        pppoeConfigFormGroup.mtu,
        pppoeMetaData
          ? CustomValidators.getRangeValidation(pppoeMetaData.mtuRange.min, pppoeMetaData.mtuRange.max, true)
          : [],
      ),
      dnsConfigFormGroup: this.createDnsGroup(pppoeConfigFormGroup.dnsConfigFormGroup),
    });
    this.dhcpGroup = new FormGroup({ dnsConfigFormGroup: this.createDnsGroup(dhcpConfigFormGroup.dnsConfigFormGroup) });
    // The cast makes the groups of the schemes optional, as the form's type declares them, because
    // they are removed and added later.
    this.formGroup = new FormGroup({
      ipAssignmentScheme: newControl(ipAssignmentScheme, Validators.required),
      staticConfigFormGroup: this.staticGroup,
      pppoeConfigFormGroup: this.pppoeGroup,
      dhcpConfigFormGroup: this.dhcpGroup,
    }) as IpAddressAssignmentFormGroup;
    // Taken while all groups are attached. After the first showScheme call, the groups of the
    // other schemes would be missing from it.
    this.snapshot = new FormGroupSnapshot(this.formGroup);
    return this.formGroup;
  }

  /**
   * Returns values for all schemes and for the DNS servers in either mode, matching the complete
   * form from createFormGroup, not just the fields that are displayed.
   */
  getDefaultFormData() {
    const { ipAssignmentScheme, staticIpConfig, pppoeConfig, dhcpConfig } = this.ipAddressAssignment;
    return {
      ipAssignmentScheme,
      staticConfigFormGroup: {
        ipAddress: this.toString(staticIpConfig.ipAddress),
        netmask: staticIpConfig.netmask,
        ipGateway: this.toString(staticIpConfig.ipGateway),
        primaryDns: this.toString(staticIpConfig.primaryDns),
        secondaryDns: this.toString(staticIpConfig.secondaryDns),
      },
      pppoeConfigFormGroup: {
        username: pppoeConfig.pppoeUsername,
        password: pppoeConfig.pppoePassword,
        serviceName: pppoeConfig.pppoeServiceName,
        mtu: this.toString(pppoeConfig.pppoeMtu),
        dnsConfigFormGroup: this.readDns(pppoeConfig.dnsConfig),
      },
      dhcpConfigFormGroup: { dnsConfigFormGroup: this.readDns(dhcpConfig.dnsConfig) },
    };
  }

  /**
   * Fields of schemes that aren't selected are not written, so the target keeps their stored
   * values. Example: the user types half an address for the static scheme and then selects DHCP;
   * the saved data has the DHCP scheme and the old static address.
   */
  getDataToSave(target = deepClone(this.ipAddressAssignment)) {
    const { ipAssignmentScheme, staticConfigFormGroup, pppoeConfigFormGroup, dhcpConfigFormGroup } =
      this.formGroup.controls;
    const scheme = ipAssignmentScheme.value;
    target.ipAssignmentScheme = scheme;
    if (scheme === IpAssignmentSchemeEnum.STATIC && staticConfigFormGroup) {
      // Unlike `value`, getRawValue also contains controls that are disabled.
      const { ipAddress, netmask, ipGateway, primaryDns, secondaryDns } = staticConfigFormGroup.getRawValue();
      // The address and the gateway share the netmask from the form; the DNS servers are single
      // hosts and get none.
      Object.assign(target.staticIpConfig, {
        ipAddress: new IpSubnet(ipAddress, netmask),
        netmask,
        ipGateway: new IpSubnet(ipGateway, netmask),
        primaryDns: new IpSubnet(primaryDns),
        secondaryDns: new IpSubnet(secondaryDns),
      });
    }
    if (scheme === IpAssignmentSchemeEnum.PPPOE && pppoeConfigFormGroup) {
      const { username, password, serviceName, mtu } = pppoeConfigFormGroup.getRawValue();
      // The MTU control holds text, so '1400' is converted to the number 1400 here.
      Object.assign(target.pppoeConfig, {
        pppoeUsername: username,
        pppoePassword: password,
        pppoeServiceName: serviceName,
        pppoeMtu: Number(mtu),
      });
      writeDns(pppoeConfigFormGroup.controls.dnsConfigFormGroup, target.pppoeConfig.dnsConfig);
    }
    // Compares `shown`, because a scheme other than DHCP can be displayed as DHCP. With the scheme
    // 'wwan', the DNS settings are written to dhcpConfig, while the target's scheme stays 'wwan'.
    if (scheme.shown === IpAssignmentSchemeEnum.DHCP && dhcpConfigFormGroup)
      writeDns(dhcpConfigFormGroup.controls.dnsConfigFormGroup, target.dhcpConfig.dnsConfig);
    return target;
  }

  /** Replaces the user's changes with the stored values. */
  discardChanges() {
    // Built from the current stored settings, so settings received through refreshData since the
    // form was created are used.
    const stored = this.getDefaultFormData();
    this.snapshot.reset(stored);
    this.formGroup.reset(stored);
  }

  /**
   * Leaves the controls as they are, so the user's input survives. The defaults, the data to save,
   * the password rule and the check for addresses in use are based on the new settings from now
   * on.
   */
  override refreshData(ipAddressAssignment: IpAddressAssignment) {
    this.ipAddressAssignment = ipAddressAssignment;
  }

  /**
   * Each reaction also runs once on subscription, because of startWith. Without that first run,
   * the form would contain, and validate, the groups of all schemes until the user changes the
   * scheme.
   */
  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    const react = (control: AbstractControl, reaction: () => void) =>
      list.push(control.valueChanges.pipe(startWith(undefined), tap(reaction)));
    react(this.formGroup.controls.ipAssignmentScheme, () => this.showScheme());
    // Covers the DNS groups of PPPoE and DHCP, even if their scheme isn't selected, so changing
    // the scheme needs no new subscriptions.
    for (const group of this.dnsServersGroups.keys())
      react(group.controls.dnsServerAssignationMode, () => this.showDnsServers());
  }

  /**
   * The group's validator reports one error at most, so the first value is the complete message.
   * The result is empty if another scheme is selected, and also if only a single control is
   * invalid, because the errors of controls aren't part of the group's errors.
   */
  getIpAddressAssignmentStaticFormGroupError(): string {
    return Object.values(this.formGroup.controls.staticConfigFormGroup?.errors ?? {})[0] ?? '';
  }

  /**
   * Whether to display the current IP data of the device. It is hidden during editing, because it doesn't match the
   * edited values.
   */
  canShowIpPropertiesData() {
    return !this.isNew && !this.formGroup.dirty;
  }

  /**
   * Empty for a new entry, for an unchanged form, and if the owner has configured no text for this
   * warning.
   */
  getIpAssignmentWarning(): string {
    const key = this.context.warningKeys[ConnectivityWarningEnum.CONNECTIVITY_CHANGED];
    return !this.isNew && this.formGroup.dirty && key ? this.translateService.instant(key) : '';
  }

  /**
   * Adds the fields of the selected scheme to the form, and removes the others, so that they aren't validated. The
   * removed fields keep their values.
   */
  private showScheme() {
    // Read from the control and not from the value of the form, because Angular updates a parent's
    // value only after the child has emitted its change.
    const scheme = this.formGroup.controls.ipAssignmentScheme.value;
    this.toggleChildControl(
      this.formGroup,
      'pppoeConfigFormGroup',
      this.pppoeGroup,
      scheme === IpAssignmentSchemeEnum.PPPOE,
    );
    this.toggleChildControl(
      this.formGroup,
      'staticConfigFormGroup',
      this.staticGroup,
      scheme === IpAssignmentSchemeEnum.STATIC,
    );
    this.toggleChildControl(
      this.formGroup,
      'dhcpConfigFormGroup',
      this.dhcpGroup,
      scheme.shown === IpAssignmentSchemeEnum.DHCP,
    );
    this.showDnsServers();
  }

  /**
   * Updates both DNS groups, whether their scheme is selected or not. With automatic servers the
   * fields leave the group, so an empty primary server no longer makes the form invalid.
   */
  private showDnsServers() {
    for (const [group, servers] of this.dnsServersGroups)
      this.toggleChildControl(
        group,
        'dnsServersFormGroup',
        servers,
        group.controls.dnsServerAssignationMode.value === DnsServersEnum.CUSTOM,
      );
  }

  /** Requires a password, unless the service has already stored one. */
  private requirePassword(control: AbstractControl) {
    return this.isPasswordHidden ? null : Validators.required(control);
  }

  /**
   * Includes the server addresses in automatic mode too, so that stored addresses reappear when
   * the user selects custom servers.
   */
  private readDns({ dnsServerAssignationMode, primaryDns, secondaryDns }: DnsConfig) {
    return {
      dnsServerAssignationMode,
      dnsServersFormGroup: { primaryDns: this.toString(primaryDns), secondaryDns: this.toString(secondaryDns) },
    };
  }

  private createDnsGroup({
    dnsServerAssignationMode,
    dnsServersFormGroup,
  }: ReturnType<IpAddressAssignmentForm['readDns']>): DnsFormGroup {
    const servers: DnsServersGroup = new FormGroup({
      primaryDns: newControl(dnsServersFormGroup.primaryDns, CustomValidators.getIpV4Validation()),
      secondaryDns: newControl(dnsServersFormGroup.secondaryDns, CustomValidators.getIpV4ValidationOptional()),
    });
    const group = new FormGroup({
      dnsServerAssignationMode: newControl(dnsServerAssignationMode, Validators.required),
      dnsServersFormGroup: servers,
    }) as DnsFormGroup;
    // Registered here because showDnsServers reaches the groups through this map. The server
    // fields are attached at first in either mode.
    this.dnsServersGroups.set(group, servers);
    return group;
  }
}

/** Writes the DNS settings to `target`. If custom DNS servers aren't in use, their stored addresses stay unchanged. */
function writeDns({ controls: { dnsServerAssignationMode, dnsServersFormGroup } }: DnsFormGroup, target: DnsConfig) {
  target.dnsServerAssignationMode = dnsServerAssignationMode.value;
  if (!dnsServersFormGroup) return;
  const { primaryDns, secondaryDns } = dnsServersFormGroup.getRawValue();
  target.primaryDns = new IpSubnet(primaryDns);
  // The secondary server is optional, so empty text is stored as undefined and not as an invalid
  // address.
  target.secondaryDns = secondaryDns ? new IpSubnet(secondaryDns) : undefined;
}

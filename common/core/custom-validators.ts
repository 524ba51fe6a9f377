import { AbstractControl, AsyncValidatorFn, ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import type { TranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';

import { AppLocale } from './app-locale';
import { IpSubnet } from './ip-subnet';
import { MacAddress } from './mac-address';
import type { NetmaskEnum } from './netmask-enum';
import { parseUrl } from './parse-url';
import { PluralMapping, selectPlural } from './plural.service';

/** The keys of validation errors. Errors of Angular's own validators keep Angular's names. */
const Errors = {
  REQUIRED: 'required',
  REQUIRED_LIST: 'requiredList',
  INVALID_FORMAT: 'invalid-format',
  INVALID_DETECTED_DEVICES: 'invalid-detected-devices',
  RANGE: 'range',
  MIN: 'min',
  MAX: 'max',
  minlength: 'minlength',
  maxlength: 'maxlength',
  MIN_LENGTH_LIST: 'minLengthList',
  MAX_LENGTH_LIST: 'maxlengthList',
  CHARACTERS_OVER: 'charactersOver',
  DECIMALS_NOT_ACCEPTED: 'decimalsNotAccepted',
  UNSUPPORTED_DOUBLE_QUOTE: 'unsupportedDoubleQuote',
  INVALID_CHARACTER: 'invalidCharacter',
  INVALID_EMAIL: 'invalidEmail',
  INVALID_URL: 'invalidUrl',
  INVALID_URL_PROTOCOL_REQUIRED: 'invalidUrlProtocolRequired',
  INVALID_HTTP_ONLY_URL_PROTOCOL_REQUIRED: 'invalidHttpOnlyUrlProtocolRequired',
  INVALID_DOMAIN_NAME: 'invalidDomainName',
  DUPLICATE_DOMAIN_NAME: 'duplicateDomainName',
  OVERLAP_DOMAIN_NAME: 'overlapDomainName',
  INVALID_HOSTNAME: 'invalidHostname',
  INVALID_IP_V4_ADDRESS: 'invalidIpV4Address',
  INVALID_IP_V4_MASK: 'invalidIpV4Mack',
  INVALID_DNS_DISTINCT_PRIMARY_SECONDARY: 'invalidDnsDistinctPrimarySecondary',
  INVALID_DOMAIN_NAME_OR_IP: 'invalidDomainNameOrIp',
  INVALID_HOSTNAME_OR_IP: 'invalidHostnameOrIp',
  INVALID_TIME_HHMM: 'invalidTimeHHMM',
  INVALID_TIME_HHMM_A: 'invalidTimeHHMMA',
  INVALID_ADMIN_PASSWORD: 'invalidAdminPassword',
  INVALID_ADMIN_PASSWORD_SPECIAL_CHARACTER: 'invalidAdminPasswordSpecialCharacters',
  INVALID_IP_ADDRESS: 'invalidIpAddress',
  INVALID_MAC_ADDRESS: 'invalidMacAddress',
  INVALID_SERIAL_NUMBER: 'invalidSerialNumber',
  INVALID_CONFIRMATION_CODE: 'invalidConfirmationCode',
  MAX_SIZE: 'maxSize',
  DUPLICATE: 'duplicate',
  DUPLICATE_EXISTING_DHCP_LEASE: 'duplicate-existing-dhcp-lease',
  DUPLICATE_EXISTING_DHCP_RESERVATION: 'duplicate-existing-dhcp-reservation',
  IP_ADDRESS_NOT_IN_SUBNET: 'ip-address-not-in-subnet',
  RESERVED_IP_ADDRESS: 'reserved-ip-address',
  EMAIL_NOT_A_MATCH: 'emailNotAMatch',
  NO_CHANNEL_SELECTED: 'noChannelSelected',
  DUPLICATE_STATIC_IP: 'duplicateStaticIp',
} as const;

const EMAIL_REGEX = /^[a-zA-Z0-9.!#$%&\u2019*+/=?^_`{|}~-]+@[a-zA-Z0-9-]+(?:\.[a-zA-Z0-9-]+)+$/;
const IP_V4_REGEX =
  /^(([0-9]|[1-9][0-9]|1[0-9]{2}|2[0-4][0-9]|25[0-5])\.){3}([0-9]|[1-9][0-9]|1[0-9]{2}|2[0-4][0-9]|25[0-5])$/;
const URL_REGEX = new RegExp(
  `^(https?://)?(([\\da-z][\\da-z.-]*\\.[a-z.]{2,63})|(${IP_V4_REGEX.source.slice(1, -1)})).*$`,
  'i',
);
const DOMAIN_NAME_REGEX = /^(([a-z\d_]([a-z\d\-_]){0,61})?[a-z\d]\.)+[a-z]{2,63}\.?$/i;
const HOSTNAME_REGEX = /^[a-z\d]([a-z\d-]{0,61}[a-z\d])?(\.[a-z\d]([a-z\d-]{0,61}[a-z\d])?)*$/i;
const IP_V4_FIRST_ZERO_REGEX = /^0\./;
const ALPHA_LOWER_CHAR_REGEX = /[a-z]/;
const ALPHA_UPPER_CHAR_REGEX = /[A-Z]/;
const DIGIT_CHAR_REGEX = /\d/;
const DIGIT_ONLY_REGEX = /^\d*$/;
const SPECIAL_CHAR_REGEX = /[!-/:-@[-`{-~]/;
const INVALID_SPECIAL_CHAR_REGEX = /[^!-~]/;
const TIME_HHMM_REGEX = /^([0-9]|[0-1][0-9]|2[0-3]):[0-5][0-9]$/;
const BASIC_CHARSET_REGEX = /[^a-zA-Z0-9 ~\\/|!@#$%?&*()_+=\-{}[\];:'<>,.]/;

/** An IP address that a client uses or that is reserved for it. */
export interface ReservedAddress {
  macAddress: MacAddress;
  ipAddress?: IpSubnet;
}

interface DhcpScope {
  ipReservations: ReservedAddress[];
  netmask?: NetmaskEnum;
  isIpAddressInSubnet(ipAddress: IpSubnet): boolean;
}

/**
 * Validators that many forms share, and the translation keys of their errors. An empty value is valid, except where a
 * validator requires a value or its comment says otherwise.
 */
export class CustomValidators {
  static readonly Errors = Errors;

  static readonly IPV4_MAX_LENGTH = 15;
  static readonly EMAIL_MIN_LENGTH = 10;
  static readonly EMAIL_MAX_LENGTH = 100;
  static readonly PASSWORD_MIN_LENGTH = 10;
  static readonly PASSWORD_MAX_LENGTH = 127;
  static readonly DOMAIN_NAME_MAX_LENGTH = 63;
  static readonly HOSTNAME_MAX_LENGTH = 253;
  static readonly DEVICE_NAME_MAX_LENGTH = 32;
  static readonly DEVICE_STACK_NAME_MAX_LENGTH = 32;
  static readonly PORT_NAME_MAX_LENGTH = 32;
  static readonly GENERIC_NAME_MAX_LENGTH = 32;
  static readonly NOTES_MAX_LENGTH = 256;
  static readonly SITE_NAME_MAX_LENGTH = 64;
  static readonly TCP_UCP_PORT_MIN = 1;
  static readonly TCP_UCP_PORT_MAX = 65535;

  /** The translation key of each error. `MAX_SIZE` has none, because the character counter of the input shows it. */
  static readonly errorsMapping: Readonly<Record<string, string>> = {
    ...Object.fromEntries(Object.entries(Errors).map(([name, error]) => [error, `custom-validators.${name}.str`])),
    [Errors.minlength]: 'custom-validators.MIN_LENGTH.str',
    [Errors.maxlength]: 'custom-validators.MAX_LENGTH.str',
    [Errors.MAX_SIZE]: '',
  };

  static validateBasicCharsetControl(control: AbstractControl) {
    return CustomValidators.validateBasicCharsetValue(control.value);
  }

  static validateBasicCharsetValue(value: unknown) {
    return errorIf(!!value && BASIC_CHARSET_REGEX.test(String(value)), Errors.INVALID_CHARACTER);
  }

  static validateNoDoubleQuotes(control: AbstractControl) {
    return errorIf(textOf(control).includes('"'), Errors.UNSUPPORTED_DOUBLE_QUOTE);
  }

  static validateEmail(control: AbstractControl) {
    return errorUnlessMatches(control, EMAIL_REGEX, Errors.INVALID_EMAIL);
  }

  static validateUrl(control: AbstractControl) {
    return checkUrl(textOf(control), /^https?:\/\//i, Errors.INVALID_URL_PROTOCOL_REQUIRED);
  }

  static validateHttpOnlyUrl(control: AbstractControl) {
    return checkUrl(textOf(control), /^http:\/\//i, Errors.INVALID_HTTP_ONLY_URL_PROTOCOL_REQUIRED);
  }

  static validateDomainName(control: AbstractControl) {
    return errorUnlessMatches(control, DOMAIN_NAME_REGEX, Errors.INVALID_DOMAIN_NAME);
  }

  static validateHostname(control: AbstractControl) {
    return errorUnlessMatches(control, HOSTNAME_REGEX, Errors.INVALID_HOSTNAME);
  }

  static validateIpV4Address(control: AbstractControl) {
    const text = textOf(control);
    return errorIf(!!text && !isIpV4Address(text), Errors.INVALID_IP_V4_ADDRESS);
  }

  /** Checks that the mask consists, in binary, of ones followed by zeros, with at least one of each. */
  static validateIpV4Mask(control: AbstractControl) {
    const text = textOf(control);
    if (!text) return null;
    if (!isIpV4Address(text)) return { [Errors.INVALID_IP_V4_ADDRESS]: true };
    return errorIf(!/^1+0+$/.test(IpSubnet.ipV4AddressStringToBinaryString(text)), Errors.INVALID_IP_V4_MASK);
  }

  static validateHostnameOrIp(control: AbstractControl) {
    const text = textOf(control);
    return errorIf(!!text && !HOSTNAME_REGEX.test(text) && !isIpV4Address(text), Errors.INVALID_HOSTNAME_OR_IP);
  }

  /** Accepts a time such as "15:00", `null` and `undefined`, but not an empty text. */
  static time24hFormatValidator(control: AbstractControl) {
    const isWrong = (control.value ?? undefined) !== undefined && !TIME_HHMM_REGEX.test(String(control.value));
    return errorIf(isWrong, AppLocale.isLocale12HourFormat() ? Errors.INVALID_TIME_HHMM_A : Errors.INVALID_TIME_HHMM);
  }

  static validateAdminPassword(control: AbstractControl) {
    const password = textOf(control);
    if (INVALID_SPECIAL_CHAR_REGEX.test(password)) return { [Errors.INVALID_ADMIN_PASSWORD_SPECIAL_CHARACTER]: true };
    const isStrong =
      CustomValidators.isLowerCasePasswordCriteriaMet(password) &&
      CustomValidators.isUpperCasePasswordCriteriaMet(password) &&
      CustomValidators.isNumberPasswordCriteriaMet(password) &&
      CustomValidators.isSpecialCharPasswordCriteriaMet(password);
    return errorIf(!isStrong, Errors.INVALID_ADMIN_PASSWORD);
  }

  static isLowerCasePasswordCriteriaMet(value?: string | null) {
    return ALPHA_LOWER_CHAR_REGEX.test(value ?? '');
  }

  static isUpperCasePasswordCriteriaMet(value?: string | null) {
    return ALPHA_UPPER_CHAR_REGEX.test(value ?? '');
  }

  static isNumberPasswordCriteriaMet(value?: string | null) {
    return DIGIT_CHAR_REGEX.test(value ?? '');
  }

  static isSpecialCharPasswordCriteriaMet(value?: string | null) {
    return SPECIAL_CHAR_REGEX.test(value ?? '');
  }

  static isValueNotEmpty(value?: { length: number } | null) {
    return !!value?.length;
  }

  /** Limits the size in bytes, as the devices do, not the number of characters. */
  static maxSize(limit: number): ValidatorFn {
    return control => CustomValidators.validateMaxSize(control.value, limit);
  }

  static validateMaxSize(value: unknown, limit: number): ValidationErrors | null {
    const actualLength = new TextEncoder().encode(String(value ?? '')).length;
    return actualLength > limit ? { [Errors.MAX_SIZE]: { requiredLength: limit, actualLength } } : null;
  }

  static getWholeNumberValidation(): ValidatorFn {
    return control => CustomValidators.validateWholeNumber(control.value);
  }

  static validateWholeNumber(value: unknown) {
    return errorIf(Number(value) % 1 !== 0 && !isNaN(Number(value)), Errors.DECIMALS_NOT_ACCEPTED);
  }

  /** Validates the IP address to reserve for the client with the MAC address `ownMac`. Returns only the first error. */
  static validateDhcpIpReservation(
    control: AbstractControl,
    settings: DhcpScope,
    leases: ReservedAddress[] | undefined,
    ownMac: string,
  ) {
    const text = textOf(control);
    const own = new MacAddress(ownMac).getFormattedStr();
    const isUsedByOther = ({ macAddress, ipAddress }: ReservedAddress) =>
      macAddress.getFormattedStr() !== own && ipAddress?.getIpAddress() === text;
    const address = new IpSubnet(text, settings.netmask);
    const isUsable =
      address.isValid() &&
      !address.isNetworkAddress() &&
      !address.isBroadcastAddress() &&
      !address.isFirstAddressInSubnet();
    if (!text) return { [Errors.REQUIRED]: true };
    return (
      CustomValidators.validateIpV4Address(control) ??
      errorIf(!!leases?.some(isUsedByOther), Errors.DUPLICATE_EXISTING_DHCP_LEASE) ??
      errorIf(settings.ipReservations.some(isUsedByOther), Errors.DUPLICATE_EXISTING_DHCP_RESERVATION) ??
      errorIf(!settings.isIpAddressInSubnet(new IpSubnet(text)), Errors.IP_ADDRESS_NOT_IN_SUBNET) ??
      errorIf(!isUsable, Errors.RESERVED_IP_ADDRESS)
    );
  }

  /** For controls whose value is a selection: at least one item must be selected. */
  static requiredSelectionValidator(control: AbstractControl<{ hasSelection(): boolean } | null | undefined>) {
    return errorIf(!control.value?.hasSelection(), Errors.REQUIRED);
  }

  static getCheckForDuplicateValueValidator<T>(
    items: T[] | (() => T[]),
    isSkipped: ((item: T) => boolean) | null | undefined,
    valueOf: (item: T) => unknown,
    error: string = Errors.DUPLICATE,
  ): ValidatorFn {
    return control => {
      const others = (typeof items === 'function' ? items() : items).filter(item => !isSkipped?.(item));
      return errorIf(!!textOf(control) && others.some(item => valueOf(item) === control.value), error);
    };
  }

  /**
   * Returns a validator for two fields that must differ. Add one to each field, with the other field as `other`. When a
   * change resolves the conflict, the error of the other field disappears, too.
   */
  static getDuplicateValueValidationAsync(other: AbstractControl, error: string): AsyncValidatorFn {
    return control => {
      const isDuplicate = !!control.value && other.enabled && other.value === control.value;
      if (!isDuplicate) revalidateInvalid([other]);
      return of(errorIf(isDuplicate, error));
    };
  }

  /** Returns a validator for check boxes of which at least one must be selected. Add it to each of them. */
  static getMandatoryGroupValidationAsync(controls: AbstractControl[], error: string): AsyncValidatorFn {
    return control => {
      const isOneOn = controls.some(({ value }) => !!value);
      if (isOneOn) revalidateInvalid(controls.filter(one => one !== control));
      return of(errorIf(!isOneOn, error));
    };
  }

  static getRangeValidation(min: number, max: number, required = false): ValidatorFn[] {
    return requiredWhen(required, control => {
      const text = textOf(control);
      const isInRange = DIGIT_ONLY_REGEX.test(text) && Number(text) >= min && Number(text) <= max;
      return text && !isInRange ? { [Errors.RANGE]: { min, max, actual: control.value } } : null;
    });
  }

  static setRangeValidation(control: AbstractControl, min: number, max: number) {
    setValidation(control, [Validators.min(min), Validators.max(max)]);
  }

  static getEmailValidation(required = true, extra?: ValidatorFn): ValidatorFn[] {
    const { validateBasicCharsetControl, maxSize, validateEmail, EMAIL_MAX_LENGTH } = CustomValidators;
    return withExtra(
      [validateBasicCharsetControl, maxSize(EMAIL_MAX_LENGTH), validateEmail, ...requiredWhen(required)],
      extra,
    );
  }

  static setEmailValidation(control: AbstractControl, extra?: ValidatorFn) {
    setValidation(control, CustomValidators.getEmailValidation(true, extra));
  }

  static getIpV4Validation(extra?: ValidatorFn) {
    return CustomValidators.getIpV4ValidationBase(true, extra);
  }

  static getIpV4ValidationOptional(extra?: ValidatorFn) {
    return CustomValidators.getIpV4ValidationBase(false, extra);
  }

  static getIpV4ValidationBase(required: boolean, extra?: ValidatorFn): ValidatorFn[] {
    return withExtra(
      requiredWhen(required, CustomValidators.validateBasicCharsetControl, CustomValidators.validateIpV4Address),
      extra,
    );
  }

  static setIpV4Validation(control: AbstractControl, extra?: ValidatorFn) {
    setValidation(control, CustomValidators.getIpV4Validation(extra));
  }

  static setIpV4ValidationOptional(control: AbstractControl, extra?: ValidatorFn) {
    setValidation(control, CustomValidators.getIpV4ValidationOptional(extra));
  }

  static setPasswordValidation(control: AbstractControl, extra?: ValidatorFn) {
    const lengths = [
      Validators.minLength(CustomValidators.PASSWORD_MIN_LENGTH),
      Validators.maxLength(CustomValidators.PASSWORD_MAX_LENGTH),
    ];
    setValidation(control, withExtra([Validators.required, ...lengths, CustomValidators.validateAdminPassword], extra));
  }

  static getVirtualPortNameValidation(required = false): ValidatorFn[] {
    return requiredWhen(required, Validators.maxLength(CustomValidators.PORT_NAME_MAX_LENGTH));
  }

  static getDomainValidators(required = true): ValidatorFn[] {
    return requiredWhen(
      required,
      CustomValidators.validateDomainName,
      CustomValidators.maxSize(CustomValidators.DOMAIN_NAME_MAX_LENGTH),
    );
  }

  static unsetFormControlValidation(control: AbstractControl) {
    control.clearAsyncValidators();
    setValidation(control, []);
  }

  /** Returns the translation key of the first error that has a text. */
  static getErrorStr(errors?: ValidationErrors | null): string {
    return (
      Object.keys(errors ?? {})
        .map(error => CustomValidators.errorsMapping[error])
        .find(Boolean) ?? ''
    );
  }

  static getEmailErrorStr(errors?: ValidationErrors | null): string {
    return firstErrorStr(errors, {
      [Errors.REQUIRED]: 'custom-validators.email-error.required',
      [Errors.INVALID_CHARACTER]: 'custom-validators.INVALID_CHARACTER.str',
      [Errors.minlength]: 'custom-validators.email-error.min-length',
      [Errors.INVALID_EMAIL]: 'custom-validators.INVALID_EMAIL.str',
      [Errors.DUPLICATE]: 'custom-validators.email-error.duplicate',
      [Errors.EMAIL_NOT_A_MATCH]: 'custom-validators.email-error.not-a-match',
    });
  }

  static getPasswordErrorStr(errors?: ValidationErrors | null): string {
    return firstErrorStr(errors, {
      [Errors.REQUIRED]: 'custom-validators.password-error.required',
      [Errors.INVALID_CHARACTER]: 'custom-validators.INVALID_CHARACTER.str',
      [Errors.minlength]: 'custom-validators.password-error.min-length',
      [Errors.INVALID_ADMIN_PASSWORD]: 'custom-validators.INVALID_ADMIN_PASSWORD.str',
      [Errors.INVALID_ADMIN_PASSWORD_SPECIAL_CHARACTER]:
        'custom-validators.INVALID_ADMIN_PASSWORD_SPECIAL_CHARACTER.str',
    });
  }

  /**
   * Returns the values to insert into the error texts, such as a limit. Angular reports the limits of `minlength` and
   * `maxlength` under other names than the texts use.
   */
  static getErrorValues(errors?: ValidationErrors | null): Record<string, unknown> {
    const values: Record<string, unknown> = Object.assign(
      {},
      ...Object.values(errors ?? {}).filter(value => typeof value === 'object'),
    );
    const [minLength, maxLength] = [Errors.minlength, Errors.maxlength].map(
      error => errors?.[error]?.requiredLength as number | undefined,
    );
    return {
      ...values,
      ...(minLength !== undefined && { min: minLength, minLength }),
      ...(maxLength !== undefined && { max: maxLength, maxLength }),
    };
  }

  /**
   * For an error about a limit, returns the translated text with the numbers inserted. For other errors, returns the
   * translation key from `getErrorStr`.
   */
  static localizeAndReplace(translate: Pick<TranslateService, 'instant'>, errors?: ValidationErrors | null): string {
    const limit = [Errors.RANGE, Errors.MIN, Errors.MAX, Errors.minlength, Errors.MIN_LENGTH_LIST].find(
      error => errors?.[error],
    );
    if (limit) return translate.instant(CustomValidators.errorsMapping[limit], CustomValidators.getErrorValues(errors));
    if (errors?.[Errors.maxlength]) {
      const { actualLength, requiredLength } = errors[Errors.maxlength];
      const forms: PluralMapping = translate.instant('custom-validators.CHARACTERS_OVER.str');
      const count = actualLength - requiredLength;
      return (selectPlural(forms, count) ?? '').replace('{{count}}', String(count));
    }
    return CustomValidators.getErrorStr(errors);
  }
}

/** Returns the text of the first entry in `texts` whose key is among the errors. */
export function firstErrorStr(errors: ValidationErrors | null | undefined, texts: Record<string, string>): string {
  return Object.entries(texts).find(([error]) => errors?.[error])?.[1] ?? '';
}

export function errorIf(isWrong: boolean, error: string): ValidationErrors | null {
  return isWrong ? { [error]: true } : null;
}

export function requiredWhen(required: boolean, ...checks: ValidatorFn[]): ValidatorFn[] {
  return required ? [Validators.required, ...checks] : checks;
}

export function withExtra(checks: ValidatorFn[], extra?: ValidatorFn): ValidatorFn[] {
  return extra ? [...checks, extra] : checks;
}

export function setValidation(control: AbstractControl, checks: ValidatorFn[]) {
  control.setValidators(checks);
  control.updateValueAndValidity();
  showErrorIfFormIsDirty(control);
}

/**
 * Shows or hides a field that depends on another choice. A hidden field is disabled, so it is neither validated nor
 * saved. A field that stays visible is validated again, because the choice can affect its validity.
 */
export function setInUse(control: AbstractControl, isInUse: boolean) {
  if (control.enabled !== isInUse) control[isInUse ? 'enable' : 'disable']({ emitEvent: false });
  else if (isInUse) control.updateValueAndValidity({ emitEvent: false });
  showErrorIfFormIsDirty(control);
}

/**
 * Marks an invalid field as dirty if the form is dirty, because only dirty fields show their errors. Otherwise, the
 * user wouldn't notice a field that has become invalid through a change in another field.
 */
function showErrorIfFormIsDirty(control: AbstractControl) {
  if (control.invalid && control.root.dirty) control.markAsDirty();
}

function revalidateInvalid(controls: AbstractControl[]) {
  for (const control of controls) if (control.invalid) control.updateValueAndValidity();
}

function textOf(control: AbstractControl): string {
  return String(control.value ?? '');
}

function errorUnlessMatches(control: AbstractControl, pattern: RegExp, error: string) {
  const text = textOf(control);
  return errorIf(!!text && !pattern.test(text), error);
}

function isIpV4Address(text: string) {
  return IP_V4_REGEX.test(text) && !IP_V4_FIRST_ZERO_REGEX.test(text);
}

function checkUrl(text: string, protocol: RegExp, protocolError: string) {
  if (!text) return null;
  if (!URL_REGEX.test(text)) return { [Errors.INVALID_URL]: true };
  if (!protocol.test(text)) return { [protocolError]: true };
  return errorIf(!parseUrl(text), Errors.INVALID_URL);
}

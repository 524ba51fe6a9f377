import { FormControl, ValidatorFn } from '@angular/forms';

import texts from '../../assets/i18n/core/en.json';
import { AppLocale } from './app-locale';
import { CustomValidators } from './custom-validators';
import { IpSubnet } from './ip-subnet';
import { MacAddress } from './mac-address';
import { NetmaskEnum } from './netmask-enum';

const errorsOf = (checks: ValidatorFn | ValidatorFn[], value: unknown) =>
  Object.keys(new FormControl(value, checks).errors ?? {});
const repeated = (text: string, times: number) => text.repeat(times);

describe('CustomValidators', () => {
  const { getDomainValidators, getEmailValidation, getIpV4Validation, getRangeValidation, maxSize } = CustomValidators;
  const {
    validateAdminPassword,
    validateHostnameOrIp,
    validateHttpOnlyUrl,
    validateIpV4Address,
    validateIpV4Mask,
    validateUrl,
    validateWholeNumber,
  } = CustomValidators;

  it.each<[string, ValidatorFn | ValidatorFn[], unknown[], string[]]>([
    ['a valid IP address', validateIpV4Address, ['', '127.0.0.1', '255.255.255.255', '1.0.0.0'], []],
    [
      'an invalid IP address',
      validateIpV4Address,
      ['0.1.2.3', '01.2.3.4', '1.2.3', '256.1.1.1', '1.2.3.4 '],
      ['invalidIpV4Address'],
    ],
    ['a valid netmask', validateIpV4Mask, ['', '255.255.255.0', '255.255.255.252', '128.0.0.0'], []],
    ['an invalid netmask', validateIpV4Mask, ['255.255.255.255', '255.0.255.0', '1.0.0.0'], ['invalidIpV4Mack']],
    ['a netmask that is no IP address', validateIpV4Mask, ['255.255.255.01', '0.0.0.0'], ['invalidIpV4Address']],
    ['a valid host', validateHostnameOrIp, ['', 'gateway', 'a-b.example', '10.0.0.1'], []],
    ['an invalid host', validateHostnameOrIp, ['-a', 'a..b', 'a b'], ['invalidHostnameOrIp']],
    ['a missing required address', getIpV4Validation(), [null, ''], ['required']],
    ['a valid e-mail address', getEmailValidation(), ['some.one+x@mail.example'], []],
    [
      'an e-mail address without domain',
      getEmailValidation(),
      ['someone@example', "o'neill@mail.example"],
      ['invalidEmail'],
    ],
    ['an e-mail address of 101 bytes', getEmailValidation(), [`${repeated('a', 88)}@mail.example`], ['maxSize']],
    ['a valid domain', getDomainValidators(), ['example.com', '_sip.example.com.'], []],
    ['an invalid domain', getDomainValidators(), ['example', 'exa mple.com'], ['invalidDomainName']],
    ['a valid URL', validateUrl, ['', 'HTTPS://portal.example/login', 'http://10.0.0.1:8080'], []],
    ['a URL without protocol', validateUrl, ['portal.example'], ['invalidUrlProtocolRequired']],
    ['an invalid URL', validateUrl, ['portal', 'http://', 'http://portal.example:port'], ['invalidUrl']],
    [
      'an HTTPS URL where only HTTP is allowed',
      validateHttpOnlyUrl,
      ['HTTPS://portal.example'],
      ['invalidHttpOnlyUrlProtocolRequired'],
    ],
    ['a name of 32 bytes', maxSize(32), [repeated('a', 32), repeated('é', 16)], []],
    ['a name of 33 bytes', maxSize(32), [repeated('a', 33), `${repeated('a', 31)}é`], ['maxSize']],
    ['a number in range', getRangeValidation(1, 30), ['', null, 1, '30', '007'], []],
    ['a number out of range', getRangeValidation(1, 30), [0, 31, -1, 1.5, 'abc'], ['range']],
    ['a whole number', ({ value }) => validateWholeNumber(value), ['', 12, '1.0', '12abc'], []],
    ['a fraction', ({ value }) => validateWholeNumber(value), [1.5, '10.5'], ['decimalsNotAccepted']],
    ['a strong password', validateAdminPassword, ['Abcdefgh1!', 'Abcdefgh1`'], []],
    [
      'a weak password',
      validateAdminPassword,
      ['', 'Abcdefgh12', 'abcdefgh1!', 'ABCDEFGH1!', 'Abcdefghi!'],
      ['invalidAdminPassword'],
    ],
    [
      'a password with an unsupported character',
      validateAdminPassword,
      ['Abcdefgh1! ', 'Abcdéfgh1!'],
      ['invalidAdminPasswordSpecialCharacters'],
    ],
  ])('validates %s', (_, checks, values, errors) => {
    for (const value of values) expect([value, errorsOf(checks, value)]).toEqual([value, errors]);
  });

  it('reports invalid times in the 12-hour or 24-hour format of the locale', () => {
    const { time24hFormatValidator } = CustomValidators;
    for (const time of [null, '9:05', '09:05', '23:59']) expect(errorsOf(time24hFormatValidator, time)).toEqual([]);
    for (const time of ['', '24:00', '9:5', '12:00 PM'])
      expect(errorsOf(time24hFormatValidator, time)).toEqual(['invalidTimeHHMMA']);
    AppLocale.setLocale('de');
    expect(errorsOf(time24hFormatValidator, '24:00')).toEqual(['invalidTimeHHMM']);
    AppLocale.setLocale('en-us');
  });

  it.each([
    ['', 'required'],
    ['192.168.1', 'invalidIpV4Address'],
    ['192.168.1.20', 'duplicate-existing-dhcp-lease'],
    ['192.168.1.30', 'duplicate-existing-dhcp-reservation'],
    ['192.168.2.5', 'ip-address-not-in-subnet'],
    ['192.168.1.0', 'reserved-ip-address'],
    ['192.168.1.1', 'reserved-ip-address'],
    ['192.168.1.255', 'reserved-ip-address'],
    ['192.168.1.10', undefined],
    ['192.168.1.99', undefined],
  ])('validates the reservation of the IP address "%s": %s', (address, error) => {
    const held = (mac: string, ip?: string) => ({
      macAddress: new MacAddress(mac),
      ipAddress: ip ? new IpSubnet(ip) : undefined,
    });
    const subnet = new IpSubnet('192.168.1.0', NetmaskEnum.LENGTH_24);
    const settings = {
      netmask: subnet.netmask,
      ipReservations: [
        held('aa:aa:aa:aa:aa:aa', '192.168.1.10'),
        held('cc:cc:cc:cc:cc:cc', '192.168.1.30'),
        held('dd:dd:dd:dd:dd:dd'),
      ],
      isIpAddressInSubnet: (ip: IpSubnet) => subnet.overlap(ip),
    };
    // the first lease belongs to the client itself, although its MAC address is in upper case here
    const leases = [held('AA:AA:AA:AA:AA:AA', '192.168.1.10'), held('bb:bb:bb:bb:bb:bb', '192.168.1.20')];
    const errors = CustomValidators.validateDhcpIpReservation(
      new FormControl(address),
      settings,
      leases,
      'aa:aa:aa:aa:aa:aa',
    );
    expect(Object.keys(errors ?? {})[0]).toBe(error);
  });

  it('clears the error of one field when the other changes', () => {
    const [primary, secondary] = [new FormControl('a'), new FormControl('a')];
    primary.setAsyncValidators(CustomValidators.getDuplicateValueValidationAsync(secondary, 'same-as-secondary'));
    secondary.setAsyncValidators(CustomValidators.getDuplicateValueValidationAsync(primary, 'same-as-primary'));
    primary.updateValueAndValidity();
    secondary.updateValueAndValidity();
    expect([primary.errors, secondary.errors]).toEqual([{ 'same-as-secondary': true }, { 'same-as-primary': true }]);
    secondary.setValue('b');
    expect([primary.errors, secondary.errors]).toEqual([null, null]);
  });

  it('requires one control of a group to be on', () => {
    const controls = [new FormControl(false), new FormControl(false)];
    for (const control of controls)
      control.setAsyncValidators(CustomValidators.getMandatoryGroupValidationAsync(controls, 'none-on'));
    for (const control of controls) control.updateValueAndValidity();
    expect(controls.map(control => control.invalid)).toEqual([true, true]);
    controls[1].setValue(true);
    expect(controls.map(control => control.invalid)).toEqual([false, false]);
  });

  it('reports duplicates, but ignores the edited item and empty values', () => {
    const items = [
      { id: 1, name: 'Lab' },
      { id: 2, name: 'Shop' },
      { id: 3, name: '' },
    ];
    const check = CustomValidators.getCheckForDuplicateValueValidator(
      () => items,
      ({ id }) => id === 2,
      ({ name }) => name,
    );
    expect(['Lab', 'Shop', ''].map(name => errorsOf(check, name))).toEqual([['duplicate'], [], []]);
  });

  it('has a text for every error except the size in bytes, which the character counter shows', () => {
    const textOf = (key: string) =>
      key.split('.').reduce<unknown>((node, name) => (node as Record<string, unknown>)?.[name], texts);
    const keys = Object.values(CustomValidators.errorsMapping).filter(Boolean);
    expect(keys).toHaveLength(44);
    expect(keys.filter(key => !textOf(key))).toEqual([]);
    expect(CustomValidators.getErrorStr({ pattern: true, maxSize: {}, required: true })).toBe(
      'custom-validators.REQUIRED.str',
    );
    expect(CustomValidators.getErrorStr({ maxSize: {} })).toBe('');
    expect(CustomValidators.getEmailErrorStr({ invalidEmail: true, minlength: {} })).toBe(
      'custom-validators.email-error.min-length',
    );
  });

  it('inserts the numbers into the text of a limit', () => {
    const instant = (key: string, values?: object) =>
      key.includes('CHARACTERS_OVER')
        ? texts['custom-validators'].CHARACTERS_OVER.str
        : `${key} ${JSON.stringify(values)}`;
    const say = (errors: object) => CustomValidators.localizeAndReplace({ instant }, errors);
    expect(say({ maxlength: { requiredLength: 3, actualLength: 4 } })).toBe('1 character over.');
    expect(say({ maxlength: { requiredLength: 3, actualLength: 5 } })).toBe('2 characters over.');
    expect(say({ min: { min: 1 } })).toBe('custom-validators.MIN.str {"min":1}');
    expect(say({ minlength: { requiredLength: 8, actualLength: 1 } })).toContain('"min":8');
  });
});

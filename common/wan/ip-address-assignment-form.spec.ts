/*
 * Tests IpAddressAssignmentForm alone and inside DeviceConnectivityIpManagementForm, both opened
 * through the real FormEditionService. Each test starts from settings as the service sends them,
 * changes controls as a user would, and checks validity, messages or the data to save. A small
 * mutable object replaces CapabilitiesService, and the injector is configured anew before each
 * test. No translations are loaded, so ngx-translate returns the key itself and the expected
 * messages are keys.
 */
import { TestBed } from '@angular/core/testing';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { DeviceConnectivityIpManagementForm } from '@common/devices/device-connectivity-ip-management-form';
import { InventoryDevice } from '@common/devices/inventory-device';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { FormEditionService } from '@common/forms/form-edition.service';
import { DnsServersEnum } from '@common/networks/dns-servers-enum';
import { NetworkFormatterService } from '@common/networks/network-formatter.service';
import { provideTranslateService } from '@ngx-translate/core';

import { IpAddressAssignment } from './ip-address-assignment';
import {
  ExcludedIpAddressScopes,
  IpAddressAssignmentContext,
  IpAddressAssignmentForm,
} from './ip-address-assignment-form';
import { IpAssignmentSchemeEnum as Scheme } from './ip-assignment-scheme-enum';

/**
 * The stored static settings of most cases. secondaryDns is left out because it is optional.
 */
const STATIC = { ipAddress: '192.168.1.10', netmask: '255.255.255.0', ipGateway: '192.168.1.1', primaryDns: '1.1.1.1' };

describe('IP address forms', () => {
  // Injected by reference as the CapabilitiesService, so a test can change the flag after the
  // setup, and forms created later see it.
  const capabilities = { isGatewayConfigurationSupported: false };
  let service: FormEditionService;
  let dependencies: DependenciesService;

  beforeEach(() => {
    // The object outlives a single test, and the last test turns the flag on, so it has to be
    // reset here.
    capabilities.isGatewayConfigurationSupported = false;
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        DependenciesService,
        EditionStateService,
        FormEditionService,
        { provide: CapabilitiesService, useValue: capabilities },
        { provide: NetworkFormatterService, useValue: {} },
      ],
    });
    service = TestBed.inject(FormEditionService);
    dependencies = TestBed.inject(DependenciesService);
  });

  // Opens a form as a page would. By default no address is excluded and no warning is configured;
  // entries in `context` override these defaults because they are spread last.
  function open(
    body: ConstructorParameters<typeof IpAddressAssignment>[0],
    context: Partial<IpAddressAssignmentContext> = {},
  ) {
    const ipAddressAssignment = new IpAddressAssignment(body);
    const none = (): ExcludedIpAddressScopes => ({ ipAddresses: [], scopeType: 'ipAddress' });
    const all = {
      ipAddressAssignment,
      isNew: false,
      getExcludedIpAddressScopes: none,
      formErrorKeys: { invalidScopeAlreadyInUse: 'in use' },
      warningKeys: {},
      ...context,
    };
    return service.init(new IpAddressAssignmentForm(dependencies, all));
  }

  it.each([
    [{ ipGateway: '192.168.2.1' }, 'ip-address-assignment.errors.invalid-ip-different-subnet'],
    [{ ipAddress: '192.168.1.1' }, 'ip-address-assignment.errors.invalid-ip-different-than-gateway'],
    [{ ipAddress: '192.168.1.20' }, 'in use'],
    [{ ipAddress: '192.168.1.10' }, ''],
    [{ ipAddress: '192.168.1.21' }, ''],
    [{ ipAddress: '192.168.1.' }, ''],
    [
      { ipAddress: '192.168.1.1', netmask: NetmaskEnum.LENGTH_16 },
      'ip-address-assignment.errors.invalid-ip-different-than-gateway',
    ],
    [{ ipAddress: '172.16.0.5', ipGateway: '172.16.0.1' }, 'in use', 'subnet'],
    [{ ipAddress: '192.168.1.21' }, '', 'subnet'],
    [{ ipAddress: '10.0.0.2', ipGateway: '10.0.0.1', netmask: NetmaskEnum.LENGTH_8 }, 'in use', 'subnet'],
  ] as const)(
    'validate the static addresses %j: %s',
    (typed, error, scopeType: 'ipAddress' | 'subnet' = 'ipAddress') => {
      const taken = ['192.168.1.10', '192.168.1.20', '172.16.0.0', '10.1.2.3'].map(
        address => new IpSubnet(address, NetmaskEnum.LENGTH_24),
      );
      const form = open(
        { ipAssignmentScheme: 'static', staticIpConfig: STATIC },
        { getExcludedIpAddressScopes: () => ({ ipAddresses: taken, scopeType }) },
      );
      form.formGroup.controls.staticConfigFormGroup?.patchValue(typed);
      expect(form.getIpAddressAssignmentStaticFormGroupError()).toBe(error);
      // The incomplete address 192.168.1. gives no message for the group, but the validator of its
      // own control still makes the form invalid.
      expect(form.formGroup.valid).toBe(!error && typed.ipAddress !== '192.168.1.');
    },
  );

  it('validate and save the selected scheme, and keep the settings of the others', () => {
    const body = {
      ipAssignmentScheme: 'static',
      staticIpConfig: STATIC,
      dhcpConfig: { useStaticDns: true, primaryDns: '8.8.8.8' },
    };
    const form = open(body);
    const { ipAssignmentScheme, staticConfigFormGroup } = form.formGroup.controls;
    // Not an address, so the form must be invalid while the static scheme is selected, and valid
    // again once another scheme replaces it.
    staticConfigFormGroup?.patchValue({ ipAddress: 'half typ' });
    expect([form.formGroup.valid, Object.keys(form.formGroup.controls)]).toEqual([
      false,
      ['ipAssignmentScheme', 'staticConfigFormGroup'],
    ]);
    ipAssignmentScheme.setValue(Scheme.DHCP);
    // Read after the switch, because the DHCP group isn't among the controls while the static
    // scheme is selected.
    const dns = form.formGroup.controls.dhcpConfigFormGroup?.controls.dnsConfigFormGroup;
    expect([form.formGroup.valid, dns?.value.dnsServersFormGroup]).toEqual([
      true,
      { primaryDns: '8.8.8.8', secondaryDns: '' },
    ]);
    // An empty primary server is an error only with custom servers. Changing the mode to automatic
    // removes both server fields, and the error goes with them.
    dns?.controls.dnsServersFormGroup?.controls.primaryDns.setValue('');
    expect(form.formGroup.valid).toBe(false);
    dns?.controls.dnsServerAssignationMode.setValue(DnsServersEnum.AUTOMATIC);
    expect(form.formGroup.valid).toBe(true);
    const saveChanges = vi.fn();
    // Replaced before the submit, so that the data handed over for saving can be examined.
    form.saveChanges = saveChanges;
    service.onFormSubmit();
    expect(saveChanges.mock.lastCall?.[0].prepareData()).toMatchObject({
      ipAssignmentScheme: 'dhcp',
      dhcpConfig: { useStaticDns: false, primaryDns: '8.8.8.8' },
      staticIpConfig: STATIC,
    });
    // Selecting the static scheme again brings back the same controls, including the unfinished
    // text.
    ipAssignmentScheme.setValue(Scheme.STATIC);
    expect(form.formGroup.value.staticConfigFormGroup?.ipAddress).toBe('half typ');
    service.cancelEdition();
    // Cancelling restores the stored addresses. The netmask is expected as an enum member, because
    // the control holds the object and not the text from the body.
    expect(form.formGroup.value).toMatchObject({
      staticConfigFormGroup: { ...STATIC, netmask: NetmaskEnum.LENGTH_24 },
    });
  });

  // With limits, 14x0 is outside the range of 1280 to 1492, and 'too long' has 8 characters where
  // 5 are allowed. Without limits both are accepted, but an empty password is still an error,
  // because that rule doesn't depend on the limits.
  it.each([
    [true, { mtu: '14x0' }, ['range']],
    [true, { mtu: '' }, ['required']],
    [true, { username: 'too long' }, ['maxlength']],
    [true, { password: '' }, ['required']],
    [false, { mtu: '14x0', username: 'too long' }, []],
    [false, { password: '' }, ['required']],
  ])('apply the limits for PPPoE if the service sends them (%s): %j', (isLimited, typed, errors) => {
    const pppoeMetaData = isLimited
      ? { mtuRange: { min: 1280, max: 1492 }, maxUsernameLength: 5, maxPasswordLength: 5 }
      : undefined;
    const form = open(
      { ipAssignmentScheme: 'pppoe', pppoeConfig: { pppoeUsername: 'me', pppoePassword: 'xyz' } },
      { pppoeMetaData },
    );
    // Exists because the body selects PPPoE; for other schemes this would be undefined.
    const group = form.formGroup.controls.pppoeConfigFormGroup!;
    group.patchValue(typed);
    expect(Object.values(group.controls).flatMap(control => Object.keys(control.errors ?? {}))).toEqual(errors);
  });

  it('reject an address that another device uses', () => {
    const device = (id: string, staticIpAddress: string) =>
      new InventoryDevice({
        id,
        model: 'VA62W',
        capabilities: { wireless: id === 'ap' },
        managementIpAddress: {
          ipAssignmentScheme: 'static',
          staticIpAddress,
          staticIpAddressPrefixLength: 24,
          gatewayIpAddress: '10.0.0.1',
          dnsIpAddress: '1.1.1.1',
        },
      });
    // The edited device is also in the list of devices, as it would be in a real inventory, and
    // must not collide with its own address 10.0.0.5.
    const [ap, other] = [device('ap', '10.0.0.5'), device('switch', '10.0.0.6')];
    const form = service.init(new DeviceConnectivityIpManagementForm(dependencies, ap, [ap, other]));
    const { ipAddressAssignmentForm } = form;
    const address = ipAddressAssignmentForm.formGroup.get('staticConfigFormGroup.ipAddress')!;
    expect([form.formGroup.valid, ipAddressAssignmentForm.getIpAssignmentWarning()]).toEqual([true, '']);
    // Setting a value from code doesn't make a control dirty in Angular, and the warning is
    // displayed only for a dirty form.
    address.markAsDirty();
    address.setValue('10.0.0.6');
    expect(ipAddressAssignmentForm.getIpAddressAssignmentStaticFormGroupError()).toBe(
      'device-details.advanced-lan.device-scope-already-in-use',
    );
    expect(ipAddressAssignmentForm.getIpAssignmentWarning()).toBe('device-details.advanced-lan.change-warning');
    address.setValue('10.0.0.7');
    expect(form.getDataToSave().config.prepareData()).toMatchObject({
      managementIpAddress: { staticIpAddress: '10.0.0.7' },
    });
    ipAddressAssignmentForm.formGroup.controls.ipAssignmentScheme.setValue(Scheme.DHCP);
    expect(form.formGroup.valid).toBe(true);
    // Creates a new form at each call, because the selectable schemes are determined once, in the
    // constructor.
    const schemesOf = () =>
      new DeviceConnectivityIpManagementForm(dependencies, ap, []).ipAddressAssignmentForm.ipAssignmentSchemeItems.map(
        ({ value }) => value,
      );
    expect(schemesOf()).toEqual([Scheme.DHCP, Scheme.STATIC]);
    capabilities.isGatewayConfigurationSupported = true;
    expect(schemesOf()).toEqual([Scheme.PPPOE]);
  });
});

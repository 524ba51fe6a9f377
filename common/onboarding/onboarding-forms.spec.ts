import { TestBed } from '@angular/core/testing';
import { CapabilitiesService } from '@common/access/capabilities.service';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { AppLocale } from '@common/core/app-locale';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { FormEditionService } from '@common/forms/form-edition.service';
import { NetworkFormatterService } from '@common/networks/network-formatter.service';
import { SiteLocationSelection } from '@common/sites/site-location-selection';
import { ApiDeviceIgnoredReason } from '@common/wire/devices';
import { provideTranslateService } from '@ngx-translate/core';

import { AddDevicesForm } from './add-devices-form';
import { CreateSiteForm } from './create-site-form';
import { IgnoredPotentialDevice } from './ignored-potential-device';
import { PotentialDevice, PotentialDeviceReply } from './potential-device';
import { PotentialDeviceStack } from './potential-device-stack';
import { DeviceAddMethodEnum } from './step-names';

const siteDevices = (count: number, isUp = false) =>
  Array.from({ length: count }, () => ({ statusInfo: { isUp } }) as InventoryDevice);
const found = (id: string, capabilities: PotentialDeviceReply['capabilities'] = {}) =>
  new PotentialDevice({ id, serialNumber: id, capabilities });
const stack = (...ids: string[]) =>
  new PotentialDeviceStack({ availableDeviceStackId: 'stack', devices: ids.map(id => ({ id })) });

describe('forms for new devices and sites', () => {
  let service: FormEditionService;
  let dependencies: DependenciesService;

  beforeEach(() => {
    const capabilities = {
      maxDevicesNumber: 55,
      isOutdoorRegulatoryInstallation: false,
      isExtendOutdoorMeshSupported: true,
    };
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

  const open = (devices: InventoryDevice[] = []) =>
    service.init(new AddDevicesForm(dependencies, { siteDevices: devices }));

  it('search through a device that is online, and require a serial number without one', () => {
    const { stepSetupControls: automatic } = open([...siteDevices(1), ...siteDevices(1, true)]);
    expect([automatic.addDeviceSearchType.value, !!automatic.serialNumber, !!automatic.shouldExtendOutdoor]).toEqual([
      DeviceAddMethodEnum.AUTOMATIC,
      false,
      true,
    ]);
    const { stepSetupControls: manual } = open(siteDevices(1));
    expect([manual.addDeviceSearchType.value, !!manual.serialNumber, !!manual.shouldExtendOutdoor]).toEqual([
      DeviceAddMethodEnum.MANUAL,
      true,
      false,
    ]);
    manual.addDeviceSearchType.setValue(DeviceAddMethodEnum.BLE);
    expect(manual.serialNumber).toBeUndefined();
  });

  it.each([
    ['', false],
    ['V123', false],
    ['VNT0000001', true],
    ['a0b1c20d0e0f', true],
    ['A0:B1:C2:0D:0E:0F', true],
    ['https://example.com', false],
  ])('accept "%s" as the identifier of a device: %s', (text, isValid) => {
    const { serialNumber } = open().stepSetupControls;
    serialNumber!.setValue(text);
    expect(serialNumber!.valid).toBe(isValid);
  });

  it('count the members of a stack, and reject faulty devices and too many devices', () => {
    const form = open(siteDevices(50));
    const { devices } = form.stepSearchControls;
    const errorsOf = (...list: PotentialDevice[]) => (devices.setValue(list), devices.errors);
    const members = stack('a', 'b', 'c', 'd', 'e');
    expect(errorsOf()).toEqual({ required: true });
    expect(errorsOf(members)).toBeNull();
    expect(errorsOf(members, found('f'))).toEqual({ maxlength: { requiredLength: 55, actualLength: 56 } });
    form.maxDevicesNumber = 60;
    expect(devices.errors).toBeNull();
    expect(
      errorsOf(found('f'), ...IgnoredPotentialDevice.from({}, ApiDeviceIgnoredReason.DeviceAlreadyInASite)),
    ).toEqual({ 'invalid-detected-devices': true });
  });

  it('propose the only device of a new site as gateway, if it supports that role', () => {
    const router = found('router', { gatewayRoleSupport: true });
    const gateway = found('gateway', { gatewayRoleSupport: true, gatewayOnly: true });
    const gatewayOf = (form: AddDevicesForm, ...list: PotentialDevice[]) => (
      form.stepSearchControls.devices.setValue(list),
      [form.stepSearchControls.gateway?.value?.id, form.getDataToSave().gateway?.id]
    );
    const form = open();
    expect(gatewayOf(form, router)).toEqual(['router', 'router']);
    form.stepSearchControls.gateway!.setValue(undefined);
    expect(form.getDataToSave().gateway).toBeUndefined();
    expect(gatewayOf(form, router, found('other'))).toEqual([undefined, undefined]);
    expect(gatewayOf(form, router, gateway)).toEqual([undefined, 'gateway']);
    expect(gatewayOf(open(siteDevices(1)), router)).toEqual([undefined, undefined]);
  });

  it('create a site from its name, its location and the detected devices, if any', () => {
    const location = SiteLocationSelection.fromReply({
      address: { address: 'Pier 1', latitude: 1, longitude: 2 },
      addressTimezone: 'Europe/Paris',
      addressCountry: 'FR',
    });
    const form = service.init(new CreateSiteForm(dependencies, location));
    form.identification.siteName.setValue('Pier');
    form.addDevices.includeDiscoveredDevices.setValue(true);
    form.addDevicesForm.stepSearchControls.devices.setValue([stack('a', 'b'), found('c', { gatewayOnly: true })]);
    form.addDevicesForm.stepSetupControls.serialNumber!.setValue('VNT0000001');
    form.keepFoundDevices();
    expect(form.getDataToSave().prepareData()).toMatchObject({
      siteName: 'Pier',
      regulatoryDomain: 'FR',
      timezoneIana: 'Europe/Paris',
      deviceIds: ['a', 'b', 'c'],
      gatewayId: 'c',
    });

    form.addDevices.includeDiscoveredDevices.setValue(false);
    expect(form.getDataToSave().prepareData()).toMatchObject({ deviceIds: undefined, gatewayId: undefined });
    expect(form.addDevicesForm.stepSearchControls.devices.value).toEqual([]);

    form.setLocation(
      SiteLocationSelection.fromReply({ address: { address: 'Sea', latitude: 1, longitude: 2 }, addressCountry: 'FR' }),
    );
    expect(form.getDataToSave().prepareData().timezoneIana).toBe(AppLocale.getIanaTimezone());
  });
});

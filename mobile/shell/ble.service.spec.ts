import { TestBed } from '@angular/core/testing';
import { Logger } from '@common/core/logger';
import { BleOnboardingStateEnum } from '@common/onboarding/ble-onboarding-state-enum';
import { Advertisement, PhoneBluetooth } from '@mobile/native/phone-bluetooth';
import { PhonePermissions } from '@mobile/native/phone-permissions';
import { Subject } from 'rxjs';

import { BleService } from './ble.service';
import { PlatformService } from './platform.service';

const READY = '0RR912M-Pn!m*%O0ssI30s{mE';
const BOOTING = '0RRC22M-Pn!m*%O0ssI30s{mE';
const HIDDEN = '=mP)%2M-Pn!m*%O0ssI30s{mE';
const OTHER = '0RR912M`Vo!m*%O0ssI30s{mE';

describe('Bluetooth', () => {
  let air: Subject<Advertisement>;
  const permissions = { isGranted: vi.fn(), request: vi.fn() };
  const phone = {
    initialize: vi.fn(),
    isOn: vi.fn(),
    turnOn: vi.fn(),
    isLocationOn: vi.fn(),
    openLocationSettings: vi.fn(),
    scan: () => air,
  };

  function start(platform: { isIos?: boolean; isMobileOnBrowser?: boolean } = {}) {
    TestBed.configureTestingModule({
      providers: [
        { provide: PhoneBluetooth, useValue: phone },
        { provide: PhonePermissions, useValue: permissions },
        { provide: PlatformService, useValue: { isIos: false, isMobileOnBrowser: false, ...platform } },
        { provide: Logger, useValue: { error: vi.fn(), debug: vi.fn() } },
      ],
    });
    return TestBed.inject(BleService);
  }

  beforeEach(() => {
    air = new Subject();
    vi.resetAllMocks();
    permissions.isGranted.mockResolvedValue(true);
    permissions.request.mockResolvedValue(true);
    phone.initialize.mockResolvedValue(undefined);
    phone.isOn.mockResolvedValue(true);
    phone.isLocationOn.mockResolvedValue(true);
  });

  it('finds our devices, sorts them by signal strength and separates those with problems', () => {
    const service = start();
    const list = () =>
      service.detectedDevices.map(
        ({ bleMacAddress, bleRSSI }) => `${bleMacAddress.getFormattedStr().slice(-2)} ${bleRSSI}`,
      );
    service.startScan();
    air.next({ id: 'x', name: READY, rssi: -70 });
    air.next({ id: 'x', name: OTHER, rssi: -60 });
    air.next({ id: 'x', name: 'Headphones', rssi: -40 });
    air.next({ id: 'x', name: HIDDEN, rssi: -40 });
    air.next({ id: 'a0:b1:c2:00:00:01', rssi: -80 });
    air.next({ id: 'a0:b1:c2:00:00:02', rssi: -81 });
    air.next({ id: 'no address', rssi: -50 });
    air.next({ id: 'a0:b1:c2:00:00:03', rssi: -30 });
    expect(list()).toEqual(['10 -60', '0f -70', '03 -30', '01 -80']);
    air.next({ id: 'x', name: READY, rssi: -50 });
    expect(list()).toEqual(['0f -50', '10 -60', '03 -30', '01 -80']);

    air.next({ id: 'x', name: BOOTING, rssi: -50 });
    expect([list(), [...service.detectedDevicesWithIssues.keys()]]).toEqual([
      ['10 -60', '03 -30', '01 -80'],
      [BleOnboardingStateEnum.BOOTING],
    ]);
    air.next({ id: 'x', name: READY, rssi: -50 });
    expect([list().length, service.detectedDevicesWithIssues.size]).toEqual([4, 0]);

    service.stopScan();
    expect(air.observed).toBe(false);
    service.startScan();
    expect(list()).toEqual([]);
  });

  it.each([
    {
      about: 'a browser',
      platform: { isMobileOnBrowser: true },
      isOn: true,
      isLocationOn: true,
      allowed: [false, false, false, false],
    },
    {
      about: 'an iPhone',
      platform: { isIos: true },
      isOn: true,
      isLocationOn: true,
      allowed: [true, true, false, false],
    },
    {
      about: 'an iPhone without Bluetooth',
      platform: { isIos: true },
      isOn: false,
      isLocationOn: true,
      allowed: [false, false, false, false],
    },
    { about: 'Android', platform: {}, isOn: true, isLocationOn: true, allowed: [true, true, true, true] },
    {
      about: 'Android without location',
      platform: {},
      isOn: true,
      isLocationOn: false,
      allowed: [false, true, false, false],
    },
  ])('checks what a search may use: $about', async ({ platform, isOn, isLocationOn, allowed }) => {
    phone.isOn.mockResolvedValue(isOn);
    phone.isLocationOn.mockResolvedValue(isLocationOn);
    const service = start(platform);
    expect([
      await service.isBluetoothAllowed(),
      await service.allowBle(),
      await service.isLocationAllowed(),
      await service.allowLocation(),
    ]).toEqual(allowed);
  });

  it('asks the user to switch it on, but only on Android', async () => {
    phone.isOn.mockResolvedValueOnce(false);
    expect(await start().allowBle()).toBe(true);
    expect(phone.turnOn).toHaveBeenCalledOnce();
  });

  it('asks for permissions only after the user has read why', async () => {
    permissions.isGranted.mockResolvedValue(false);
    const service = start();
    expect([await service.isLocationAllowed(), await service.isBluetoothAllowed()]).toEqual([false, false]);
    expect(phone.initialize).not.toHaveBeenCalled();
    expect(permissions.request).not.toHaveBeenCalled();
    for (const permission of ['location', 'bluetooth']) {
      await (permission === 'location' ? service.allowLocation() : service.allowBle());
      expect(permissions.request).toHaveBeenLastCalledWith(permission);
    }
  });

  it('is not allowed without permission, nor while the adapter does not respond', async () => {
    phone.initialize.mockRejectedValueOnce(new Error('refused'));
    const service = start();
    expect(await service.isBluetoothAllowed()).toBe(false);
    vi.useFakeTimers();
    phone.isOn.mockReturnValue(new Promise(() => undefined));
    const answer = service.isBluetoothAllowed();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(await answer).toBe(false);
    vi.useRealTimers();
  });
});

import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';

import { Logger } from '@common/core/logger';
import { Phone } from '@mobile/native/phone';
import { PhoneApp } from '@mobile/native/phone-app';
import { PhoneDevice } from '@mobile/native/phone-device';

import { initializePlatform } from './initialize-platform';
import { PlatformService } from './platform.service';

function setUp(
  platforms: string[],
  osVersion = '',
  getInfo = () => Promise.resolve({ name: 'Vantrel', version: '3.2.1' }),
) {
  const logger = { info: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      { provide: Platform, useValue: { is: (name: string) => platforms.includes(name) } },
      { provide: Phone, useValue: { detect: () => Promise.resolve() } },
      { provide: PhoneApp, useValue: { getInfo } },
      { provide: PhoneDevice, useValue: { getFacts: () => Promise.resolve({ osVersion, uuid: 'uuid-1' }) } },
      { provide: Logger, useValue: logger },
    ],
  });
  return { service: TestBed.inject(PlatformService), logger };
}

describe('PlatformService', () => {
  it.each([
    {
      platforms: [],
      osVersion: '',
      isIos: false,
      mode: 'md',
      devicePlatform: 'web',
      isPrecise: false,
      uuid: undefined,
    },
    {
      platforms: ['hybrid'],
      osVersion: '12',
      isIos: false,
      mode: 'md',
      devicePlatform: 'mobile',
      isPrecise: true,
      uuid: 'uuid-1',
    },
    {
      platforms: ['hybrid'],
      osVersion: '11',
      isIos: false,
      mode: 'md',
      devicePlatform: 'mobile',
      isPrecise: false,
      uuid: 'uuid-1',
    },
    {
      platforms: ['hybrid'],
      osVersion: '8.1.0',
      isIos: false,
      mode: 'md',
      devicePlatform: 'mobile',
      isPrecise: false,
      uuid: 'uuid-1',
    },
    {
      platforms: ['hybrid', 'ios'],
      osVersion: '17.2',
      isIos: true,
      mode: 'ios',
      devicePlatform: 'mobile',
      isPrecise: false,
      uuid: 'uuid-1',
    },
  ])(
    'detects $platforms with version "$osVersion"',
    async ({ platforms, osVersion, isIos, mode, devicePlatform, isPrecise, uuid }) => {
      const { service } = setUp(platforms, osVersion);
      await service.init();
      expect([service.isIos, service.isAndroid, service.getMode(), service.getDevicePlatform()]).toEqual([
        isIos,
        !isIos,
        mode,
        devicePlatform,
      ]);
      expect([service.isPreciseLocationDevice, service.usesCustomSplashScreen(), service.getDeviceUUID()]).toEqual([
        isPrecise,
        !isPrecise,
        uuid,
      ]);
    },
  );

  it('opens the logging session, and starts all the same when the application information cannot be read', async () => {
    const { logger } = setUp(['hybrid'], '14');
    await TestBed.runInInjectionContext(initializePlatform);
    await vi.waitFor(() => expect(logger.info).toHaveBeenCalledWith('New logging session: mobile  + 3.2.1'));

    TestBed.resetTestingModule();
    const silent = setUp(['hybrid'], '14', () => Promise.reject(new Error('no bridge')));
    await TestBed.runInInjectionContext(initializePlatform);
    expect(silent.service.isMobileOnDevice).toBe(true);
    expect(silent.service.getAppName()).toBeUndefined();
  });
});

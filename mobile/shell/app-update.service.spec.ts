import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';

import { CapabilitiesService } from '@common/access/capabilities.service';
import { AlertList } from '@common/alerts/alert-list';
import { AlertTypeEnum } from '@common/alerts/alert-type-enum';
import { WhiteLabellingEnum } from '@common/backend/white-labelling-enum';
import { Logger } from '@common/core/logger';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { PhoneStorage } from '@mobile/native/phone-storage';
import { AppStoreInfo, AppUpdateAvailability, AppUpdateResultCode, PhoneStore } from '@mobile/native/phone-store';

import { AppUpdateService } from './app-update.service';
import { PlatformService } from './platform.service';

const { UPDATE_AVAILABLE, UPDATE_NOT_AVAILABLE } = AppUpdateAvailability;
const RELEASED = Date.UTC(2024, 4, 1, 10) / 1000;

describe('AppUpdateService', () => {
  let stored: Record<string, unknown>;
  const opened: string[] = [];

  function start(info: Partial<AppStoreInfo> | undefined, platform: Partial<PlatformService> = {}) {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        {
          provide: PlatformService,
          useValue: { init: () => Promise.resolve(), isIos: false, isMobileOnDevice: true, ...platform },
        },
        { provide: Logger, useValue: { debug: () => undefined } },
        {
          provide: PhoneStore,
          useValue: {
            getInfo: async () => info ?? Promise.reject(new Error('no store')),
            updateNow: async () => AppUpdateResultCode.OK,
            open: async () => opened.push('store'),
          },
        },
        {
          provide: CapabilitiesService,
          useValue: { isSitePartiallyCompatible: true, isCapabilitiesInitializedObservable: () => of(true) },
        },
        { provide: PhoneBrowser, useValue: { open: (address: string) => opened.push(address) } },
        {
          provide: PhoneStorage,
          useValue: {
            get: async (key: string) => stored[key],
            set: async (key: string, value: unknown) => (stored[key] = value),
            remove: async (key: string) => delete stored[key],
          },
        },
      ],
    });
    return TestBed.inject(AppUpdateService);
  }

  beforeEach(() => {
    stored = {};
    opened.length = 0;
    AlertList.setPersistentAlert(undefined);
  });

  it('announces each version once, and raises its alert at every start', async () => {
    const offer = {
      updateAvailability: UPDATE_AVAILABLE,
      availableVersionName: '3.3.0',
      availableVersionReleaseDate: '2024-05-01T10:00:00',
    };
    let service = start(offer);
    await service.init();
    expect(service.isNotificationNeeded()).toBe(true);
    expect(stored).toMatchObject({ appUpdateData: { raisedTime: RELEASED, availableVersion: '3.3.0' } });
    const [alert] = new AlertList([]).getSortedAlertList();
    expect([alert.type, alert.raisedTime.getEpochTime()]).toEqual([AlertTypeEnum.NEW_APP_AVAILABLE, RELEASED]);

    // the application was closed before it could notify the user
    service = start(offer);
    await service.init();
    expect(service.isNotificationNeeded()).toBe(true);
    await service.setNotified();

    service = start({ ...offer, availableVersionReleaseDate: undefined });
    await service.init();
    expect([service.isNotificationNeeded(), service.getAvailableVersionReleaseDate()]).toEqual([false, RELEASED]);

    service = start({ ...offer, availableVersionName: '3.4.0' });
    await service.init();
    expect(service.isNotificationNeeded()).toBe(true);

    service = start({ updateAvailability: UPDATE_NOT_AVAILABLE });
    await service.init();
    expect([service.isAppUpdateAvailable(), stored]).toEqual([false, {}]);
  });

  it('does not announce a version again after a start without the store', async () => {
    const offer = { updateAvailability: UPDATE_AVAILABLE, availableVersionName: '3.3.0' };
    let service = start(offer);
    await service.init();
    await service.setNotified();

    service = start(undefined);
    await service.init();
    service.checkSiteAppUpdate();
    await vi.waitFor(() => expect(service.getAppUpdateAlert()).toBeDefined());

    service = start(offer);
    await service.init();
    expect(service.isNotificationNeeded()).toBe(false);
  });

  it('distinguishes versions by their codes if the store sends no names', async () => {
    for (const [availableVersionCode, isNew] of [
      ['33', true],
      ['33', false],
      ['34', true],
    ] as const) {
      const service = start({ updateAvailability: UPDATE_AVAILABLE, availableVersionCode });
      await service.init();
      expect(service.isNotificationNeeded()).toBe(isNew);
      await service.setNotified();
    }
  });

  it('does not delay the start if the store does not respond', async () => {
    vi.useFakeTimers();
    const service = start({});
    TestBed.inject(PhoneStore).getInfo = () => new Promise(() => undefined);
    const started = service.init();
    await vi.advanceTimersByTimeAsync(5_000);
    vi.useRealTimers();
    await started;
    expect(service.isAppUpdateAvailable()).toBe(false);
  });

  it.each([
    {
      where: 'an iPhone',
      info: { updateAvailability: UPDATE_AVAILABLE },
      isIos: true,
      isAvailable: true,
      canUpdateNow: false,
      goesTo: WhiteLabellingEnum.VANTREL.getAppStoreIosUrl(),
    },
    {
      where: 'an Android phone',
      info: { updateAvailability: UPDATE_AVAILABLE },
      isIos: false,
      isAvailable: true,
      canUpdateNow: true,
      goesTo: 'store',
    },
    {
      where: 'a phone without a store',
      info: undefined,
      isIos: false,
      isAvailable: false,
      canUpdateNow: false,
      goesTo: WhiteLabellingEnum.VANTREL.getAppStoreAndroidUrl(),
    },
  ])('on $where', async ({ info, isIos, isAvailable, canUpdateNow, goesTo }) => {
    const service = start(info, { isIos });
    await service.init();
    expect(service.isAppUpdateAvailable()).toBe(isAvailable);
    expect(await service.performImmediateUpdateAttempt()).toBe(canUpdateNow);
    await service.goToAppStore();
    expect(opened).toEqual([goesTo]);
  });
});

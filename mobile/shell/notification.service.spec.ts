import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { BehaviorSubject, map, of, Subject } from 'rxjs';

import { TessupClientService } from '@common/account/tessup-client.service';
import { SecurityService } from '@common/backend/security.service';
import { Logger } from '@common/core/logger';
import { LocalNotification, PhoneLocalNotifications } from '@mobile/native/phone-local-notifications';
import { PhoneNetwork } from '@mobile/native/phone-network';
import { PhonePush, Push, PushData } from '@mobile/native/phone-push';

import { AppUpdateService } from './app-update.service';
import { MobileDeviceService } from './mobile-device.service';
import { NotificationService } from './notification.service';
import { PlatformService } from './platform.service';

describe('NotificationService', () => {
  let refreshToken: BehaviorSubject<string>;
  let isConnected: Subject<boolean>;
  let registered: Subject<string>;
  let received: Subject<Push>;
  let tapped: Subject<Push>;
  let localTapped: Subject<unknown>;
  let scheduled: LocalNotification[];
  let sent: unknown[];
  let visited: unknown[];
  let logged: string[];
  let registrations: string[];
  const goToAppStore = vi.fn(async () => undefined);
  const setNotified = vi.fn(async () => undefined);
  const settle = () => new Promise(resolve => setTimeout(resolve));
  const getToasts = () => [...document.querySelectorAll<HTMLElement>('app-notification-toast button')];

  async function start({ isIos = false, permission = 'granted', isNotificationNeeded = false } = {}) {
    const log = (text: string) => logged.push(text);
    TestBed.configureTestingModule({
      providers: [
        { provide: PlatformService, useValue: { isMobileOnBrowser: false, isIos, isAndroid: !isIos } },
        {
          provide: PhonePush,
          useValue: {
            registered,
            received,
            tapped,
            registrationFailed: of(),
            requestPermission: async () => permission,
            register: async () => void registrations.push('on'),
            unregister: async () => void registrations.push('off'),
            getMessagingToken: async () => 'messaging-token',
          },
        },
        { provide: PhoneNetwork, useValue: { isConnected } },
        {
          provide: PhoneLocalNotifications,
          useValue: {
            tapped: localTapped,
            schedule: async (notification: LocalNotification) => scheduled.push(notification),
          },
        },
        {
          provide: AppUpdateService,
          useValue: { isNotificationNeeded: () => isNotificationNeeded, setNotified, goToAppStore },
        },
        { provide: MobileDeviceService, useValue: { createMobileDevice: async (token: string) => ({ token }) } },
        {
          provide: SecurityService,
          useValue: {
            getRefreshToken: () => of(refreshToken.value),
            isLoggedInObservable: () => refreshToken.pipe(map(token => !!token)),
          },
        },
        {
          provide: TessupClientService,
          useValue: {
            setFcmRegistrationToken: (device: unknown) => {
              sent.push(device);
              return of({});
            },
          },
        },
        provideTranslateService(),
        {
          provide: NavController,
          useValue: {
            navigateRoot: async (address: string, options?: { queryParams: object }) =>
              visited.push(options ? [address, options.queryParams] : address),
          },
        },
        { provide: Logger, useValue: { debug: log, info: log, error: log } },
      ],
    });
    await TestBed.inject(NotificationService).init();
  }

  beforeEach(() => {
    refreshToken = new BehaviorSubject('');
    isConnected = new Subject();
    registered = new Subject();
    received = new Subject();
    tapped = new Subject();
    localTapped = new Subject();
    goToAppStore.mockClear();
    setNotified.mockClear();
    document.body.append(document.createElement('ion-app'));
    scheduled = [];
    sent = [];
    visited = [];
    logged = [];
    registrations = [];
  });

  afterEach(() => document.querySelector('ion-app')!.remove());

  it.each([
    { isIos: false, token: 'own-token' },
    { isIos: true, token: 'messaging-token' },
  ])(
    'sends the token of the current sign-in, never an earlier one, and logs none (iOS: $isIos)',
    async ({ isIos, token }) => {
      await start({ isIos });
      for (const person of ['', 'first', '', 'second']) {
        refreshToken.next(person);
        await settle();
        expect(sent).toEqual([]);
        registered.next('own-token');
        await settle();
        expect(sent.splice(0)).toEqual(person ? [{ token }] : []);
      }
      expect(logged.filter(text => text.includes('-token'))).toEqual([]);
    },
  );

  it.each<[PushData, string]>([
    [{ site_id: 's/1', alert_id: 'a 1' }, '/site/s%2F1/alert-details/a%201'],
    [{ site_id: 's1' }, '/site/s1/alerts-list'],
    [{ alert_id: 'a9' }, '/administration/alerts/a9'],
  ])('opens %o at %s, after signing in if necessary', async (data, path) => {
    await start();
    tapped.next({ data });
    await settle();
    refreshToken.next('held');
    localTapped.next(data);
    await settle();
    expect(visited).toEqual([['/login', { redirectUrl: path }], path]);
  });

  it('shows a push that arrives while the application is open, and combines those of one site', async () => {
    await start();
    refreshToken.next('held');
    received.next({ title: 'Offline', body: 'One', data: { site_id: 's1', alert_id: 'a1' } });
    await settle();
    received.next({ data: { site_id: 's1', alert_id: 'a2', title: 'Offline', body: 'Two' } });
    await settle();
    expect(scheduled.map(({ title, body }) => [title, body])).toEqual([
      ['Offline', 'One'],
      ['Offline', 'Two'],
    ]);
    expect(scheduled[1].id).toBeGreaterThan(scheduled[0].id);
    TestBed.tick();
    const [toast, ...others] = getToasts();
    const texts = [...toast.querySelectorAll('.title, .label')].map(({ textContent }) => textContent);
    expect([texts, others]).toEqual([['notification-settings.multiple-notifications', 'Two'], []]);

    toast.click();
    await settle();
    expect([visited, getToasts()]).toEqual([['/site/s1/alert-details/a2'], []]);
  });

  it('leaves the focus and the taps to the page below a push, which disappears by itself', async () => {
    const field = document.createElement('input');
    document.querySelector('ion-app')!.append(field);
    field.focus();
    await start();
    refreshToken.next('held');
    const receive = async () => {
      received.next({ data: { site_id: 's1', title: 'Offline' } });
      await vi.advanceTimersByTimeAsync(0);
      expect([getToasts().length, document.activeElement]).toEqual([1, field]);
    };
    vi.useFakeTimers();
    await receive();
    await vi.advanceTimersByTimeAsync(15_000);
    expect(getToasts()).toEqual([]);
    await receive();
    vi.useRealTimers();
    field.click();
    expect([getToasts(), visited]).toEqual([[], []]);
  });

  it('lets iOS show the notification', async () => {
    await start({ isIos: true });
    refreshToken.next('held');
    received.next({ data: { site_id: 's1', title: 'Offline' } });
    await settle();
    expect([scheduled.length, getToasts().length]).toEqual([1, 0]);
  });

  it('receives no notifications while no user is signed in', async () => {
    await start();
    for (const person of ['first', '']) {
      refreshToken.next(person);
      received.next({ data: { site_id: 's1', title: 'Offline' } });
      await settle();
    }
    expect([registrations, scheduled.length]).toEqual([['off', 'on', 'off'], 1]);

    // the phone is unregistered again when the connection is back, because the first attempt may have failed
    for (const isBack of [false, true]) isConnected.next(isBack);
    refreshToken.next('second');
    isConnected.next(true);
    await settle();
    expect(registrations).toEqual(['off', 'on', 'off', 'off', 'on']);
  });

  it('announces a new version, and opens the store', async () => {
    await start({ isNotificationNeeded: true });
    expect([scheduled.length, getToasts().length]).toEqual([1, 1]);
    expect(setNotified).toHaveBeenCalledOnce();
    localTapped.next(scheduled[0].extra);
    await settle();
    expect(goToAppStore).toHaveBeenCalledOnce();
  });

  it('does nothing more without the permission', async () => {
    await start({ permission: 'denied', isNotificationNeeded: true });
    expect([scheduled.length, registered.observed, logged]).toEqual([
      0,
      false,
      ['User denied local notifications. PushNotifications::denied'],
    ]);
  });
});

import { HttpErrorResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { ConnectivityService } from '@common/backend/connectivity.service';
import { NotAppliedError } from '@common/backend/lost-response';
import { Logger } from '@common/core/logger';
import { DeviceSearchStepEnum } from '@common/onboarding/step-names';
import { NavController } from '@ionic/angular/nav-controller';
import { BleService } from '@mobile/shell/ble.service';
import { PlatformService } from '@mobile/shell/platform.service';
import { provideTranslateService } from '@ngx-translate/core';
import { firstValueFrom, lastValueFrom, of, Subject, switchMap, throwError, timer } from 'rxjs';

import { MobileStepBaseService } from './mobile-step-base.service';
import { OpenWizard } from './open-wizard';
import { permissionSteps } from './permission-steps';

@Injectable()
class Search extends MobileStepBaseService {
  protected initSteps() {
    this.addStep({ step: DeviceSearchStepEnum.SEARCH_DEVICE, routePath: '/search' });
    for (const step of permissionSteps('', { location: '', bluetooth: '' })) this.addStep(step);
    this.addStep({ step: DeviceSearchStepEnum.REVIEW_DEVICE, routePath: '/review' });
  }

  protected clearCache() {}
}

it.each([
  { about: 'a search by serial number', isAutomatic: false, visited: ['/review'] },
  { about: 'a Bluetooth search with all permissions', location: true, bluetooth: true, visited: ['/review'] },
  {
    about: 'a Bluetooth search on Android without Bluetooth',
    location: true,
    visited: ['/enable-bluetooth', '/search'],
  },
  { about: 'a Bluetooth search on Android without location', visited: ['/enable-location', '/search'] },
  {
    about: 'a Bluetooth search on an iPhone without Bluetooth',
    isIos: true,
    visited: ['/enable-bluetooth', '/search'],
  },
])(
  '$about opens $visited',
  async ({ isAutomatic = true, isIos = false, location = false, bluetooth = false, visited }) => {
    let address = '';
    const navigate = async (path: string) => !!(address = path);
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        Search,
        OpenWizard,
        { provide: Logger, useValue: {} },
        { provide: NavController, useValue: { navigateForward: navigate, navigateBack: navigate } },
        { provide: PlatformService, useValue: { isIos } },
        {
          provide: BleService,
          useValue: {
            isAutomaticSearchRequested: true,
            isLocationAllowed: async () => location,
            isBluetoothAllowed: async () => bluetooth,
          },
        },
      ],
    });
    const search = TestBed.inject(Search);
    const bleService = TestBed.inject(BleService);
    search.init(DeviceSearchStepEnum.SEARCH_DEVICE);
    expect(bleService.isAutomaticSearchRequested, 'resets the request of another wizard').toBe(false);
    bleService.isAutomaticSearchRequested = isAutomatic;
    for (const path of visited) {
      await search.nextStep();
      expect(address).toBe(path);
    }
  },
);

it('opens the search by serial number if the user chooses it while Bluetooth is starting', async () => {
  const visited: string[] = [];
  const bluetooth = new Subject<boolean>();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      Search,
      OpenWizard,
      { provide: NavController, useValue: { navigateForward: async (path: string) => !!visited.push(path) } },
      { provide: PlatformService, useValue: { isIos: true } },
      { provide: BleService, useValue: { isBluetoothAllowed: () => firstValueFrom(bluetooth) } },
    ],
  });
  const search = TestBed.inject(Search);
  const bleService = TestBed.inject(BleService);
  search.init(DeviceSearchStepEnum.SEARCH_DEVICE);
  bleService.isAutomaticSearchRequested = true;
  const automaticSearch = search.nextStep();
  bleService.isAutomaticSearchRequested = false;
  await search.nextStep();
  bluetooth.next(false);
  await automaticSearch;
  expect(visited).toEqual(['/review']);
});

const LOST = new HttpErrorResponse({ status: 0 });
const REFUSED = new HttpErrorResponse({ status: 409 });

afterEach(() => {
  vi.useRealTimers();
});

it.each([
  { about: 'succeeds a few seconds after its response was lost', doneAfterMs: 4_000, outcome: 'site', sent: 1 },
  { about: 'succeeds before the second attempt', doneAfterMs: 18_000, outcome: 'site', sent: 1 },
  { about: 'succeeds during the second attempt', doneAfterMs: 20_500, outcome: 'site', sent: 2 },
  { about: 'fails', outcome: REFUSED, sent: 2 },
  { about: 'fails, and the phone is offline then', isOffline: true, outcome: 'offline', sent: 1 },
  { about: 'gets no response, and the connection stays lost', outcome: LOST, sent: 1 },
])('does nothing twice if the first request $about', async ({ doneAfterMs = Infinity, isOffline, outcome, sent }) => {
  vi.useFakeTimers();
  const fail = (error: unknown) => throwError(() => error);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      Search,
      OpenWizard,
      { provide: NavController, useValue: {} },
      { provide: PlatformService, useValue: {} },
      { provide: BleService, useValue: {} },
      { provide: ConnectivityIssueService, useValue: { handleActionError: fail } },
      { provide: ConnectivityService, useValue: { requireConnection: () => (isOffline ? fail('offline') : of(1)) } },
    ],
  });
  const responses = [LOST, REFUSED];
  const request = timer(1_000).pipe(switchMap(() => fail(responses.shift())));
  const doneAt = performance.now() + doneAfterMs;
  const findResult = () => (outcome === LOST ? fail(LOST) : of(performance.now() < doneAt ? undefined : 'site'));
  const attempt = async () => {
    const result = lastValueFrom(TestBed.inject(Search)['sendOnce']<unknown>(request, findResult)).catch(
      error => error,
    );
    await vi.advanceTimersByTimeAsync(20_000);
    return result;
  };
  let result = await attempt();
  if (result instanceof NotAppliedError) result = await attempt();
  expect([result, 2 - responses.length]).toEqual([outcome, sent]);
});

import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NavigationCancel, NavigationEnd, NavigationStart, Router } from '@angular/router';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { InterruptedWritesService } from '@common/backend/interrupted-writes.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { RequestDeniedError } from '@common/backend/request-denied-error';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, delay, NEVER, Observable, of, Subject, switchMap, throwError, timer } from 'rxjs';

import { LoadingSpinnerService } from './loading-spinner.service';
import { SubmitService } from './submit.service';

describe('SubmitService', () => {
  const navController = { pop: vi.fn(), navigateBack: vi.fn() };
  const spinner = { present: vi.fn(), dismiss: vi.fn() };
  const notifications = { showNotification: vi.fn(), hideNotification: vi.fn() };
  const router = { url: '/editor', events: new Subject<unknown>(), currentNavigation: vi.fn() };
  const SAVE_FAILED = 'network-overview.save-failed';
  const name = 'Lobby';
  const backTo = '/list';
  let service: SubmitService;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.resetAllMocks();
    router.url = '/editor';
    TestBed.configureTestingModule({
      providers: [
        { provide: NavController, useValue: navController },
        { provide: LoadingSpinnerService, useValue: spinner },
        { provide: NotificationDisplayService, useValue: notifications },
        { provide: Router, useValue: router },
        { provide: Logger, useValue: { error: vi.fn() } },
      ],
    });
    service = TestBed.inject(SubmitService);
    // there is no previous page, as after a reload
    navController.pop.mockResolvedValue(false);
  });
  afterEach(() => vi.useRealTimers());

  const goTo = (url: string) => {
    router.events.next(new NavigationStart(1, url));
    router.url = url;
  };
  const refused = throwError(() => new HttpErrorResponse({ status: 409 }));
  const lost = throwError(() => new HttpErrorResponse({ status: 0 }));
  const reported = lost.pipe(
    catchError((error: unknown) => TestBed.inject(ConnectivityIssueService).handleUpdateError(error)),
  );

  it.each<[string, Observable<unknown>, boolean, number]>([
    ['that succeeds', of({}), true, 0],
    ['that is refused', refused, false, 1],
    ['without a response, which the repository has reported', reported, false, 0],
    ['that was never sent, because a read before it failed', lost, false, 1],
  ])('leaves the page only after a request %s', async (_, request, hasLeft, messages) => {
    const sent = service.submitAndGoBack({ request, name, reload: () => NEVER, backTo });
    await vi.advanceTimersByTimeAsync(10_000);
    expect([
      await sent,
      navController.navigateBack.mock.calls,
      notifications.showNotification.mock.calls.length,
    ]).toEqual([hasLeft, hasLeft ? [['/list']] : [], messages]);
    expect(spinner.dismiss).toHaveBeenCalledOnce();
  });

  describe('on a page', () => {
    let page: HTMLElement;
    const isLocked = () => page.querySelector('input')!.matches('[inert]');

    beforeEach(() => {
      document.body.innerHTML =
        '<ion-router-outlet><div class="ion-page"><ion-content><input></ion-content></div></ion-router-outlet>';
      page = document.querySelector('.ion-page')!;
    });
    afterEach(() => (document.body.innerHTML = ''));

    it('disables the page after the connection is lost, until the result is known', async () => {
      const response = new Subject();
      const sent = service.submitAndGoBack({ request: response, name, backTo });
      await vi.advanceTimersByTimeAsync(0);
      expect(isLocked()).toBe(false);
      TestBed.inject(InterruptedWritesService).interruption.next();
      expect(isLocked()).toBe(true);
      expect(await service.submitAndGoBack({ request: of(1), name, backTo })).toBe(false);
      expect(notifications.showNotification.mock.lastCall?.[0].messageKey).toBe('interrupted-write.waiting');
      response.error(new HttpErrorResponse({ status: 409 }));
      expect([await sent, isLocked()]).toEqual([false, false]);
    });

    it.each([
      ['on return, if it was saved while the user was elsewhere', false],
      ['once it is saved, if the user has returned, and sends nothing again until then', true],
    ])('is left %s', async (_, isBack) => {
      const response = new Subject();
      const sent = service.submitAndGoBack({ request: response, name, backTo });
      await vi.advanceTimersByTimeAsync(0);
      goTo('/elsewhere');
      if (isBack) goTo('/editor');
      page.classList.toggle('ion-page-hidden', !isBack);
      if (isBack) expect(await service.submitAndGoBack({ request: of(1), name, backTo })).toBe(false);
      response.next(1);
      await sent;
      expect(navController.pop).toHaveBeenCalledTimes(isBack ? 1 : 0);
      page.dispatchEvent(new CustomEvent('ionViewDidEnter'));
      expect(navController.pop).toHaveBeenCalledOnce();
    });

    it.each([
      ["doesn't interrupt a user who is opening another page", new NavigationEnd(1, '/list', '/list'), 0],
      ['closes the page if the navigation to the other page is cancelled', new NavigationCancel(1, '/list', ''), 1],
    ])('%s', async (_, outcome, closed) => {
      const response = new Subject();
      const sent = service.submitAndGoBack({ request: response, name, backTo });
      await vi.advanceTimersByTimeAsync(0);
      router.currentNavigation.mockReturnValue({});
      router.events.next(new NavigationStart(1, '/list'));
      response.next(1);
      await vi.advanceTimersByTimeAsync(0);
      expect(navController.pop).not.toHaveBeenCalled();

      router.currentNavigation.mockReturnValue(null);
      // the page stays visible during the transition
      if (outcome instanceof NavigationEnd) router.url = outcome.url;
      router.events.next(outcome);
      await sent;
      expect(navController.pop).toHaveBeenCalledTimes(closed);
    });
  });

  it('sends once, however often the button is tapped', async () => {
    const subscribed = vi.fn();
    const request = new Observable(subscriber => {
      subscribed();
      setTimeout(() => subscriber.next(1), 1_000);
    });
    const first = service.submitAndGoBack({ request, name, backTo });
    expect(await service.submitAndGoBack({ request, name, backTo })).toBe(false);
    await vi.advanceTimersByTimeAsync(1_000);
    expect([await first, subscribed.mock.calls.length, navController.pop.mock.calls.length]).toEqual([true, 1, 1]);
  });

  const NOT_SAVED = 'device-details.not-saved';
  const forbidden = throwError(() => new RequestDeniedError());

  it.each<[string, string[], Observable<unknown>, string[], string | undefined]>([
    ['on the page', [], of({}), [backTo], undefined],
    ['on the page, after a failure', [], refused, [], SAVE_FAILED],
    ['elsewhere', ['/elsewhere'], of({}), [], undefined],
    ['elsewhere, after a failure', ['/elsewhere'], refused, [], NOT_SAVED],
    ['on a page that was opened anew at the same address', ['/list', '/editor'], of({}), [], undefined],
    ['there after a failure', ['/list', '/editor'], refused, [], NOT_SAVED],
    ['who has been redirected to the login page', ['/login'], forbidden, [], undefined],
  ])('navigates and reports the result correctly for a user %s', async (_, ways, outcome, left, told) => {
    const sent = service.submitAndGoBack({ request: timer(1_000).pipe(switchMap(() => outcome)), name, backTo });
    await vi.advanceTimersByTimeAsync(500);
    ways.forEach(goTo);
    await vi.advanceTimersByTimeAsync(500);
    await sent;
    expect([
      navController.navigateBack.mock.calls.flat(),
      notifications.showNotification.mock.lastCall?.[0].messageKey,
    ]).toEqual([left, told]);
  });

  it('closes a wizard from any of its steps, and leaves a page after a failure if requested', async () => {
    router.url = '/wizard/last';
    const leave = vi.fn();
    const sent = service.submitAndGoBack({ request: of(1).pipe(delay(1_000)), name, leave });
    await vi.advanceTimersByTimeAsync(500);
    goTo('/wizard/first');
    await vi.advanceTimersByTimeAsync(500);
    await sent;
    await service.submitAndGoBack({ request: refused, name, backTo, goesBackOnFailure: true });
    expect([leave.mock.calls.length, navController.navigateBack.mock.calls]).toEqual([1, [[backTo]]]);
  });

  it.each([{ backTo }, { staysOpen: true as const }])(
    'does not block the next page while a request is pending: %o',
    async way => {
      expect(await service.submitAndGoBack({ request: of(1), name, ...way })).toBe(true);
      expect(navController.pop).toHaveBeenCalledTimes('backTo' in way ? 1 : 0);
      void service.submitAndGoBack({ request: NEVER, name, ...way });
      await vi.advanceTimersByTimeAsync(0);
      goTo('/other');
      expect(await service.submitAndGoBack({ request: of(1), name, ...way })).toBe(true);
    },
  );

  it('does not reload data if the user has opened another site', async () => {
    const site = TestBed.inject(SelectedSiteService);
    site.setSelected({ id: 'first' });
    const reload = vi.fn(() => of(true));
    const sent = service.submitAndGoBack({ request: of(1).pipe(delay(1_000)), name, backTo, reload });
    await vi.advanceTimersByTimeAsync(500);
    site.setSelected({ id: 'second' });
    await vi.advanceTimersByTimeAsync(500);
    expect([await sent, reload.mock.calls.length]).toEqual([true, 0]);
  });

  it.each<[string, Observable<string>, string | undefined, string | undefined]>([
    ['is still there', of('known').pipe(delay(1_000)), undefined, 'known'],
    ['has gone elsewhere', of('known').pipe(delay(1_000)), '/elsewhere', undefined],
    ['has waited as long as for any request', NEVER, undefined, undefined],
  ])('loads the data for a dialog, for a user who %s', async (_, reading, way, known) => {
    const read = service.loadWithSpinner(reading);
    expect(spinner.present).toHaveBeenCalledOnce();
    await vi.advanceTimersByTimeAsync(500);
    if (way) goTo(way);
    await vi.advanceTimersByTimeAsync(20_000);
    expect([await read, spinner.dismiss.mock.calls.length]).toEqual([known, way ? 0 : 1]);
  });
});

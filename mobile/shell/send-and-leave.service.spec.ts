import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { NEVER, Observable, of, throwError } from 'rxjs';

import { LoadingSpinnerService } from './loading-spinner.service';
import { SendAndLeaveService } from './send-and-leave.service';

describe('Sending what was edited', () => {
  const navController = { pop: vi.fn(), navigateBack: vi.fn() };
  const spinner = { present: vi.fn(), dismiss: vi.fn() };
  const notifications = { showNotification: vi.fn(), hideNotification: vi.fn() };
  const router = { url: '/editor' };
  const name = 'Lobby';
  let service: SendAndLeaveService;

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
    service = TestBed.inject(SendAndLeaveService);
  });
  afterEach(() => vi.useRealTimers());

  const refused = throwError(() => new HttpErrorResponse({ status: 409 }));
  const lost = throwError(() => new HttpErrorResponse({ status: 0 }));

  it.each<[string, Observable<unknown>, boolean | undefined, boolean]>([
    ['that is taken', of({}), undefined, true],
    ['that is refused', refused, true, false],
    ['whose answer is lost', lost, true, true],
    ['that never arrives', lost, false, false],
    ['that fails in the service, which has kept the error back', throwError(() => undefined), true, true],
  ])('leaves the page only after a request %s', async (_, request, isDone, hasLeft) => {
    const sent = service.sendAndLeave({ request, name, readAnew: () => (isDone === undefined ? NEVER : of(isDone)), isDone: latest => latest, backTo: '/list' });
    await vi.advanceTimersByTimeAsync(10_000);
    expect([await sent, navController.navigateBack.mock.calls, notifications.showNotification.mock.calls.length]).toEqual([hasLeft, hasLeft ? [['/list']] : [], hasLeft ? 0 : 1]);
    expect(spinner.dismiss).toHaveBeenCalledOnce();
  });

  it('looks before it sends once more what may have been carried out', async () => {
    const subscribed = vi.fn();
    const request = new Observable(subscriber => (subscribed(), subscriber.error(new HttpErrorResponse({ status: 0 }))));
    const sendWhile = async (readAnew: () => Observable<boolean>) => {
      const sent = service.sendAndLeave({ request, name, readAnew, isDone: latest => latest });
      await vi.advanceTimersByTimeAsync(10_000);
      return [await sent, subscribed.mock.calls.length];
    };
    expect(await sendWhile(() => NEVER)).toEqual([false, 1]);
    expect(await sendWhile(() => NEVER)).toEqual([false, 1]);
    expect(await sendWhile(() => of(true))).toEqual([true, 1]);
    expect(await sendWhile(() => NEVER)).toEqual([false, 2]);
    expect(await sendWhile(() => of(false))).toEqual([false, 3]);
  });

  it('sends once, however often the button is tapped, and calls nobody back', async () => {
    const subscribed = vi.fn();
    const request = new Observable(subscriber => {
      subscribed();
      setTimeout(() => subscriber.next(1), 1_000);
    });
    const first = service.sendAndLeave({ request, name });
    expect(await service.sendAndLeave({ request, name })).toBe(false);
    router.url = '/elsewhere';
    await vi.advanceTimersByTimeAsync(1_000);
    expect([await first, subscribed.mock.calls.length, navController.pop.mock.calls.length]).toEqual([true, 1, 0]);
  });
});

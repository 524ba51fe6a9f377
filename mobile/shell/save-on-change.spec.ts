import { TestBed } from '@angular/core/testing';
import { ConnectivityService, ConnectivityStatusEnum } from '@common/backend/connectivity.service';
import { RequestDeniedError } from '@common/backend/request-denied-error';
import { SecurityService } from '@common/backend/security.service';
import { UserSession } from '@common/backend/user-session';
import { Logger } from '@common/core/logger';
import {
  asyncScheduler,
  debounceTime,
  MonoTypeOperatorFunction,
  NEVER,
  of,
  Subject,
  throttleTime,
  throwError,
} from 'rxjs';

import { reuseWhileSaving, SaveOnChange } from './save-on-change';
import { SimulatedScreen } from './screen-visibility.testing';

describe('SaveOnChange', () => {
  let requests: { value: number; answer: Subject<number | undefined> }[];
  let setting: SaveOnChange<number>;

  beforeEach(() => {
    vi.useFakeTimers();
    requests = [];
    setting = make(value => {
      const answer = new Subject<number | undefined>();
      requests.push({ value, answer });
      return answer;
    });
    setting.stored = 1;
  });
  afterEach(() => vi.useRealTimers());

  const make = (...settings: ConstructorParameters<typeof SaveOnChange<number>>) =>
    TestBed.runInInjectionContext(() => new SaveOnChange<number>(...settings));
  const answer = async (value?: number) => {
    requests.at(-1)!.answer.next(value);
    await vi.advanceTimersByTimeAsync(0);
  };
  const fail = async (error = new Error('refused')) => {
    requests.at(-1)!.answer.error(error);
    await vi.advanceTimersByTimeAsync(0);
  };
  const sent = () => requests.map(({ value }) => value);

  it('shows the new value at once, and then the value in the response', async () => {
    setting.change(2);
    setting.stored = 1;
    expect(setting.value).toBe(2);
    await answer(3);
    expect(setting.value).toBe(3);
    setting.stored = 4;
    expect(setting.value).toBe(4);
  });

  it('logs a failure, and shows the last saved value again', async () => {
    const log = vi.spyOn(TestBed.inject(Logger), 'error');
    setting.change(2);
    await answer();
    setting.change(3);
    await fail();
    expect([setting.value, log.mock.calls]).toEqual([3, [[expect.stringContaining('refused')]]]);
    await vi.advanceTimersByTimeAsync(2_000);
    expect(setting.value).toBe(2);
  });

  it('sends nothing more after the user has been redirected, because another user may sign in', async () => {
    for (const value of [2, 3]) setting.change(value);
    await fail(new RequestDeniedError());
    await vi.advanceTimersByTimeAsync(2_000);
    expect(sent()).toEqual([2]);
  });

  it('sends one change at a time, and only the last of those made during a request', async () => {
    for (const value of [2, 3, 4]) setting.change(value);
    expect(sent()).toEqual([2]);
    await answer();
    expect([sent(), setting.value]).toEqual([[2, 4], 4]);
    setting.change(5);
    await fail();
    await vi.advanceTimersByTimeAsync(2_000);
    expect([sent(), setting.value]).toEqual([[2, 4, 5], 5]);
    await answer();
    expect(setting.value).toBe(5);
  });

  it('stays in use while it saves, so that a page that opens again shows the new value', async () => {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [{ provide: SecurityService, useValue: { getCurrentUser: () => 'owner' } }],
    });
    const saved = new Subject<void>();
    const open = () => TestBed.runInInjectionContext(() => reuseWhileSaving('volume', () => make(() => saved)));
    const first = open();
    first.change(2);
    const second = open();
    second.stored = 1;
    expect(second.value).toBe(2);
    saved.next();
    await vi.advanceTimersByTimeAsync(0);
    const third = open();
    expect(third).not.toBe(first);
    third.change(3);
    TestBed.inject(UserSession).current = {}; // the same user has signed in again
    const fourth = open();
    expect(fourth).not.toBe(third);
    fourth.change(4);
    saved.error(new RequestDeniedError());
    await vi.advanceTimersByTimeAsync(0);
    expect(open(), 'a refused change is never sent again').not.toBe(fourth);
  });

  it('reads the value again after a failure that may have saved a part', async () => {
    setting = make(() => throwError(() => new Error('half of it was saved')), { reload: () => of(7) });
    setting.stored = 1;
    setting.change(2);
    await vi.advanceTimersByTimeAsync(2_000);
    expect(setting.value).toBe(7);
  });

  it('shows the stored value again after each of two failures', async () => {
    setting = make(() => throwError(() => new Error('offline')), { reload: () => NEVER });
    setting.stored = 1;
    setting.change(2);
    await vi.advanceTimersByTimeAsync(2_000);
    TestBed.inject(ConnectivityService).getConnectivityStatus().next(ConnectivityStatusEnum.OFFLINE);
    setting.change(3);
    await vi.advanceTimersByTimeAsync(2_000);
    expect(setting.value).toBe(1);
  });

  it('reverts a change made offline while the result of the previous one is unknown', async () => {
    const status = TestBed.inject(ConnectivityService).getConnectivityStatus();
    setting.change(2);
    status.next(ConnectivityStatusEnum.OFFLINE);
    setting.change(3);
    expect(setting.value).toBe(3);
    await vi.advanceTimersByTimeAsync(2_000);
    expect(setting.value).toBe(2);
    await answer();
    expect([sent(), setting.value]).toEqual([[2], 2]);
  });

  it('never sends a change that it has reverted offline', async () => {
    setting.change(2);
    setting.change(3);
    TestBed.inject(ConnectivityService).getConnectivityStatus().next(ConnectivityStatusEnum.OFFLINE);
    setting.change(4);
    await answer();
    await answer();
    await vi.advanceTimersByTimeAsync(2_000);
    expect([sent(), setting.value]).toEqual([[2, 3], 3]);
  });

  it('limits the requests for rapid changes, and sends the last one when the user leaves the page', async () => {
    const screen = new SimulatedScreen();
    TestBed.resetTestingModule().configureTestingModule({ providers: [screen.provider] });
    const make = (rateLimit: MonoTypeOperatorFunction<void>) =>
      TestBed.runInInjectionContext(
        () =>
          new SaveOnChange<void>(() => of(void requests.push({ value: Date.now() - start, answer: new Subject() })), {
            rateLimit,
          }),
      );
    const changeAt = async (rateLimited: SaveOnChange<void>, ...times: number[]) => {
      for (const time of times) {
        await vi.advanceTimersByTimeAsync(start + time - Date.now());
        rateLimited.change();
      }
    };
    let start = Date.now();
    await changeAt(make(throttleTime(200, asyncScheduler, { leading: true, trailing: true })), 0, 50, 100);
    await vi.advanceTimersByTimeAsync(1_000);
    expect(sent()).toEqual([0, 200]);

    start = Date.now();
    const rateLimited = make(debounceTime(1_000));
    await changeAt(rateLimited, 0, 900, 3_000);
    screen.hide();
    expect(sent().slice(2)).toEqual([1_900, 3_000]);
  });
});

import { TestBed } from '@angular/core/testing';
import { ConnectivityService, ConnectivityStatusEnum } from '@common/backend/connectivity.service';
import { RequestDeniedError } from '@common/backend/request-denied-error';
import { asyncScheduler, debounceTime, MonoTypeOperatorFunction, of, Subject, throttleTime, throwError } from 'rxjs';

import { SaveOnChange } from './save-on-change';
import { PlayedScreen } from './screen-visibility.testing';

describe('A setting that is saved at once', () => {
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

  it('shows the choice at once, and what the service made of it', async () => {
    setting.change(2);
    setting.stored = 1;
    expect(setting.value).toBe(2);
    await answer(3);
    expect(setting.value).toBe(3);
    setting.stored = 4;
    expect(setting.value).toBe(4);
  });

  it('goes back after a failure, to the last that was saved', async () => {
    setting.change(2);
    await answer();
    setting.change(3);
    await fail();
    expect(setting.value).toBe(3);
    await vi.advanceTimersByTimeAsync(2_000);
    expect(setting.value).toBe(2);
  });

  it('sends nothing more for whoever has been led away: somebody else may be signed in by then', async () => {
    for (const value of [2, 3]) setting.change(value);
    await fail(new RequestDeniedError());
    await vi.advanceTimersByTimeAsync(2_000);
    expect(sent()).toEqual([2]);
  });

  it('sends one change after the other, and of those made meanwhile the last', async () => {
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

  it('goes back to what the service holds by then, where a part may have been saved', async () => {
    setting = make(() => throwError(() => new Error('half of it was saved')), { readAnew: () => of(7) });
    setting.stored = 1;
    setting.change(2);
    await vi.advanceTimersByTimeAsync(2_000);
    expect(setting.value).toBe(7);
  });

  it('takes back at once what is changed offline, while nobody knows yet whether the change before is saved', async () => {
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

  it('never sends a change that it has refused offline', async () => {
    setting.change(2);
    setting.change(3);
    TestBed.inject(ConnectivityService).getConnectivityStatus().next(ConnectivityStatusEnum.OFFLINE);
    setting.change(4);
    await answer();
    await answer();
    await vi.advanceTimersByTimeAsync(2_000);
    expect([sent(), setting.value]).toEqual([[2, 3], 3]);
  });

  it('sends what is changed many times in a row at its own pace, and as the page is left', async () => {
    const screen = new PlayedScreen();
    TestBed.resetTestingModule().configureTestingModule({ providers: [screen.provider] });
    const make = (pace: MonoTypeOperatorFunction<void>) =>
      TestBed.runInInjectionContext(
        () =>
          new SaveOnChange<void>(() => of(void requests.push({ value: Date.now() - start, answer: new Subject() })), {
            pace,
          }),
      );
    const changeAt = async (paced: SaveOnChange<void>, ...times: number[]) => {
      for (const time of times) {
        await vi.advanceTimersByTimeAsync(start + time - Date.now());
        paced.change();
      }
    };
    let start = Date.now();
    await changeAt(make(throttleTime(200, asyncScheduler, { leading: true, trailing: true })), 0, 50, 100);
    await vi.advanceTimersByTimeAsync(1_000);
    expect(sent()).toEqual([0, 200]);

    start = Date.now();
    const paced = make(debounceTime(1_000));
    await changeAt(paced, 0, 900, 3_000);
    screen.cover();
    expect(sent().slice(2)).toEqual([1_900, 3_000]);
  });
});

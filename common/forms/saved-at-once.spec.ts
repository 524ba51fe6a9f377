import { of, Subject, throwError } from 'rxjs';

import { SavedAtOnce } from './saved-at-once';

describe('A setting that is saved at once', () => {
  let requests: { value: number; answer: Subject<number | undefined> }[];
  let setting: SavedAtOnce<number>;

  beforeEach(() => {
    vi.useFakeTimers();
    requests = [];
    setting = new SavedAtOnce(value => {
      const answer = new Subject<number | undefined>();
      requests.push({ value, answer });
      return answer;
    });
    setting.stored = 1;
  });
  afterEach(() => vi.useRealTimers());

  const answer = async (value?: number) => {
    requests.at(-1)!.answer.next(value);
    await vi.advanceTimersByTimeAsync(0);
  };
  const fail = async () => {
    requests.at(-1)!.answer.error(new Error('refused'));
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
    setting = new SavedAtOnce(
      () => throwError(() => new Error('half of it was saved')),
      () => of(7),
    );
    setting.stored = 1;
    setting.change(2);
    await vi.advanceTimersByTimeAsync(2_000);
    expect(setting.value).toBe(7);
  });
});

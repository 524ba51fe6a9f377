import { TestBed } from '@angular/core/testing';
import { NavigationStart, Router } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { firstValueFrom, Subject, Subscription } from 'rxjs';

import { LoadingSpinnerService } from './loading-spinner.service';
import { PlatformService } from './platform.service';

/** Simulates Ionic's spinner, which closes on request or after its `duration`. */
function createOverlay({ duration = 0 }) {
  const overlay = document.createElement('div');
  overlay.innerHTML = '<div class="loading-wrapper"></div>';
  const closed = new Subject<void>();
  const dismissed = firstValueFrom(closed);
  const dismiss = vi.fn(async () => (closed.next(), true));
  return Object.assign(overlay, {
    present: async () => void (duration && setTimeout(dismiss, duration)),
    dismiss,
    onDidDismiss: () => dismissed,
  });
}

describe('LoadingSpinnerService', () => {
  const create = vi.fn(async (options: { duration?: number }) => createOverlay(options));
  const isContentBlocked = () => document.body.classList.contains('content-behind-spinner');
  let service: LoadingSpinnerService;
  /** How many callers have disabled the phone's back button. */
  let holds: number;
  const navigation = new Subject<unknown>();

  beforeEach(() => {
    vi.useFakeTimers();
    holds = 0;
    const disableBackButton = () => {
      holds++;
      return new Subscription(() => holds--);
    };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: LoadingController, useValue: { create } },
        { provide: PlatformService, useValue: { disableBackButton } },
        { provide: Router, useValue: { events: navigation } },
      ],
    });
    service = TestBed.inject(LoadingSpinnerService);
  });
  afterEach(() => vi.useRealTimers());

  it('closes completely if it is dismissed while it is still opening', async () => {
    const presented = service.present('', 0);
    expect(await service.dismiss()).toBe(true);
    await vi.runAllTimersAsync();
    expect((await presented).dismiss).toHaveBeenCalledOnce();
    expect([service.isPresent, isContentBlocked(), holds]).toEqual([false, false, 0]);
  });

  it('closes after its time-out, and can still be dismissed then', async () => {
    const overlay = await service.present('a', 5000);
    await vi.advanceTimersByTimeAsync(4999);
    expect([service.isPresent, isContentBlocked(), overlay.querySelector('.ring') !== null, holds]).toEqual([
      true,
      true,
      true,
      1,
    ]);
    await vi.advanceTimersByTimeAsync(2);
    expect([service.isPresent, isContentBlocked(), await service.dismiss(), holds]).toEqual([false, false, true, 0]);
  });

  it('closes when the user opens another page', async () => {
    await service.present('', 0);
    navigation.next(new NavigationStart(1, '/elsewhere'));
    await vi.runAllTimersAsync();
    expect([service.isPresent, isContentBlocked(), holds]).toEqual([false, false, 0]);
  });

  it('closes the previous spinner when another one opens', async () => {
    const first = await service.present('', 0);
    await service.present('', 0);
    expect(first.dismiss).toHaveBeenCalledOnce();
    await vi.runAllTimersAsync();
    expect([service.isPresent, isContentBlocked(), holds]).toEqual([true, true, 1]);
    await service.dismiss();
    await vi.runAllTimersAsync();
    expect([service.isPresent, isContentBlocked(), holds]).toEqual([false, false, 0]);
  });

  it('enables the page again if the spinner cannot be shown', async () => {
    create.mockRejectedValueOnce(new Error('no'));
    await expect(service.present()).rejects.toThrow('no');
    await vi.runAllTimersAsync();
    expect([isContentBlocked(), await service.dismiss(), holds]).toEqual([false, true, 0]);
  });
});

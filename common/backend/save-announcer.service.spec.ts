import { TestBed } from '@angular/core/testing';
import { concat, delay, Observable, of, switchMap, throwError, timer } from 'rxjs';

import { EntitySubscriberService } from './entity-subscriber.service';
import { NotificationDisplayService } from './notification-display.service';
import { SaveAnnouncerService } from './save-announcer.service';

describe('SaveAnnouncerService', () => {
  const slow = of({}).pipe(delay(3_000));
  const failing = timer(3_000).pipe(switchMap(() => throwError(() => new Error('no'))));
  const openOtherSite = () => TestBed.inject(EntitySubscriberService).setSelected({ id: 'other' });
  const showError = () => TestBed.inject(NotificationDisplayService).showNotification({ messageKey: 'not saved' });

  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it.each<[string, Observable<unknown>[], (() => void) | undefined, number]>([
    ['announces two requests of a save once', [of({}), slow], undefined, 1],
    ['announces nothing if the second request fails', [of({}), failing], showError, 0],
    ['announces nothing on another site', [slow], openOtherSite, 0],
  ])('%s', async (_, requests, afterResponse, count) => {
    TestBed.inject(EntitySubscriberService).setSelected({ id: 'hotel' });
    const announce = vi.spyOn(TestBed.inject(NotificationDisplayService), 'announce');
    const service = TestBed.inject(SaveAnnouncerService);
    concat(...requests.map(request => request.pipe(service.monitor()))).subscribe({ error: () => undefined });
    await vi.advanceTimersByTimeAsync(2_900);
    expect(announce).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(200);
    afterResponse?.();
    await vi.advanceTimersByTimeAsync(5_000);
    expect(announce).toHaveBeenCalledTimes(count);
  });
});

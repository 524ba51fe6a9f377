import { Injectable } from '@angular/core';

import { NavigationLoadingService, NavigationLoadingStateEnum as State } from './navigation-loading.service';

@Injectable()
class Loading extends NavigationLoadingService {
  isShown = false;
  onNavigationShowLoading = () => (this.isShown = true);
  onNavigationHideLoading = () => (this.isShown = false);
  onNavigationFailed = () => undefined;
}

describe('NavigationLoadingService', () => {
  beforeEach(() => void vi.useFakeTimers({ now: 1_000_000 }));
  afterEach(() => vi.useRealTimers());

  it.each([
    ['never during a short navigation', State.END, 1_999, []],
    ['for the minimum time if the navigation ends soon after', State.END, 2_100, [2_000, 4_000]],
    ['until the end of a very long navigation', State.END, 5_000, [2_000, 5_000]],
    ['until a navigation is denied', State.CANCEL, 2_100, [2_000, 2_100]],
  ])('shows the loading message %s', (_, end, endsAt, expected) => {
    const loading = new Loading();
    const changes: number[] = [];
    loading.onNavigation(State.INIT_LOADING);
    for (let time = 0, wasShown = false; time < 6_000; time += 1, vi.advanceTimersByTime(1)) {
      if (time === endsAt) loading.onNavigation(end);
      if (loading.isShown !== wasShown) changes.push(time);
      wasShown = loading.isShown;
    }
    expect(changes).toEqual(expected);
  });
});

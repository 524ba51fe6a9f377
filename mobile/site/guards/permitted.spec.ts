import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRouteSnapshot, GuardResult, provideRouter, RouterStateSnapshot } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ApiSitePermission } from '@common/wire/access';
import { isObservable, NEVER, Observable, of, timer } from 'rxjs';

import { permitted } from './permitted';

describe('The guard of a page that needs a permission', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it.each([
    ['opens it once the permissions have loaded', timer(20_000), true, 'true', 0],
    ['leads elsewhere without the permission', of({}), false, '/site/a/administration', 0],
    ['leads elsewhere if they never load, and says so', NEVER, false, '/site/a/administration', 1],
  ])('%s', (_, loaded: Observable<unknown>, isGranted, expected, messages) => {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        { provide: SelectedSiteService, useValue: { getSelectedId: () => 'a' } },
        {
          provide: PermissionsService,
          useValue: {
            init: () => undefined,
            isKnown: signal(false),
            has: () => isGranted,
            getPermissionsObservable: () => loaded,
          },
        },
      ],
    });
    const guard = permitted(ApiSitePermission.SitesDeleteAll, 'administration');
    const decision = TestBed.runInInjectionContext(() =>
      guard({} as ActivatedRouteSnapshot, {} as RouterStateSnapshot),
    );
    const showNotification = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
    const seen: string[] = [];
    if (isObservable(decision)) decision.subscribe((result: GuardResult) => seen.push(String(result)));
    vi.advanceTimersByTime(30_000);
    expect(seen).toEqual([expected]);
    expect(showNotification).toHaveBeenCalledTimes(messages);
  });
});

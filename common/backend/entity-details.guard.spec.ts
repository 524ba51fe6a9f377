import { HttpErrorResponse } from '@angular/common/http';
import { Component, inject, Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { BehaviorSubject, finalize, Observable, of, Subject, switchMap, throwError } from 'rxjs';

import { ConfigService } from './config.service';
import { ConnectivityIssueService, RequestErrorEnum } from './connectivity-issue.service';
import { EntityDetailsGuard } from './entity-details.guard';
import { NotificationDisplayService } from './notification-display.service';
import { RestDatasource } from './rest.datasource';
import { SelectableEntity, SelectedEntityService } from './selected-entity.service';

class Things {
  constructor(readonly ids: string[]) {}

  getEntity(id: string) {
    return this.ids.includes(id) ? { id } : undefined;
  }
}

@Injectable({ providedIn: 'root' })
class SelectedThingService extends SelectedEntityService<SelectableEntity, Things> {
  readonly entityType = 'thing';
}

@Injectable({ providedIn: 'root' })
class ThingDatasource {
  readonly known = new BehaviorSubject<Things | undefined>(undefined);
  pollers = 0;
  getOnce = vi.fn((): Observable<Things> => of(new Things(['1', '2'])));
  forceRefresh = vi.fn();
  createSelectionCheck = () => () => true;
  getLastKnownDataObservable = () => this.known;
  getPeriodicallyNonNull = () =>
    new Observable<Things>(() => {
      this.pollers++;
    }).pipe(finalize(() => this.pollers--));
}

@Injectable({ providedIn: 'root' })
class ThingGuard extends EntityDetailsGuard<SelectableEntity, Things> {
  protected readonly datasource = inject(ThingDatasource) as unknown as RestDatasource<Things>;
  protected readonly selectedEntityService = inject(SelectedThingService);
}

@Injectable({ providedIn: 'root' })
class HouseGuard extends ThingGuard {
  protected override readonly pagesNeedEntity = true;
}

@Component({ template: '' })
class Page {}

describe('EntityDetailsGuard', () => {
  let platform: string;
  let datasource: ThingDatasource;
  let holder: SelectedThingService;
  let harness: RouterTestingHarness;

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'things', component: Page },
          { path: 'things/:id', component: Page, canActivate: [ThingGuard] },
          { path: 'houses', component: Page },
          { path: 'houses/:id', component: Page, canActivate: [HouseGuard] },
          { path: 'start', component: Page },
        ]),
      ],
    });
    platform = 'web';
    vi.spyOn(TestBed.inject(ConfigService), 'getPlatformType').mockImplementation(() => platform);
    datasource = TestBed.inject(ThingDatasource);
    holder = TestBed.inject(SelectedThingService);
    harness = await RouterTestingHarness.create('/start');
  });

  const open = async (id: string) => {
    await harness.navigateByUrl(`/things/${id}`).catch(() => undefined);
    return TestBed.inject(Router).url;
  };

  it('selects a cached entity without a request, and polls it until it is deselected', async () => {
    datasource.known.next(new Things(['1']));
    expect(await open('1')).toBe('/things/1');
    expect([holder.getSelectedId(), datasource.getOnce.mock.calls.length, datasource.pollers]).toEqual(['1', 0, 1]);
    const fresh = new Things(['1', '2']);
    datasource.known.next(fresh);
    datasource.known.next(undefined);
    let container: unknown;
    holder.getContainerObservable().subscribe(list => (container = list));
    expect(container).toBe(fresh);
    expect(await open('2')).toBe('/things/2');
    expect(datasource.pollers).toBe(1);
    holder.clear();
    expect([datasource.pollers, datasource.forceRefresh.mock.calls]).toEqual([0, [[false]]]);
  });

  it.each([
    ['web', true, '/things'],
    ['ios', true, '/start'],
    ['ios', false, '/things'],
  ])('denies an unknown entity on %s, with a page to stay on: %s', async (type, hasScreen, url) => {
    platform = type;
    TestBed.inject(Router).navigated = hasScreen;
    expect(await open('9')).toBe(url);
    datasource.getOnce.mockReturnValue(throwError(() => new Error('offline')));
    expect(await open('1')).toBe(url);
    expect([holder.getSelectedId(), datasource.pollers]).toEqual([undefined, 0]);
  });

  it('leaves a browser page once when its entity is deleted', async () => {
    await open('1');
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl');
    datasource.known.next(new Things(['2']));
    datasource.known.next(new Things([]));
    await harness.fixture.whenStable();
    expect([TestBed.inject(Router).url, navigate.mock.calls.length, datasource.pollers]).toEqual(['/things', 1, 0]);
  });

  it('leaves a phone page, too, if it needs the entity, and reports the deletion instead of the failed requests', async () => {
    platform = 'ios';
    const issues = TestBed.inject(ConnectivityIssueService);
    const told = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
    const failed = vi.spyOn(issues, 'connectivityIssueDetected');
    const miss = () => issues.handleReadError(new HttpErrorResponse({ status: 404 }));
    await harness.navigateByUrl('/houses/1');
    miss();
    expect(failed.mock.calls).toEqual([[RequestErrorEnum.READ_FAILED]]);
    datasource.getOnce.mockImplementation(() => {
      const list = new Things(['2']);
      datasource.known.next(list);
      return of(list);
    });
    miss();
    await harness.fixture.whenStable();
    expect([TestBed.inject(Router).url, told.mock.calls.length, failed.mock.calls.length]).toEqual(['/houses', 1, 1]);
    // a request that was still pending gets 404, too
    miss();
    expect(failed.mock.calls).toHaveLength(1);
  });

  it.each([
    ['the request of the user succeeds', of({}), 0],
    ['the request fails, and another user deletes it', throwError(() => new Error('refused')), 1],
  ])('reports a deletion only if another user has caused it: %s', async (_, outcome, times) => {
    const told = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
    await harness.navigateByUrl('/houses/1');
    const answer = new Subject<void>();
    answer
      .pipe(
        switchMap(() => outcome),
        holder.suppressEntityLost(),
      )
      .subscribe({ error: () => {} });
    datasource.known.next(new Things(['2']));
    expect(told).not.toHaveBeenCalled();
    answer.next();
    datasource.known.next(new Things([]));
    expect(told).toHaveBeenCalledTimes(times);
  });
});

import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideHttpClient } from '@angular/common/http';
import { GlobalCacheService } from '@common/backend/global-cache.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { SiteList } from '@common/sites/site-list';

import { AlertList } from './alert-list';
import { CombinedAlertDatasource } from './combined-alert.datasource';

const reply = (...ids: string[]) => ({ elements: ids.map(id => ({ id, type: 'deviceDown' })) });

describe('CombinedAlertDatasource', () => {
  let http: HttpTestingController;
  let alerts: CombinedAlertDatasource;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    http = TestBed.inject(HttpTestingController);
    alerts = TestBed.inject(CombinedAlertDatasource);
  });
  afterEach(() => http.verify());

  const select = (id?: string) => TestBed.inject(SelectedSiteService).setSelected(id ? { id } : undefined);
  const haveSites = (count: number) => TestBed.inject(GlobalCacheService).set(SiteList.NUMBER_OF_SITES, count);

  it.each([
    [0, false, ['own', 'global']],
    [1, false, ['own', 'global']],
    [2, false, ['own']],
    [2, true, ['own', 'global']],
  ])(
    'returns for an account with %i sites (includeGlobalAlertInSite: %s) the alerts %j',
    (count, includeGlobalAlertInSite, expected) => {
      select('s/1');
      if (count) haveSites(count);
      let list: AlertList | undefined;
      alerts.getOnce({ includeGlobalAlertInSite }).subscribe(read => (list = read));
      http.expectOne('/api/sites/s%2F1/alerts').flush(reply('own'));
      http.expectOne('/api/globalAlerts').flush(reply('global'));
      expect(list?.getSortedAlertList().map(({ id }) => id)).toEqual(expected);
    },
  );

  it("returns the alerts of a site although the account-wide alerts can't be read", () => {
    vi.useFakeTimers();
    select('1');
    haveSites(2);
    const seen = vi.fn();
    const listening = alerts.getPeriodicallyNonNull().subscribe(seen);
    vi.advanceTimersByTime(1);
    http.expectOne('/api/globalAlerts').flush(null, { status: 500, statusText: 'Broken' });
    http.expectOne('/api/sites/1/alerts').flush(reply('own'));
    expect(seen).toHaveBeenCalled();
    listening.unsubscribe();
    vi.useRealTimers();
  });

  it('switches to the alerts of the selected site', () => {
    vi.useFakeTimers();
    const lists: string[] = [];
    const listening = alerts.getPeriodicallyNonNull().subscribe(list =>
      lists.push(
        list
          .getSortedAlertList()
          .map(({ id }) => id)
          .join(),
      ),
    );
    vi.advanceTimersByTime(1);
    http.expectOne('/api/globalAlerts').flush(reply('global'));
    select('2');
    vi.advanceTimersByTime(1);
    http.expectOne('/api/sites/2/alerts').flush(reply('own'));
    http.match('/api/globalAlerts').forEach(request => request.flush(reply('global')));
    expect(lists[0]).toBe('global');
    expect(lists.at(-1)).toBe('own,global');
    listening.unsubscribe();
    vi.useRealTimers();
  });
});

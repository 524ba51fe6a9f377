import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { NavController } from '@ionic/angular/nav-controller';
import { SimulatedScreen } from '@mobile/shell/screen-visibility.testing';
import { provideTranslateService } from '@ngx-translate/core';

import { ApplicationDetailsPage } from './application-details.page';

describe('ApplicationDetailsPage', () => {
  const screen = new SimulatedScreen();
  let http: HttpTestingController;
  let page: ApplicationDetailsPage;

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideTranslateService(),
        screen.provider,
        { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap({ id: 'gaming' }) } } },
        { provide: NavController, useValue: {} },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: '1' });
    page = TestBed.runInInjectionContext(() => new ApplicationDetailsPage());
    replyReadings();
  });

  afterEach(() => {
    screen.hide();
    vi.useRealTimers();
  });

  const replyReadings = () => {
    vi.advanceTimersByTime(0);
    http.expectOne('/api/sites/1/applicationCategoryUsage').flush({});
    replyNetworks();
  };
  const replyNetworks = (...blocked: string[]) =>
    http.expectOne('/api/sites/1/networksSummary').flush({
      elements: ['a', 'b'].map(id => ({
        id,
        ssid: id,
        type: 'employee',
        blockedApplications: blocked.includes(id) ? ['gaming'] : [],
      })),
    });
  const allow = (id: string, isAllowed: boolean) => page['onApplicationAccessChanged'](id, isAllowed);
  const sent = (blockedNetworkIds: string[], unblockedNetworkIds: string[]) =>
    http.expectOne(
      ({ method, body }) =>
        method === 'POST' &&
        JSON.stringify((body as { networksApplicationBlockStatus: object }).networksApplicationBlockStatus) ===
          JSON.stringify({ applicationCategory: 'gaming', blockedNetworkIds, unblockedNetworkIds }),
    );
  const shown = () => Object.fromEntries(page['access'].value!);

  it('saves a toggle that the user switches back while the first change is being sent', async () => {
    allow('a', false);
    vi.advanceTimersByTime(2000);
    const slow = sent(['a'], []);
    allow('a', true);
    vi.advanceTimersByTime(2000);
    http.expectNone(({ method }) => method === 'POST');
    slow.flush(null);
    await vi.advanceTimersByTimeAsync(0);
    sent([], ['a']).flush(null);
    expect(shown()).toEqual({ a: true, b: true });
  });

  it('keeps a change that was sent on leaving if the user returns before the response', async () => {
    allow('a', false);
    screen.hide();
    const slow = sent(['a'], []);
    screen.show();
    replyReadings();
    expect(shown()).toEqual({ a: false, b: true });
    slow.flush(null);
    await vi.advanceTimersByTimeAsync(2000);
    http.expectNone(({ method }) => method === 'POST');
  });

  it('shows the stored value after an error', async () => {
    allow('a', false);
    vi.advanceTimersByTime(2000);
    sent(['a'], []).flush(null, { status: 400, statusText: 'Bad Request' });
    await vi.advanceTimersByTimeAsync(2000);
    expect(shown()).toEqual({ a: true, b: true });
    replyNetworks('a');
    await vi.advanceTimersByTimeAsync(0);
    expect(shown()).toEqual({ a: false, b: true });
  });
});

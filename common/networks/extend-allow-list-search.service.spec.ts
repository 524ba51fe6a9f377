import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { inject, Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ConnectivityService } from '@common/backend/connectivity.service';
import { NotificationDisplayService, READ_FAILED_MESSAGE } from '@common/backend/notification-display.service';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { OAuthTokens } from '@common/backend/token-storage';
import { provideTranslateService } from '@ngx-translate/core';
import type { Subscription } from 'rxjs';

import { AllowList, AllowListReply } from './allow-list';
import { AllowListDatasource } from './allow-list.datasource';
import { ExtendAllowListSearchService } from './extend-allow-list-search.service';

@Injectable()
class Search extends ExtendAllowListSearchService {
  readonly baseStringKey = 'list.';
  protected readonly allowListDatasource = inject(AllowListDatasource);
  allowList = new AllowList({ id: 'l', isAllowListEnabled: true });

  getEntityName() {
    return 'Staff';
  }
}

describe('ExtendAllowListSearchService', () => {
  let http: HttpTestingController;
  let service: Search;
  let running: Subscription;
  const url = '/api/sites/s/extendWirelessNetworkAllowList/l';
  const signIn = (email: string) =>
    TestBed.inject(SecurityService).setTokens(new OAuthTokens(`.${btoa(JSON.stringify({ email }))}.`, email));
  const found = (...names: string[]) => names.map(macAddress => ({ macAddress }));

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService(), Search],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: 's' });
    signIn('owner');
    service = TestBed.inject(Search);
    service.init();
    running = service.run();
    vi.advanceTimersByTime(0);
  });
  afterEach(() => {
    running.unsubscribe();
    http.verify();
    vi.useRealTimers();
  });

  const answer = (method: string, reply: AllowListReply) =>
    http.expectOne(one => one.method === method).flush({ id: 'l', isAllowListEnabled: true, ...reply });
  /**
   * Returns the requests since the last call that switch the extend mode on or off. First responds to pending reads
   * with the `stored` allow list, because the service reads the list before it switches the extend mode.
   */
  const commands = (stored: AllowListReply = {}) => {
    http
      .match({ method: 'GET', url })
      .forEach(request => request.flush({ id: 'l', isAllowListEnabled: true, ...stored }));
    return http
      .match({ method: 'PUT', url })
      .map(request => [request, (request.request.body as AllowListReply).isExtendAllowListEnabled] as const);
  };
  const spyOnMessages = () => {
    const messages = TestBed.inject(NotificationDisplayService);
    return {
      showNotification: vi.spyOn(messages, 'showNotification'),
      hideNotification: vi.spyOn(messages, 'hideNotification'),
    };
  };
  const startSearch = (reply: AllowListReply = {}) => {
    answer('GET', {});
    answer('PUT', { isExtendAllowListEnabled: true, ...reply });
  };

  it.each<[string, () => void]>([
    ['is interrupted or left', () => running.unsubscribe()],
    [
      'has lasted ten minutes',
      () => {
        while (service.isSearching) {
          http
            .match({ method: 'GET', url })
            .forEach(request => request.flush({ id: 'l', isAllowListEnabled: true, isExtendAllowListEnabled: true }));
          vi.advanceTimersByTime(5_000);
        }
      },
    ],
    [
      'has added the selected client',
      () => {
        service.onAvailableClientSelect('AA', true);
        service.onAddClients();
        answer('POST', { isExtendAllowListEnabled: true, allowedClients: found('AA') });
        const { allowedClients, isExtendAllowListEnabled } = service.allowList;
        expect([allowedClients.length, isExtendAllowListEnabled, service.isSearching]).toEqual([1, false, false]);
      },
    ],
    [
      'fails to add the selected client',
      () => {
        service.onAvailableClientSelect('AA', true);
        service.onAddClients();
        http.expectOne(one => one.method === 'POST').flush(null, { status: 409, statusText: 'Full' });
        expect(service.selectedAvailableClientMacAddresses).toEqual(['AA']);
      },
    ],
  ])('switches the extend mode off when the search %s', (_, end) => {
    startSearch({ availableClients: found('AA') });
    end();
    const [[request, isExtended], ...others] = commands();
    expect([isExtended, others, request.request.body]).toEqual([
      false,
      [],
      { id: 'l', isAllowListEnabled: true, isExtendAllowListEnabled: false },
    ]);
  });

  const comeBack = () => {
    running = service.run();
    vi.advanceTimersByTime(0);
  };

  it('continues an interrupted search, but not a finished one', () => {
    startSearch({ availableClients: found('AA') });
    running.unsubscribe();
    expect(commands().map(([, isExtended]) => isExtended)).toEqual([false]);
    comeBack();
    startSearch({ availableClients: found('AA') });
    service.onAvailableClientSelect('AA', true);
    service.onAddClients();
    http.expectOne(one => one.method === 'POST').flush(null, { status: 409, statusText: 'Full' });
    running.unsubscribe();
    expect(commands().map(([, isExtended]) => isExtended)).toEqual([false]);
    comeBack();
    expect(service.isSearching).toBe(false);
  });

  it('ends the extend mode on the original site, at once and again after its late start, and retries until it succeeds', () => {
    const showNotification = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
    answer('GET', {});
    running.unsubscribe();
    TestBed.inject(SelectedSiteService).setSelected({ id: 'other' });
    const [[beginning], [, isExtendedAtOnce]] = commands();
    expect([beginning.request.body, isExtendedAtOnce]).toMatchObject([{ isExtendAllowListEnabled: true }, false]);
    beginning.flush({ id: 'l', isExtendAllowListEnabled: true });
    for (let attempt = 0; attempt <= 5; attempt++) {
      expect(showNotification).not.toHaveBeenCalled();
      const [[end, isExtended]] = commands();
      expect(isExtended).toBe(false);
      end.flush(null, { status: 409, statusText: 'Refused' });
      vi.advanceTimersByTime(5_000);
    }
    expect(showNotification.mock.lastCall?.[0]).toMatchObject({
      messageKey: 'list.error-still-open',
      isPersistent: true,
      templateReplaceMapping: { entityName: 'Staff' },
    });
  });

  it('keeps the allow list on or off, as another user has set it', () => {
    const bodies = (isAllowListEnabled: boolean) =>
      commands({ isAllowListEnabled }).map(([{ request }]) => request.body as AllowListReply);
    answer('GET', { isAllowListEnabled: false });
    answer('PUT', { isAllowListEnabled: false, isExtendAllowListEnabled: true });
    vi.advanceTimersByTime(10_000);
    http.expectOne({ method: 'GET', url }).flush(null, { status: 500, statusText: 'Failed' });
    expect(bodies(false), 'a failed poll repeats the first response').toEqual([]);
    running.unsubscribe();
    expect(bodies(true)).toEqual([{ id: 'l', isAllowListEnabled: true, isExtendAllowListEnabled: false }]);
    comeBack();
    expect(http.match({ method: 'PUT' }), 'the cached response may be outdated').toEqual([]);
    expect(bodies(true)).toEqual([{ id: 'l', isAllowListEnabled: true, isExtendAllowListEnabled: true }]);
    running.unsubscribe();
    commands();
  });

  it.each<[string, (read: TestRequest) => void, number]>([
    ['the connection is back', read => read.flush({ id: 'l' }), 1],
    [
      'the user has signed out and in again',
      read => {
        TestBed.inject(SecurityService).clearTokens().subscribe();
        read.error(new ProgressEvent('error'));
        vi.advanceTimersByTime(600_000);
        signIn('viewer');
        http.expectNone({ url });
        signIn('owner');
      },
      1,
    ],
    ['the network is deleted', read => read.flush(null, { status: 404, statusText: 'Deleted' }), 0],
  ])('tries to end the extend mode until %s, and meanwhile warns once that it is still on', (_, end, expected) => {
    const { showNotification, hideNotification } = spyOnMessages();
    startSearch();
    running.unsubscribe();
    const read = () => http.expectOne({ method: 'GET', url });
    for (let attempt = 0; attempt < 100; attempt++) {
      if (attempt % 4) read().flush(null, { status: 501 + (attempt % 4), statusText: 'Outage' });
      else read().error(new ProgressEvent('error'));
      vi.advanceTimersByTime(5_000);
      expect(showNotification).toHaveBeenCalledTimes(attempt < 5 ? 0 : 1);
    }
    end(read());
    vi.advanceTimersByTime(60_000);
    const ends = commands();
    expect(ends).toHaveLength(expected);
    for (const [request] of ends) request.flush({ id: 'l' });
    expect(showNotification).toHaveBeenCalledOnce();
    expect(hideNotification).toHaveBeenLastCalledWith(showNotification.mock.lastCall?.[0].messageKey);
  });

  it('shows a message if the server refuses to start the search', () => {
    TestBed.inject(ConnectivityService).initConnectivityService();
    const messages = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
    answer('GET', {});
    http.expectOne({ method: 'PUT', url }).flush(null, { status: 409, statusText: 'Refused' });
    expect([service.isSearching, messages.mock.calls]).toEqual([false, [[READ_FAILED_MESSAGE]]]);
    commands();
  });

  it('limits the selection to the free places on the allow list', () => {
    startSearch({ availableClients: found('AA', 'BB', 'CC'), allowedClients: found('DD'), maxAllowedClients: 3 });
    const disabled = () => ['AA', 'BB', 'CC'].filter(macAddress => service.isCheckboxDisabled(macAddress));
    expect([service.isAddButtonDisabled(), disabled()]).toEqual([true, []]);
    service.onAvailableClientSelect('AA', true);
    service.onAvailableClientSelect('CC', true);
    expect([service.isAddButtonDisabled(), disabled(), service.maxAllowedClientWarning]).toEqual([
      false,
      ['BB'],
      'list.warning-add-new-clients-exceeded',
    ]);
    vi.advanceTimersByTime(10_000);
    answer('GET', {
      isExtendAllowListEnabled: true,
      availableClients: found('BB', 'CC'),
      allowedClients: found('DD'),
      maxAllowedClients: 3,
    });
    expect(service.selectedAvailableClientMacAddresses).toEqual(['AA', 'CC']);
    expect(service.clients.map(({ id }) => id)).toEqual(['BB', 'CC', 'AA']);
    service.onAvailableClientSelect('AA', false);
    expect([disabled(), service.maxAllowedClientWarning]).toEqual([[], '']);
    running.unsubscribe();
    commands();
  });
});

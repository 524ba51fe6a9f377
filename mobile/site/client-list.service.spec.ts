import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRouteSnapshot, convertToParamMap } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ClientListEntry, ClientListEntryReply } from '@common/clients/client-list-entry';
import { ListFilter } from '@common/core/list-filter';
import { TranslateService } from '@ngx-translate/core';

import { ClientActionEnum, ClientListService } from './client-list.service';
import { ClientSelectedGuard } from './guards/entity-selected.guards';
import { SiteInjectorHolder } from './site-injector-holder';

const TILL: ClientListEntryReply = {
  id: 'till',
  name: 'Till',
  clientType: 'wired',
  macAddress: 'AB:CD',
  deviceId: 'sw',
  connectedToPorts: [{ portNumber: 0 }],
};
const PHONE: ClientListEntryReply = { id: 'phone', name: 'Phone', isWatchlisted: true };

describe('ClientListService', () => {
  const showNotification = vi.fn();
  let http: HttpTestingController;
  let service: ClientListService;

  beforeEach(() => {
    vi.useFakeTimers();
    showNotification.mockReset();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        ClientListService,
        { provide: CapabilitiesService, useValue: { maxWatchlistClientNumber: 1 } },
        { provide: NotificationDisplayService, useValue: { showNotification, hideNotification: vi.fn() } },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
        {
          provide: SiteInjectorHolder,
          useFactory: () => ({ injector: TestBed.inject(Injector), denyNavigation: () => 'home' }),
        },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: '1' });
    service = TestBed.inject(ClientListService);
  });
  afterEach(() => {
    service.stopPolling();
    http.verify();
    vi.useRealTimers();
  });

  const request = (path: string) => http.expectOne(`/api/sites/1/${path}`);
  const answer = (clients: ClientListEntryReply[], blocked: object[] = []) => {
    request('clientBlacklist').flush({ elements: blocked });
    request('clientSummary').flush({ elements: clients });
    vi.advanceTimersByTime(20);
  };
  const idsOf = (list: { id: string }[]) => list.map(({ id }) => id);

  it('lists connected, watched and blocked clients, and applies the filters', () => {
    service.startPolling();
    vi.advanceTimersByTime(0);
    expect(service.clientListReady).toBe(false);
    answer([TILL, PHONE], [{ id: 'b', name: 'Spy' }]);
    const spy = service.blockedList[0];
    expect([idsOf(service.clientList), idsOf(service.clientsWatchlisted), service.canAddWatchlistClient]).toEqual([
      ['phone', 'till'],
      ['phone'],
      false,
    ]);

    const filter = new ListFilter<ClientListEntry>(({ isWired }) => isWired, '');
    service.setFiltering({ filter, label: '' });
    request('clientSummary').flush({ elements: [TILL, PHONE] });
    service.setWatchlistFiltering({ filter, label: '' });
    request('clientSummary').flush({ elements: [TILL, PHONE] });
    vi.advanceTimersByTime(20);
    expect([idsOf(service.clientList), service.clientsWatchlisted, service.canAddWatchlistClient]).toEqual([
      ['till'],
      [],
      false,
    ]);
    service.resetFiltering();
    request('clientSummary').flush({ elements: [TILL] });
    vi.advanceTimersByTime(9_960);
    answer([TILL], [{ id: 'b', name: 'Spy', macAddress: 'EF' }]);
    expect([idsOf(service.clientList), service.canAddWatchlistClient]).toEqual([['till'], true]);
    expect([service.blockedList[0] === spy, spy.macAddress.getValue()]).toEqual([true, 'EF']);
  });

  it('keeps the last selected client even if an earlier response arrives later, and updates it', () => {
    const results: unknown[] = [];
    const choose = (id: string) =>
      TestBed.inject(ClientSelectedGuard)
        .canActivate({ paramMap: convertToParamMap({ id }) } as ActivatedRouteSnapshot)
        .subscribe(result => results.push(result));
    choose('a');
    choose('b');
    const [first, second] = [request('clientDetails/a'), request('clientDetails/b')];
    second.flush({ id: 'b', name: 'B' });
    first.flush({ id: 'a' });
    choose('gone');
    request('clientDetails/gone').flush('', { status: 404, statusText: 'Not Found' });
    expect([results, service.getCurrentClient()?.id]).toEqual([[true, 'home', 'home'], 'b']);

    service.startPolling();
    vi.advanceTimersByTime(0);
    answer([]);
    request('clientDetails/b').flush({ id: 'b', name: 'Bee' });
    expect(service.getCurrentClient()?.name).toBe('Bee');
    service.clearClient();
    vi.advanceTimersByTime(9_980);
    answer([]);
  });

  it.each([
    [ClientActionEnum.BLOCK, 'clientBlacklist', { kind: 'clientBlacklist', macAddress: 'ab:cd' }],
    [ClientActionEnum.POWER_CYCLE, 'inventory/sw?action=powerCyclePort', { portNumber: 0 }],
    [ClientActionEnum.ADD_TO_WATCHLIST, 'clientDetails/till?action=addToWatchlist', { id: 'till' }],
    [ClientActionEnum.REMOVE_FROM_WATCHLIST, 'clientDetails/till?action=removeFromWatchlist', { id: 'till' }],
  ])('performs action %i once and reloads the clients, whether it succeeds or fails', (action, path, body) => {
    const failed = vi.fn();
    const perform = (client: ClientListEntryReply) => {
      service.performAction(action, new ClientListEntry(client)).subscribe({ error: failed });
      return http.expectOne(
        ({ method, urlWithParams }) => method === 'POST' && urlWithParams === `/api/sites/1/${path}`,
      );
    };
    const tapAgain = () => {
      service.performAction(action, new ClientListEntry(TILL)).subscribe();
      http.expectNone(({ method }) => method === 'POST');
    };
    const sent = perform(TILL);
    expect(sent.request.body).toEqual(body);
    tapAgain();
    vi.advanceTimersByTime(250);
    const { classList } = document.body;
    expect(classList.contains('opens-page'), 'a bar moves until the lists show the result').toBe(true);
    sent.flush({});
    tapAgain();
    expect(classList.contains('opens-page')).toBe(true);
    answer([]);
    expect(classList.contains('opens-page')).toBe(false);
    expect(showNotification.mock.lastCall?.[0].templateReplaceMapping).toEqual({ clientName: 'Till' });
    perform({ ...TILL, name: '' }).flush({});
    answer([]);
    service.startPolling();
    vi.advanceTimersByTime(0);
    answer([]);
    perform(TILL).flush('', { status: 409, statusText: 'Conflict' });
    const secondAttempt = perform(TILL);
    answer([]);
    secondAttempt.flush('', { status: 409, statusText: 'Conflict' });
    answer([]);
    expect([showNotification.mock.calls.length, failed.mock.calls.length]).toEqual([1, 2]);
  });
});

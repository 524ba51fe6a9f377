import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConfigService } from '@common/backend/config.service';
import { EntitySubscriberService } from '@common/backend/entity-subscriber.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { CountryEnum } from '@common/core/country-enum';
import { defaultTimeZone } from '@common/core/default-time-zone';
import { Timezone } from '@common/core/timezone';
import { of } from 'rxjs';

import { LocationServiceDatasource, SiteLocationServiceDatasource } from './location-service.datasource';
import { SiteAdministration } from './site-administration';
import { SiteLocationChangeService } from './site-location-change.service';

describe('SiteLocationChangeService', () => {
  const address = { address: 'Bahnhofstrasse 1, Zürich', latitude: 47.37, longitude: 8.54 };
  let http: HttpTestingController;
  let service: SiteLocationChangeService;
  let isSearching: boolean;

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        SiteLocationChangeService,
        { provide: LocationServiceDatasource, useExisting: SiteLocationServiceDatasource },
      ],
    });
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of(''));
    TestBed.inject(EntitySubscriberService).setSelected({ id: '1' });
    http = TestBed.inject(HttpTestingController);
    service = TestBed.inject(SiteLocationChangeService);
    service.getSearchInProgressObservable().subscribe(state => (isSearching = state));
  });
  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  const suggestion = () => http.expectOne('/api/locationSuggestion');
  const place = () => http.expectOne('/api/sites/1/locationService');

  it('searches at once, then throttles, and ignores texts that are too short', () => {
    service.searchFieldValue = 'a';
    service.searchFieldValue = 'ab';
    const first = suggestion();
    expect(first.request.body).toEqual({ partialAddress: 'ab', maxResults: 9 });
    service.searchFieldValue = 'abc';
    service.searchFieldValue = 'abcd ';
    first.flush({ addresses: ['Abbey Road'] });
    expect([service.searchResults, isSearching]).toEqual([['Abbey Road'], true]);
    vi.advanceTimersByTime(700);
    const latest = suggestion();
    expect(latest.request.body).toMatchObject({ partialAddress: 'abcd' });
    service.searchFieldValue = 'abc';
    service.searchFieldValue = 'a';
    vi.advanceTimersByTime(700);
    expect([latest.cancelled, service.searchResults, isSearching]).toEqual([true, [], false]);
  });

  it('ends a failed search, and keeps the previous suggestions or offers the typed address', () => {
    for (const text of ['a1', 'a12']) {
      service.searchFieldValue = text;
      suggestion().flush(null, { status: 400, statusText: 'Bad Request' });
      expect([service.searchResults, isSearching]).toEqual([[text], false]);
      vi.advanceTimersByTime(700);
    }
    service.searchFieldValue = 'ab';
    suggestion().flush({ addresses: ['Abbey Road'] });
    vi.advanceTimersByTime(700);
    service.searchFieldValue = 'abc';
    expect(isSearching).toBe(true);
    suggestion().flush(null, { status: 400, statusText: 'Bad Request' });
    expect([service.searchResults, isSearching]).toEqual([['Abbey Road'], false]);
  });

  it('changes the location to the entered coordinates only when it is saved', () => {
    const administration = new SiteAdministration({
      siteName: 'Office',
      regulatoryDomain: 'CA',
      detectedLocation: { address: 'Old', latitude: 45.5, longitude: -73.6 },
    });
    service.initFromSite(administration, undefined, '1');
    service.searchFieldValue = '47.3, 8.5';
    suggestion().flush({ fromLatLong: true, latitude: 47.3, longitude: 8.5 });
    expect(service.searchResults).toEqual(['47.3, 8.5']);
    service.onSelectAddress('47.3, 8.5');
    expect(isSearching).toBe(true);
    place().flush({ address, addressCountry: 'CH', addressTimezone: 'Europe/Zurich' });
    expect([service.canSaveChanges(), service.hasRegulatoryDomainChanged(), isSearching]).toEqual([true, true, false]);

    let saved: unknown;
    service.saveChanges(administration).subscribe(result => (saved = result));
    http
      .expectOne({ method: 'GET', url: '/api/sites/1/administration' })
      .flush({ siteName: 'Office', regulatoryDomain: 'CA' });
    const write = http.expectOne('/api/sites/1/administration');
    const body = {
      siteName: 'Office',
      regulatoryDomain: 'CH',
      configuredLocation: { address: '47.3, 8.5', latitude: '47.3', longitude: '8.5' },
    };
    expect([write.request.method, write.request.body]).toEqual(['PUT', body]);
    expect(administration.regulatoryDomain).toBe(CountryEnum.fromApiId('CA'));
    write.flush(body);
    const zone = http.expectOne('/api/sites/1/timezone');
    expect([zone.request.method, zone.request.body]).toEqual(['PUT', { timezoneIana: 'Europe/Zurich' }]);
    zone.flush({ timezoneIana: 'Europe/Zurich' });
    expect(defaultTimeZone.value).toBe('Europe/Zurich');
    expect(saved).toMatchObject({
      timezone: { timezoneIana: 'Europe/Zurich' },
      administration: { siteName: 'Office' },
    });
  });

  it('reports that the time zone was not saved, even if the user has left the page', () => {
    const showNotification = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
    const administration = new SiteAdministration({ regulatoryDomain: 'CH', configuredLocation: address });
    service.initFromSite(administration, new Timezone({ timezoneIana: 'Europe/Zurich' }), '1');
    service.saveChanges(administration).subscribe({ error: () => undefined });
    service.ngOnDestroy();
    http.expectOne({ method: 'GET', url: '/api/sites/1/administration' }).flush({});
    http.expectOne('/api/sites/1/administration').flush({});
    http.expectOne('/api/sites/1/timezone').flush(null, { status: 400, statusText: 'Bad Request' });
    expect(showNotification.mock.lastCall?.[0].messageKey).toBe('location.timezone-not-saved');
  });

  it('looks up the selected address although the user continues typing', () => {
    let shown: string | undefined;
    service.getSelectedLocationObservable().subscribe(selection => (shown = selection?.getAddress()));
    service.onSelectAddress(address.address);
    service.searchFieldValue = 'ab';
    suggestion().flush({ addresses: ['Abbey Road'] });
    expect(isSearching).toBe(true);
    place().flush({ address, addressCountry: 'CH' });
    expect([shown, isSearching]).toEqual([address.address, false]);
    service.searchFieldValue = address.address;
    expect(service.searchResults).toEqual([address.address]);
  });

  it.each([
    ['a lost response', 0, 1],
    ['a 404', 404, 0],
  ])('rejects the address after %s, and shows a message only if the address may be valid', (_, status, messages) => {
    const showNotification = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
    service.onSelectAddress(address.address);
    place().flush(null, { status, statusText: 'Failed' });
    expect([service.canSaveChanges(), showNotification.mock.calls.length]).toEqual([false, messages]);
  });

  it("looks up an address only once, and can't save an unknown one", () => {
    service.onSelectAddress(address.address);
    place().flush({ address, addressCountry: 'CH' });
    service.onSelectAddress(address.address);
    service.onSelectAddress('Nowhere');
    place().flush(null, { status: 404, statusText: 'Not Found' });
    expect([service.canSaveChanges(), isSearching]).toEqual([false, false]);
    let failure: unknown;
    service.saveChanges(new SiteAdministration()).subscribe({ error: (error: unknown) => (failure = error) });
    expect(String(failure)).toContain('Can not save without a selected location');
  });
});

import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConfigService } from '@common/backend/config.service';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { of } from 'rxjs';

import { AccountLocationServiceDatasource } from './location-service.datasource';
import { LocationSuggestionDatasource, LocationSuggestions } from './location-suggestion.datasource';
import { SiteLocationSelection } from './site-location-selection';

describe('locations', () => {
  const address = { address: 'Main Street', latitude: '45.5', longitude: -73.6 };

  it.each([
    [{ address, addressCountry: 'CA' }, true],
    [{ address, addressCountry: 'CA', error: 'incompatibleSku' }, false],
    [{ address, addressCountry: 'CA', error: 'newer than this' }, false],
    [{ address: { ...address, latitude: 0 }, addressCountry: 'CA' }, false],
    [{ address }, false],
  ])('%j is valid: %s', (reply, isValid) => {
    expect(SiteLocationSelection.isValidLocation(SiteLocationSelection.fromReply(reply))).toBe(isValid);
  });

  it.each([
    [{ fromLatLong: true, latitude: 45.5, longitude: -73.6 }, '45.5, -73.6'],
    [{ fromLatLong: true, latitude: 0, longitude: -73.6 }, 'undefined'],
    [{ latitude: 45.5, longitude: -73.6 }, 'undefined'],
  ])('%j contains the coordinates %s', (reply, coordinates) => {
    expect(String(new LocationSuggestions(reply).coordinates)).toBe(coordinates);
  });

  it('shows no message if the response to a search for addresses is lost', () => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of('https://cloud'));
    const messages = vi.spyOn(TestBed.inject(ConnectivityIssueService), 'connectivityIssueDetected');
    const failed = vi.fn();
    TestBed.inject(LocationSuggestionDatasource).execute('Main Street', 5).subscribe({ error: failed });
    TestBed.inject(AccountLocationServiceDatasource).getLocation('Main Street').subscribe({ error: failed });
    for (const request of TestBed.inject(HttpTestingController).match(() => true)) request.error(new ProgressEvent(''));
    expect([failed.mock.calls.length, messages.mock.calls]).toEqual([2, []]);
  });

  it('limits the search text to 200 characters', () => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of('https://cloud'));
    const http = TestBed.inject(HttpTestingController);
    const typed = 'x'.repeat(250);
    TestBed.inject(LocationSuggestionDatasource).execute(typed, 5).subscribe();
    TestBed.inject(AccountLocationServiceDatasource).getLocation(typed).subscribe();
    expect(http.expectOne('https://cloud/api/locationSuggestion').request.body).toEqual({
      partialAddress: 'x'.repeat(200),
      maxResults: 5,
    });
    expect(http.expectOne('https://cloud/api/locationService').request.body).toEqual({ address: 'x'.repeat(200) });
  });
});

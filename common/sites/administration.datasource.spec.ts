import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConfigService } from '@common/backend/config.service';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { EntitySubscriberService } from '@common/backend/entity-subscriber.service';
import { Observable, of } from 'rxjs';

import { AdministrationDatasource } from './administration.datasource';

describe('AdministrationDatasource', () => {
  const address = '/api/sites/1/administration';
  let http: HttpTestingController;
  let datasource: AdministrationDatasource;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of(''));
    TestBed.inject(EntitySubscriberService).setSelected({ id: '1' });
    http = TestBed.inject(HttpTestingController);
    datasource = TestBed.inject(AdministrationDatasource);
  });
  afterEach(() => http.verify());

  /**
   * Starts an action and loses its response. The datasource then reads the site to find out whether the action has
   * succeeded: `respond` sends the response to this request. Returns the reported outcome.
   */
  function loseResponse(
    action: Observable<unknown>,
    name: string,
    respond: (request: ReturnType<HttpTestingController['expectOne']>) => void,
  ) {
    let result = '';
    action.subscribe({ complete: () => (result = 'done'), error: () => (result = 'failed') });
    http.expectOne(`${address}?action=${name}`).flush(null, { status: 500, statusText: 'Server Error' });
    respond(http.expectOne(address));
    return result;
  }

  it('checks the accounts of the site if the response to an invitation is lost', () => {
    const accounts = [{ userId: 'b', email: 'B@x.example' }];
    expect(
      loseResponse(datasource.addAccount('b@x.example', 'viewer'), 'addAccount', request =>
        request.flush({ accounts }),
      ),
    ).toBe('done');
    expect(
      loseResponse(datasource.addAccount('c@x.example', 'viewer'), 'addAccount', request =>
        request.flush({ accounts }),
      ),
    ).toBe('failed');
  });

  it('regards a 404 for the site as success when the user removes their own access', () => {
    const refuse = (request: ReturnType<HttpTestingController['expectOne']>) =>
      request.flush(null, { status: 404, statusText: 'Not Found' });
    expect(loseResponse(datasource.revokeAccount('me@x.example'), 'removeAccount', refuse)).toBe('done');
    expect(loseResponse(datasource.addAccount('b@x.example', 'viewer'), 'addAccount', refuse)).toBe('failed');
  });

  it('regards a 404 for an account as success when it is removed', () => {
    const issues: unknown[] = [];
    TestBed.inject(ConnectivityIssueService)
      .getConnectivityIssueObservable()
      .subscribe(issue => issues.push(issue));
    datasource.revokeAccount('b@x.example').subscribe({ complete: () => issues.push('done') });
    http.expectOne(`${address}?action=removeAccount`).flush(null, { status: 404, statusText: 'Not Found' });
    http.expectOne(address).flush({ accounts: [] });
    expect(issues).toEqual(['done']);
  });

  it('sends only the new name', () => {
    datasource.rename('Inn').subscribe();
    const { request } = http.expectOne(address);
    expect([request.method, request.body]).toEqual(['PUT', { siteName: 'Inn' }]);
  });

  it('reads the site again if it is renamed meanwhile, because the response may contain the old name', () => {
    const names: unknown[] = [];
    datasource.getOnce().subscribe(site => names.push(site.getAdministration().siteName));
    const before = http.expectOne(address);
    datasource.rename('Inn').subscribe();
    http.expectOne({ method: 'PUT', url: address }).flush({ siteName: 'Inn' });
    expect(before.cancelled).toBe(true);
    http.expectOne({ method: 'GET', url: address }).flush({ siteName: 'Inn' });
    expect(names).toEqual(['Inn']);
  });
});

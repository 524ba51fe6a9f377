/*
 * Checks the parts of the organisation's datasources that are easy to break: the order of takeover
 * requests, the phone number pattern, and the URLs and bodies of requests. The URL test subscribes
 * to one call at a time and then matches the request it caused. No replies are sent, so the
 * conversion of replies by the datasources isn't covered there.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConfigService } from '@common/backend/config.service';
import { of } from 'rxjs';

import { CustomerSiteCloningDatasource, UnmanagedSiteCloningDatasource } from './customer-sites.datasource';
import { PhoneNumber } from './customers.datasource';
import { TakeoverRequestList, TakeoverRequestsDatasource } from './takeover-requests.datasource';
import { UnmanagedSitesDatasource } from './unmanaged-sites.datasource';
import { YorbUserAccount, YorbUserAccountsDatasource } from './yorb-user-accounts.datasource';

describe('managing organisation', () => {
  it('lists requests without an update first, then the newest', () => {
    const { requests } = new TakeoverRequestList({
      elements: [{ id: 'a', updatedTime: 10 }, { id: 'b' }, { id: 'c', updatedTime: 20 }],
    });
    // `b` has no update time and comes first, then `c` with 20 before `a` with 10.
    expect(requests.map(({ id }) => id)).toEqual(['b', 'c', 'a']);
  });

  // The second number ends in six digits, the most that the pattern accepts. The last has seven
  // digits in total, but at least ten are needed.
  it.each([
    ['+(514) 555-1234', true],
    ['514.555.123456', true],
    ['51-555-1234', false],
    ['5145551', false],
  ])('validates the phone number %s: %s', (text, isValid) => expect(new PhoneNumber(text).isValid).toBe(isValid));

  it('sends its requests to the correct URLs', () => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    // The mocked observable emits synchronously, so the request is already pending when
    // `expectPost` looks for it right after `subscribe`.
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of(''));
    const http = TestBed.inject(HttpTestingController);
    // `expectOne` throws unless exactly one pending request matches, so a missing or repeated
    // request fails the test as well.
    const expectPost = (url: string, body: unknown) =>
      expect(http.expectOne({ method: 'POST', url }).request.body).toEqual(body);

    TestBed.inject(UnmanagedSitesDatasource).batchMoveSitesToCustomer(['1'], 'c').subscribe();
    expectPost('/yorbApi/unmanagedSites/batchExecute?action=moveSiteToCustomer', {
      entityIds: ['1'],
      actionBody: { customerId: 'c' },
    });
    TestBed.inject(UnmanagedSitesDatasource).releaseSite('1').subscribe();
    expectPost('/yorbApi/unmanagedSites/1?action=releaseSite', { id: '1' });
    TestBed.inject(TakeoverRequestsDatasource).typedCreateTakeoverRequest('a@x.example').subscribe();
    expectPost('/yorbApi/takeoverRequests', { siteAdminEmail: 'a@x.example' });
    TestBed.inject(YorbUserAccountsDatasource)
      .typedBatchUpdate([new YorbUserAccount({ id: 'u', email: 'a@x.example', role: 'owner' })])
      .subscribe();
    // The role is converted to an enum member and back, and the fields that the server maintains
    // aren't sent.
    expectPost('/yorbApi/userAccounts/batchUpdate', [{ id: 'u', email: 'a@x.example', role: 'owner' }]);
    TestBed.inject(UnmanagedSiteCloningDatasource).create({}, { siteId: '1' }).subscribe();
    expectPost('/yorbApi/unmanagedSites/1/siteCloning', {});
    // No customer is selected in this test, so the customer ID is taken from the options.
    TestBed.inject(CustomerSiteCloningDatasource).create({}, { siteId: '1', customerId: 'c' }).subscribe();
    expectPost('/yorbApi/customers/c/sites/1/siteCloning', {});
  });
});

import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConfigService } from '@common/backend/config.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { AccessControlPolicy } from '@common/policies/access-control-policy';
import { of } from 'rxjs';

import { DomainRecord } from './domain';
import { DomainDatasource } from './domain.datasource';

describe('DomainDatasource', () => {
  it.each<[string, DomainRecord, (string | undefined)[]]>([
    ['adds a policy together with a site', { connectedSiteIds: [], policies: [] }, [undefined]],
    [
      'adds no second policy if the site has been connected meanwhile',
      { connectedSiteIds: ['b'], policies: [{ id: 'p', name: 'Lodge' }] },
      ['p'],
    ],
  ])('%s', (_case, meanwhile, policies) => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of(''));
    const http = TestBed.inject(HttpTestingController);
    const datasource = TestBed.inject(DomainDatasource);
    const stored = { id: 'd', domainName: 'Town', mainSiteId: 'a', connectedSiteIds: [], policies: [] };
    datasource.getOnce().subscribe(domains => {
      const copy = copyToEdit(domains.getEntity('d')!);
      copy.connectedSiteIds = ['b'];
      copy.policies = [AccessControlPolicy.create({ name: 'Lodge' })];
      // this action makes the cached domains stale, so that `typedUpdate` has to read the domains again
      datasource.removeSite({ domainId: 'x', siteId: 'y' }).subscribe();
      http.expectOne('/api/domains/x?action=removeSite').flush({});
      datasource.typedUpdate(copy).subscribe();
    });
    http.expectOne('/api/domains').flush({ elements: [stored] });
    http.expectOne('/api/domains').flush({ elements: [{ ...stored, ...meanwhile }] });
    const { body } = http.expectOne('/api/domains/d').request as { body: DomainRecord };
    expect([body.connectedSiteIds, body.policies?.map(({ id }) => id)]).toEqual([['b'], policies]);
  });
});

import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConnectivityIssueService, RequestErrorEnum } from '@common/backend/connectivity-issue.service';
import { GlobalCacheService } from '@common/backend/global-cache.service';
import { mayHaveSucceeded } from '@common/backend/lost-response';
import { ApiSiteRole } from '@common/wire/access';

import { InitialSetupWizardDatasource } from './initial-setup-wizard.datasource';
import { PotentialSiteRequestErrorEnum } from './potential-site-request-error-enum';
import { SiteList } from './site-list';
import { SiteDatasource } from './site.datasource';

describe('site repositories', () => {
  let http: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    http = TestBed.inject(HttpTestingController);
  });
  afterEach(() => vi.useRealTimers());

  /** Tries to create a site. The returned object collects the error and the reported connectivity issues. */
  const createSite = () => {
    const outcome: { failure?: unknown; issues: RequestErrorEnum[] } = { issues: [] };
    TestBed.inject(ConnectivityIssueService)
      .getConnectivityIssueObservable()
      .subscribe(issue => outcome.issues.push(issue));
    TestBed.inject(InitialSetupWizardDatasource)
      .create({})
      .subscribe({ error: (error: unknown) => (outcome.failure = error) });
    return outcome;
  };

  it('keep the number of sites when a single site is loaded', () => {
    const sites = TestBed.inject(SiteDatasource);
    const counts = () =>
      [SiteList.NUMBER_OF_SITES, SiteList.NUMBER_OF_SITES_AS_ADMIN].map(key =>
        TestBed.inject(GlobalCacheService).get(key),
      );
    vi.advanceTimersByTime(0);
    sites.getOnce().subscribe();
    http.expectOne('/api/sites').flush({ elements: [{ id: '1', userRoleOnSite: ApiSiteRole.Viewer }, { id: '2' }] });
    expect(counts()).toEqual([2, 1]);
    sites.getOnceBySite('2').subscribe();
    http.expectOne('/api/sites/2').flush({ id: '2' });
    expect(counts()).toEqual([2, 1]);
  });

  it.each([
    ['{"error":"deviceOnAnotherSiteNetwork"}', PotentialSiteRequestErrorEnum.SITE_ALREADY_CREATED, []],
    [{ error: 'modelNotSupported' }, PotentialSiteRequestErrorEnum.SOME_DEVICES_IN_ERROR, []],
    [{ error: 'unheard-of' }, expect.objectContaining({ status: 400 }), [RequestErrorEnum.ADD_FAILED]],
    ['no JSON', expect.objectContaining({ status: 400 }), [RequestErrorEnum.ADD_FAILED]],
  ])('return the reason for the refusal %j, or report an error', (body, expected, reported) => {
    const outcome = createSite();
    http.expectOne('/api/initialSetup').flush(body, { status: 400, statusText: 'Bad Request' });
    expect(outcome).toEqual({ failure: expected, issues: reported });
  });

  it('leave a lost response to the caller', () => {
    const outcome = createSite();
    http.expectOne('/api/initialSetup').error(new ProgressEvent('error'));
    expect([mayHaveSucceeded(outcome.failure), outcome.issues]).toEqual([true, []]);
  });
});

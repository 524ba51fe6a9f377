import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { SelectedSiteService } from '@common/backend/selected-entities';

import { ApplicationCategoryEnum } from './application-category-enum';
import { ApplicationCategoryUsageDatasource } from './application-category-usage.datasource';
import { ApplicationContainer, CategoryOnNetworkReply } from './application-container';
import { ApplicationStatusEnum } from './application-status-enum';
import { ApplicationVisibilityAndControlLevelEnum } from './application-visibility-and-control-level-enum';
import { ApplicationsConfigDatasource } from './applications-config.datasource';

const { BUSINESS_AND_ECONOMY, GAMING, STREAMING, UNKNOWN, WEB, WIRED } = ApplicationCategoryEnum;
const STAFF = { wirelessNetworkDescription: { id: 's', name: 'Staff' } };
const TILLS = { wiredNetworkDescription: { id: 't', name: 'Tills' }, networkSsid: 'not this one' };

const moved = (
  applicationCategory: string,
  down: number,
  up: number,
  more: CategoryOnNetworkReply,
): CategoryOnNetworkReply => ({
  applicationCategory,
  downstreamDataTransferredDuringLast24HoursInBytes: down,
  upstreamDataTransferredDuringLast24HoursInBytes: up,
  isBlockable: true,
  ...more,
});

const categories = (list: { getApplicationCategory(): ApplicationCategoryEnum }[]) =>
  list.map(usage => usage.getApplicationCategory());

describe('ApplicationContainer', () => {
  it('adds up the usage of a category over all networks, and keeps the usage of each network', () => {
    const container = new ApplicationContainer({
      elements: [
        moved('web', 60, 20, { ...STAFF, isBlocked: true }),
        moved('gaming', 100, 0, TILLS),
        moved('web', 15, 5, TILLS),
      ],
    });
    const web = container.getApplication(WEB)!;
    expect([web.getDataTransferred().getValueInBytes(), web.getUsagePercent(), web.getStatus()]).toEqual([
      100,
      50,
      ApplicationStatusEnum.SOME_BLOCKED,
    ]);
    expect(container.getApplicationByNetwork(WEB, 'Tills')!.getFormattedUsagePercent(1)).toBe('16.7 %');
    expect(container.getNetworkSsidList()).toEqual(['Staff', 'Tills']);
    const totals = [
      container.getTotalDataTransferredAllNetworks(),
      container.getTotalDataDownloaded('Tills'),
      container.getTotalDataUploaded('Tills'),
      container.getTotalDataTransferred('?'),
    ];
    expect(totals.map(size => size.getValueInBytes())).toEqual([200, 115, 5, 0]);
    expect(container.getApplicationUsageSortedList('?')).toEqual([]);
  });

  it('sorts by usage, then by rank, with blocked categories last', () => {
    const container = new ApplicationContainer({
      elements: [
        moved('gaming', 900, 0, { ...STAFF, isBlocked: true }),
        moved('wired', 5, 0, STAFF),
        moved('dreaming', 5, 0, STAFF),
        moved('streaming', 7, 0, STAFF),
        moved('business-and-economy', 7, 0, STAFF),
        moved('web', 800, 0, { ...STAFF, isBlocked: true }),
        moved('web', 1, 0, TILLS),
      ],
    });
    expect(categories(container.getApplicationUsageSortedListAllNetworks())).toEqual([
      WEB,
      BUSINESS_AND_ECONOMY,
      STREAMING,
      UNKNOWN,
      WIRED,
      GAMING,
    ]);
    expect(categories(container.getApplicationUsageSortedListWithoutWired())).not.toContain(WIRED);
    expect(categories(container.getApplicationUsageSortedList('Staff'))).toEqual([
      BUSINESS_AND_ECONOMY,
      STREAMING,
      UNKNOWN,
      WIRED,
      WEB,
      GAMING,
    ]);
  });

  it('returns the five applications with the highest usage over all networks', () => {
    const used = (...bytes: number[]) =>
      bytes.map((dataTransferredInBytes, index) => ({ applicationName: `App ${index}`, dataTransferredInBytes }));
    const container = new ApplicationContainer({
      elements: [
        moved('web', 0, 0, { ...STAFF, applicationUsage: used(1, 2, 3, 4, 5, 6) }),
        moved('web', 0, 0, { ...TILLS, applicationUsage: used(0, 9) }),
      ],
    });
    expect(
      container
        .getApplication(WEB)!
        .getTopApplications()
        .map(one => [one.applicationName, one.dataTransferredInBytes]),
    ).toEqual([
      ['App 1', 11],
      ['App 5', 6],
      ['App 4', 5],
      ['App 3', 4],
      ['App 2', 3],
    ]);
    expect(container.getApplicationByNetwork(WEB, 'Staff')!.getTopApplications()).toHaveLength(6);
  });

  it('lists each policy of a category only once', () => {
    const by = (id: string) => ({ effectivePolicy: { policy: { id, name: id } } });
    const container = new ApplicationContainer({
      elements: [
        moved('web', 0, 0, { ...STAFF, ...by('a') }),
        moved('web', 0, 0, { ...TILLS, ...by('a') }),
        moved('web', 0, 0, by('b')),
      ],
    });
    expect(container.getEffectivePoliciesByApplicationCategory(WEB).map(({ policy }) => policy.id)).toEqual(['a', 'b']);
    expect(container.getEffectivePoliciesByApplicationCategory(GAMING)).toEqual([]);
  });
});

describe('changing the application settings', () => {
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: '1' });
  });
  afterEach(() => http.verify());

  it.each([true, false])('blocks by network ID, and checks the networks after a lost response: %s', isBlocked => {
    const outcome = vi.fn();
    TestBed.inject(ApplicationCategoryUsageDatasource)
      .updateNetworksApplicationBlockStatus(['s'], ['t'], GAMING)
      .subscribe({ next: () => outcome(true), error: () => outcome(false) });
    const request = http.expectOne(({ urlWithParams }) =>
      urlWithParams.endsWith('/sites/1/applicationCategoryUsage?action=updateNetworksApplicationBlockStatus'),
    );
    expect(request.request.body).toEqual({
      networksApplicationBlockStatus: {
        applicationCategory: 'gaming',
        blockedNetworkIds: ['s'],
        unblockedNetworkIds: ['t'],
      },
    });
    request.flush(null, { status: 500, statusText: 'Server Error' });
    http
      .expectOne({ method: 'GET', url: '/api/sites/1/networksSummary' })
      .flush({ elements: [{ id: 's', blockedApplications: isBlocked ? ['web', 'gaming'] : ['web'] }, { id: 't' }] });
    expect(outcome.mock.calls).toEqual([[isBlocked]]);
  });

  it('emits a new level before the response, and refreshes after an error', () => {
    const datasource = TestBed.inject(ApplicationsConfigDatasource);
    const announced: unknown[] = [];
    datasource.onPreUpdate.subscribe(level => announced.push(level));
    const refresh = vi.spyOn(datasource, 'forceRefresh');
    datasource.updateApplicationVisibilityAndControl(ApplicationVisibilityAndControlLevelEnum.SUMMARY);
    const request = http.expectOne(
      ({ method, url }) => method === 'PUT' && url.endsWith('/sites/1/applicationCategoryUsageConfiguration'),
    );
    expect([announced, request.request.body]).toEqual([
      [ApplicationVisibilityAndControlLevelEnum.SUMMARY],
      { kind: 'applicationCategoryUsageConfiguration', isApplicationCategorizationEnabled: false },
    ]);
    request.flush(null, { status: 400, statusText: 'Bad Request' });
    expect(refresh).toHaveBeenCalled();
  });
});

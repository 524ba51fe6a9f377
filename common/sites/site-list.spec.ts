import { ApiSiteCapability, ApiSitePermission, ApiSiteRole } from '@common/wire/access';
import { ApiHealthSeverity } from '@common/wire/health';

import { Site, SiteRecord } from './site';
import { SiteList } from './site-list';
import { SiteStateEnum } from './site-state-enum';

const scored = (name: string, score?: number, scoreSeverity = ApiHealthSeverity.Good): SiteRecord => ({
  id: name,
  name,
  currentHealthScore: { score, scoreSeverity },
});

const domainReady = {
  capabilities: { capabilities: [ApiSiteCapability.Domain] },
  userPermissions: [ApiSitePermission.YorbCustomersDomainsExecuteAddSite],
};

describe('SiteList', () => {
  it('sorts by health score, then by name, with missing scores last', () => {
    const sites = new SiteList({
      elements: [
        scored('unknown', 3, ApiHealthSeverity.None),
        scored('good', 80),
        scored('b', 40),
        scored('a', 40),
        scored('poor', 20),
      ],
    });
    expect(sites.getSortedSiteList().map(String)).toEqual(['poor', 'a', 'b', 'good', 'unknown']);
  });

  it('accepts a list, a single site and no data', () => {
    expect(new SiteList({ elements: [{ id: '1' }, { id: '2', capabilities: null }] }).getNbOfSites()).toBe(2);
    expect(new SiteList({ id: '1' }).getFirstSite()?.id).toBe('1');
    expect(new SiteList().getNbOfSites()).toBe(0);
  });

  it('counts a site without a role as administered by the user', () => {
    const sites = new SiteList({ elements: [{ id: '1', userRoleOnSite: ApiSiteRole.Viewer }, { id: '2' }] });
    expect(sites.getNbOfSitesAsAdmin()).toBe(1);
    expect(sites.getFirstSiteAsAdmin()?.id).toBe('2');
  });

  it('sorts the names of sites naturally, and leaves out unknown sites', () => {
    const sites = new SiteList({
      elements: [
        { id: '1', name: 'Site 10' },
        { id: '2', name: 'site 2' },
      ],
    });
    expect(sites.getSiteNames(['1', 'gone', '2'])).toBe('site 2, Site 10');
  });

  it('requires two available sites for a new domain', () => {
    const isEnough = (...elements: SiteRecord[]) => new SiteList({ elements }).hasMinimumSitesAvailableToCreateDomain();
    const free = { id: '1', ...domainReady };
    expect(isEnough(free, { ...free, id: '2' })).toBe(true);
    expect(isEnough(free, { ...free, id: '2', domainId: 'taken' })).toBe(false);
    expect(isEnough(free, { ...free, id: '2', userPermissions: [] })).toBe(false);
    expect(isEnough(free, { ...free, id: '2', capabilities: {} })).toBe(false);
  });
});

describe('Site', () => {
  it('prefers the configured location to the detected one, and ignores coordinates of zero', () => {
    const detectedLocation = { address: 'found', latitude: 1, longitude: 2 };
    const { location } = new Site({
      configuredLocation: { address: 'set', latitude: '0', longitude: '5' },
      detectedLocation,
    });
    expect([location.isAutoGeoLocated, location.getAddress(), location.getCoordinatesString()]).toEqual([
      true,
      'found',
      '1, 2',
    ]);
    expect(location.prepareData()).toEqual({});

    const moved = new Site({
      configuredLocation: { address: 'set', latitude: '50.5', longitude: 7 },
      detectedLocation,
    }).location.clone();
    expect(moved.prepareData()).toEqual({ configuredLocation: { address: 'set', latitude: '50.5', longitude: '7' } });
  });

  it('prefers maintenance and updates to the connection state', () => {
    expect(new Site({ isMaintenanceMode: true, updateInProgress: true, status: 'down' }).getSiteState()).toBe(
      SiteStateEnum.MAINTENANCE,
    );
    expect(new Site({ updateInProgress: true, status: 'down' }).getSiteState()).toBe(SiteStateEnum.UPDATING);
    expect(new Site({ status: 'down' }).getSiteState().getApiId()).toBe('down');
  });
});

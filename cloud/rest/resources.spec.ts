import { nowInSeconds } from '../model/alerts';
import { localTimeToSeconds, nextWindow } from '../model/maintenance';
import { startTestCloud } from '../testing';

const OWNER = 'owner@demo.example';

describe('resources', () => {
  let service: Awaited<ReturnType<typeof startTestCloud>>;
  beforeAll(async () => void (service = await startTestCloud()));
  beforeEach(() => service.cloud.reset());
  afterEach(() => expect(service.cloud.problems).toEqual([]));
  afterAll(() => service.stop());

  const owner = (method: string, path: string, body?: object) => service.api(OWNER, method, `/api/${path}`, body);
  const siteOf = async (id: string) => (await owner('GET', `sites/${id}`)).body;

  it('adds sites to a domain and removes them', async () => {
    const body = {
      domainName: 'Town',
      mainSiteId: 'northside-works',
      connectedSiteIds: ['market-street'],
      policies: [{ name: 'Market Street Shop', siteId: 'market-street' }],
    };
    const { body: domain } = await owner('POST', 'domains', body);
    expect(domain).toMatchObject({ domainName: 'Town', mainSiteName: 'Northside Works' });
    expect(domain.policies[0].id).toEqual(expect.any(String));
    expect(await siteOf('market-street')).toMatchObject({ domainId: domain.id, domainName: 'Town' });
    expect((await owner('GET', `domains/${domain.id}/`)).body.sitePairConnectionStatuses).toMatchObject([
      { connectedSiteId: 'market-street', state: 'connecting' },
    ]);

    expect((await owner('POST', 'domains', { ...body, mainSiteId: 'warehouse-12' })).status).toBe(409);
    expect((await owner('POST', 'domains', { ...body, mainSiteId: 'town-library' })).status).toBe(403);
    expect((await owner('PUT', `domains/${domain.id}`, { ...body, domainName: 'Ü'.repeat(17) })).status).toBe(400);
    expect((await service.api('viewer@demo.example', 'DELETE', `/api/domains/${domain.id}`)).status).toBe(403);

    await owner('POST', `domains/${domain.id}?action=removeSite`, { siteId: 'market-street' });
    expect((await owner('GET', `domains/${domain.id}/`)).body).toMatchObject({ connectedSiteIds: [], policies: [] });
    await owner('DELETE', 'sites/northside-works');
    expect((await owner('GET', `domains/${domain.id}/`)).status).toBe(404);
  });

  it('returns the health of a domain, and overlapping networks of its sites', async () => {
    const { body: dashboard } = await owner('GET', 'domains/harbour-group/dashboard');
    expect(dashboard).toMatchObject({
      domainSiteConnectionsOverview: { goodCount: 1, poorCount: 1 },
      policiesOverview: { totalCount: 1 },
    });
    expect(dashboard.healthOverview.historicalScore).toHaveLength(48);
    const { body } = await owner('POST', 'potentialDomain/wiredNetworks', {
      mainSiteId: 'northside-works',
      connectedSiteIds: ['market-street'],
    });
    expect(body.connectedSiteNetworks[0]).toMatchObject({
      siteId: 'market-street',
      isManagement: true,
      overlapsDomainIpSubnets: false,
    });
    expect(
      (
        await owner('POST', 'potentialDomain/wiredNetworks', {
          domainId: 'harbour-group',
          connectedSiteIds: ['kessler-dental'],
        })
      ).status,
    ).toBe(409);
  });

  it('keeps a network that connects its site to the other sites of a domain', async () => {
    const path = 'sites/harbour-hotel';
    const guests = (await owner('GET', `${path}/wiredNetworks`)).body.elements[1];
    const deletion = () => owner('DELETE', `${path}/wiredNetworks/${guests.id}`);
    const { body: domain } = await owner('GET', 'domains/harbour-group/');
    const [policy] = domain.policies;
    const setPolicies = (policies: object[]) => owner('PUT', 'domains/harbour-group/policies', { policies });
    await setPolicies([policy, { ...policy, id: undefined, wiredNetworkIds: [guests.id] }]);
    const { domainIpSubnets, domainIpSubnetSources } = (await owner('GET', `${path}/reservedIpSubnets`)).body;
    const { network, netmask } = guests.dhcpScope;
    expect(domainIpSubnetSources).toContainEqual(
      expect.objectContaining({ siteId: 'harbour-hotel', networkId: guests.id, ipSubnet: { network, netmask } }),
    );
    expect(domainIpSubnets, 'only those of other sites').not.toContainEqual({ network, netmask });
    expect((await deletion()).status).toBe(409);
    await setPolicies([policy]);
    expect((await deletion()).status).toBe(200);
  });

  it('manages the accounts of a site', async () => {
    const act = (action: string, body: object) =>
      owner('POST', `sites/harbour-hotel/administration?action=${action}`, body);
    const accounts = async () =>
      (await owner('GET', 'sites/harbour-hotel/administration')).body.accounts as {
        userId: string;
        email: string;
        isActivated: boolean;
        roleOnSite: string;
      }[];

    await act('addAccount', { email: 'Night@desk.example', roleOnSite: 'delegate' });
    expect((await accounts()).at(-1)).toMatchObject({
      email: 'night@desk.example',
      isActivated: false,
      roleOnSite: 'delegate',
    });
    const token = /token=([\w-]+)/.exec(service.cloud.outbox.mails[0].link!)![1];
    await service.form('/new-password', { token, password: 'A-Good-Secret-1' });
    expect((await accounts()).at(-1)).toMatchObject({ isActivated: true });
    expect((await service.api('night@desk.example', 'GET', '/api/sites')).body.totalCount).toBe(1);

    await act('changeRole', { accountId: (await accounts()).at(-1)!.userId, roleOnSite: 'viewer' });
    expect((await accounts()).at(-1)!.roleOnSite).toBe('viewer');
    expect((await act('removeAccount', { email: 'gone@desk.example' })).status).toBe(404);
    expect((await act('removeAccount', { email: OWNER })).status).toBe(403);
    await act('addAccount', { email: 'fifth@desk.example', roleOnSite: 'viewer' });
    expect((await act('addAccount', { email: 'sixth@desk.example', roleOnSite: 'viewer' })).status).toBe(409);
    await act('replaceAccount', { currentAccountEmail: OWNER, newAccountEmail: 'new@demo.example' });
    expect((await owner('GET', 'sites/harbour-hotel')).status).toBe(404);
  });

  it('installs new software within a minute', async () => {
    const before = (await owner('GET', 'sites/harbour-hotel/maintenance')).body;
    expect(before).toMatchObject({ state: 'not-in-maintenance', newUpdateVersion: '3.4.0' });
    expect((await siteOf('harbour-hotel')).activeAlertsCounters.activeInfoAlertsCount).toBe(1);
    expect((await owner('POST', 'sites/harbour-hotel/maintenance?action=updateSoftwareNow', {})).body.state).toBe(
      'started-maintenance',
    );
    expect((await siteOf('harbour-hotel')).updateInProgress).toBe(true);
    service.cloud.model.sites.find('harbour-hotel')!.maintenance.startedTime! -= 60;
    const after = (await owner('GET', 'sites/harbour-hotel/maintenance')).body;
    expect(after).toMatchObject({ state: 'not-in-maintenance', currentVersion: '3.4.0' });
    const { elements: devices } = (await owner('GET', 'sites/harbour-hotel/inventory')).body;
    expect(after, 'one device was offline').toMatchObject({
      upToDateDeviceCount: devices.length - 1,
      notUpToDateOnlineDeviceCount: 0,
      notUpToDateOfflineDeviceCount: 1,
    });
    expect(devices.find(({ status }: { status: string }) => status === 'down')).toMatchObject({
      isUpToDate: false,
      deviceSoftwareVersion: '3.3.2',
    });
    expect(after.newUpdateVersion).toBeUndefined();
    expect(await siteOf('harbour-hotel')).toMatchObject({
      updateInProgress: false,
      activeAlertsCounters: { activeInfoAlertsCount: 0 },
    });
    expect((await owner('POST', 'sites/harbour-hotel/maintenance?action=updateSoftwareNow', {})).status).toBe(409);
  });

  it('installs at the planned time, and keeps the old version if that fails', async () => {
    const { maintenance } = service.cloud.model.sites.find('harbour-hotel')!;
    maintenance.scheduledTime = nowInSeconds() - 10;
    expect((await owner('GET', 'sites/harbour-hotel/maintenance')).body).toMatchObject({
      state: 'downloading-installing',
    });
    service.cloud.model.isUpdateFailing = true;
    maintenance.startedTime! -= 60;
    expect((await owner('GET', 'sites/harbour-hotel/maintenance')).body).toMatchObject({
      state: 'not-in-maintenance',
      currentVersion: '3.3.2',
      newUpdateVersion: '3.4.0',
    });
  });

  it('uses the local time of the site', () => {
    const iso = (local: string, zone: string) => new Date(localTimeToSeconds(local, zone) * 1000).toISOString();
    expect(iso('2026-01-15T03:00:00', 'America/Toronto')).toBe('2026-01-15T08:00:00.000Z');
    expect(iso('2026-03-29T01:30:00', 'Europe/Berlin')).toBe('2026-03-29T00:30:00.000Z');
    expect(iso('2026-03-29T03:30:00', 'Europe/Berlin')).toBe('2026-03-29T01:30:00.000Z');

    const site = service.cloud.model.sites.find('harbour-hotel')!;
    const window = new Date(nextWindow(site, nowInSeconds()) * 1000);
    expect(
      window.toLocaleString('en-GB', { timeZone: site.timezone, weekday: 'long', hour: '2-digit', minute: '2-digit' }),
    ).toMatch(/^Sunday.*03:00$/);
  });

  it('finds places by words and by coordinates', async () => {
    const suggest = async (partialAddress: string) =>
      (await owner('POST', 'locationSuggestion', { partialAddress, maxResults: 9 })).body;
    expect((await suggest('market usa')).addresses).toHaveLength(2);
    expect(await suggest('45.5, -73.6')).toMatchObject({ fromLatLong: true, latitude: 45.5, longitude: -73.6 });
    const locate = async (address: string) =>
      (await owner('POST', 'sites/harbour-hotel/locationService', { address })).body;
    expect(await locate('45.5, -73.6')).toMatchObject({
      address: { latitude: 45.5 },
      addressTimezone: 'America/Toronto',
      addressCountry: 'CA',
    });
    expect((await locate('Nowhere')).error).toBe('unknownLocation');
    expect((await locate('Calle 23, La Habana, Cuba')).error).toBe('unsupportedCountry');
  });

  it('gives an organisation access to the sites that the user selects', async () => {
    const { sites, alertId } = (await owner('GET', 'yorbTakeover')).body;
    expect(sites.map(({ siteId }: { siteId: string }) => siteId)).not.toContain('town-library');
    expect((await owner('GET', 'globalAlerts')).body.elements).toMatchObject([
      { id: alertId, type: 'yorbTakeoverRequest' },
    ]);
    await owner('POST', 'yorbTakeover?action=acceptYorbTakeoverRequest', { siteIds: ['warehouse-12'] });
    expect((await owner('GET', 'globalAlerts')).body.elements).toEqual([]);
    expect((await service.api('provider@demo.example', 'GET', '/api/sites')).body.totalCount).toBe(1);
  });
});

/** Endpoints for domains: groups of sites whose networks are connected to each other. */
import { randomUUID } from 'node:crypto';
import Type, { type Static } from 'typebox';
import { ApiSitePermission, ApiYorbPermission } from '@common/wire/access';
import { ApiDomainSiteAction } from '@common/wire/sites';
import type { Account } from '../model/accounts';
import { alertCounters, alertRecord, nowInSeconds } from '../model/alerts';
import {
  connectionOf,
  type Domain,
  isAdministrator,
  MAX_DOMAIN_NAME_BYTES,
  MAX_DOMAINS,
  MAX_SITES_IN_A_DOMAIN,
} from '../model/domains';
import type { Model } from '../model/model';
import { toNumber } from '../model/network/addresses';
import { snapshotOf } from '../model/network/changes';
import { countsOf } from '../model/network/health';
import { HISTORY_SECONDS, type Snapshot, historyOf, PERIOD_SECONDS, sum } from '../model/network/snapshot';
import { addressOf } from '../model/network/network';
import type { WiredNetwork } from '../model/network/networks';
import { trendOf } from '../model/site-health';
import { permissionsOf, type Site } from '../model/sites';
import { badRequest, conflict, forbidden, notFound, requireUniqueName } from '../http-error';
import { listOf, type Rest } from './rest';

const DomainBody = Type.Object({
  domainName: Type.String({ minLength: 1 }),
  mainSiteId: Type.String(),
  connectedSiteIds: Type.Array(Type.String()),
  policies: Type.Array(Type.Record(Type.String(), Type.Unknown())),
});
const PotentialDomain = Type.Object({
  domainId: Type.Optional(Type.String()),
  mainSiteId: Type.Optional(Type.String()),
  connectedSiteIds: Type.Array(Type.String()),
});
const SiteId = Type.Object({ siteId: Type.String() });

const ADMINISTRATOR_PERMISSIONS = Object.values(ApiYorbPermission).filter(permission =>
  /^customersDomains(Policies)?_/.test(permission),
);

export function domains(rest: Rest): void {
  rest.account.get('domains', ({ model, account }) => ({
    ...listOf(
      model.domains.of(account).map(domain => domainRecord(model, domain, account)),
      { maxNumberOfSitesInADomain: MAX_SITES_IN_A_DOMAIN, maxLengthOfDomainNames: MAX_DOMAIN_NAME_BYTES },
    ),
    maxElements: MAX_DOMAINS,
  }));

  rest.account.post('domains', { body: DomainBody }, ({ model, account, body }) => {
    if (model.domains.of(account).length >= MAX_DOMAINS) throw conflict('The maximum number of domains is reached');
    const main = requireJoinableSite(model, account, body.mainSiteId);
    const domain: Domain = { id: randomUUID(), name: '', mainSiteId: main.id, connections: [], policies: [] };
    write(model, account, domain, body);
    return domainRecord(model, model.domains.add(domain), account);
  });

  rest.domain.get('', ({ model, account, domain }) => {
    const [main, ...connected] = model.domains.sitesOf(domain);
    return {
      ...domainRecord(model, domain, account),
      sitePairConnectionStatuses: connected.map(site => ({
        mainSiteId: main.id,
        connectedSiteId: site.id,
        ...connectionTo(domain, main, site),
      })),
      domainSites: [main, ...connected].map(siteRecord),
    };
  });

  rest.domain.get('dashboard', ({ model, domain }) => {
    const sites = model.domains.sitesOf(domain);
    const [main, ...connected] = sites;
    const histories = sites.map(site => historyOf(snapshotOf(site)));
    const activeCount = domain.policies.filter(({ isEnabled }) => isEnabled).length;
    return {
      historyDurationSeconds: HISTORY_SECONDS,
      healthOverview: {
        currentScore: scoreOf(sites.map(snapshotOf)),
        scoreTrend: trendOf(worstOf(sites.map(snapshotOf)).site),
        samplePeriodSeconds: PERIOD_SECONDS,
        historicalScore: histories[0].map(({ time }, index) => ({
          sampleTime: time,
          healthScore: scoreOf(histories.map(history => history[index])),
        })),
      },
      alertsOverview: alertCounters(alertsOf(model, domain)),
      domainSiteConnectionsOverview: countsOf(connected.map(site => connectionTo(domain, main, site).health)),
      policiesOverview: { totalCount: domain.policies.length, activeCount },
    };
  });

  rest.account.post(
    'potentialDomain/wiredNetworks',
    { body: PotentialDomain },
    ({ model, account, body: { domainId, mainSiteId, connectedSiteIds } }) => {
      const domain = model.domains.of(account).find(({ id }) => id === domainId);
      if (domainId && !domain) throw notFound('Domain');
      const connected = connectedSiteIds.map(id => requireJoinableSite(model, account, id));
      const [main, ...others] = domain
        ? model.domains.sitesOf(domain)
        : [requireJoinableSite(model, account, mainSiteId ?? '')];
      const describe = (site: Site) =>
        site.network.wired.map(network => ({
          id: network.id,
          name: network.settings.wiredNetworkName,
          siteId: site.id,
          siteName: site.name,
          vlanId: network.settings.vlanId,
          type: network.settings.type,
          isManagement: network.isManagement,
          overlapsDomainIpSubnets: [main, ...others, ...connected].some(
            other => other !== site && other.network.wired.some(one => overlaps(one, network)),
          ),
        }));
      return { mainSiteNetworks: describe(main), connectedSiteNetworks: connected.flatMap(describe) };
    },
  );

  rest.domain.put('', { body: DomainBody }, ({ model, account, domain, body }) => {
    requireAdministrator(model, account, domain);
    write(model, account, domain, body);
    return domainRecord(model, domain, account);
  });

  rest.domain.delete('', {}, ({ model, account, domain }) => {
    requireAdministrator(model, account, domain);
    model.domains.remove(domain);
  });

  rest.domain.action('', ApiDomainSiteAction.AddSite, { body: SiteId }, ({ model, account, domain, body }) => {
    requireAdministrator(model, account, domain);
    connect(model, account, domain, [...domain.connections.map(({ siteId }) => siteId), body.siteId]);
  });

  rest.domain.action('', ApiDomainSiteAction.RemoveSite, { body: SiteId }, ({ model, account, domain, body }) => {
    requireAdministrator(model, account, domain);
    const site = model.domains.sitesOf(domain).find(({ id }) => id === body.siteId);
    if (!site) throw notFound('Site');
    model.domains.removeSite(site);
  });

  rest.domain.get('alerts', ({ model, domain }) => listOf(alertsOf(model, domain).map(alertRecord)));
}

function write(model: Model, account: Account, domain: Domain, body: Static<typeof DomainBody>): void {
  if (Buffer.byteLength(body.domainName) > MAX_DOMAIN_NAME_BYTES) throw badRequest('The name is too long');
  requireUniqueName(
    body.domainName,
    model.domains
      .of(account)
      .filter(other => other !== domain)
      .map(({ name }) => name),
  );
  const known = domain.policies.map(({ id }) => id);
  if (body.policies.some(({ id }) => id !== undefined && !known.includes(id as string)))
    throw badRequest('A new policy must not have an ID');
  connect(model, account, domain, body.connectedSiteIds);
  domain.name = body.domainName;
  domain.policies = body.policies.map(policy => ({ id: randomUUID(), ...policy }));
}

function connect(model: Model, account: Account, domain: Domain, siteIds: string[]): void {
  if (siteIds.length >= MAX_SITES_IN_A_DOMAIN) throw conflict('The domain has the maximum number of sites');
  domain.connections = siteIds.map(
    siteId =>
      domain.connections.find(known => known.siteId === siteId) ?? {
        siteId: requireJoinableSite(model, account, siteId).id,
        since: nowInSeconds(),
      },
  );
}

/** Returns a site that can be added to a domain. Throws if the user may not add it, or if it is in a domain. */
function requireJoinableSite(model: Model, account: Account, siteId: string): Site {
  const site = model.sites.find(siteId);
  if (!site || !permissionsOf(account, site).length) throw notFound('Site');
  if (!permissionsOf(account, site).includes(ApiSitePermission.YorbCustomersDomainsExecuteAddSite))
    throw forbidden('You may not add the site to a domain');
  if (model.domains.ofSite(site)) throw conflict('The site already belongs to a domain');
  return site;
}

function requireAdministrator(model: Model, account: Account, domain: Domain): void {
  if (!isAdministrator(account, model.domains.sitesOf(domain)[0]))
    throw forbidden('Only an administrator of its main site may change a domain');
}

function connectionTo({ connections }: Domain, main: Site, site: Site) {
  const { since } = connections.find(({ siteId }) => siteId === site.id)!;
  return connectionOf(main, site, since, nowInSeconds());
}

function siteRecord(site: Site): object {
  const snapshot = snapshotOf(site);
  const [wan] = site.network.wans;
  const { down, up } = sum(site.network.clients.map(snapshot.volumeOf));
  return {
    id: site.id,
    name: site.name,
    ...(wan && {
      wanIpAddress: addressOf(wan).ipAddress,
      wanSubnetMask: addressOf(wan).netmask,
      publicIpAddress: addressOf(wan).ipAddress,
    }),
    totalDataTransferredDuringLast24HoursInBytes: down + up,
  };
}

/**
 * Returns the site with the lowest health score. The domain has the same score. Offline sites have no score, so they
 * are ignored.
 */
const worstOf = (snapshots: Snapshot[]) =>
  snapshots.reduce((worst, one) =>
    (one.health.score.score ?? Infinity) < (worst.health.score.score ?? Infinity) ? one : worst,
  );
const scoreOf = (snapshots: Snapshot[]) => worstOf(snapshots).health.score;

/** Whether the address ranges of two networks overlap. */
function overlaps(one: WiredNetwork, other: WiredNetwork): boolean {
  const [a, b] = [one, other].map(({ settings: { useDhcpScope, dhcpScope } }) =>
    useDhcpScope ? dhcpScope : undefined,
  );
  if (!a?.network || !b?.network) return false;
  const mask = toNumber(a.netmask ?? '') & toNumber(b.netmask ?? '');
  return (toNumber(a.network) & mask) === (toNumber(b.network) & mask);
}

const alertsOf = (model: Model, domain: Domain) => model.domains.sitesOf(domain).flatMap(site => site.alerts);

function domainRecord(model: Model, domain: Domain, account: Account): object {
  const sites = model.domains.sitesOf(domain);
  return {
    id: domain.id,
    domainName: domain.name,
    mainSiteId: domain.mainSiteId,
    mainSiteName: sites[0].name,
    connectedSiteIds: domain.connections.map(({ siteId }) => siteId),
    activeAlertsCounters: alertCounters(alertsOf(model, domain)),
    currentHealthScore: scoreOf(sites.map(snapshotOf)),
    userPermissions: isAdministrator(account, sites[0])
      ? ADMINISTRATOR_PERMISSIONS
      : ADMINISTRATOR_PERMISSIONS.filter(permission => permission.includes('_read_')),
    policies: domain.policies,
  };
}

import { ApiSiteRole } from '@common/wire/access';
import { ApiHealthSeverity } from '@common/wire/health';
import { ApiSiteConnectionState } from '@common/wire/sites';
import type { Account } from './accounts';
import type { WiredNetwork } from './network/networks';
import { roleOf, type Site, type Sites } from './sites';

/** A policy between networks of the domain's sites, stored as it was sent. */
export type DomainPolicy = Record<string, unknown> & { id: string };

/** A main site and the sites whose networks are connected to it. */
export interface Domain {
  readonly id: string;
  name: string;
  mainSiteId: string;
  connections: { siteId: string; since: number }[];
  policies: DomainPolicy[];
}

export const MAX_DOMAINS = 3;
export const MAX_SITES_IN_A_DOMAIN = 5;
export const MAX_DOMAIN_NAME_BYTES = 32;

export class Domains {
  private domains: Domain[] = [];

  constructor(private readonly sites: Sites) {}

  /** Returns the domains whose main site the user has access to. */
  of(account: Account): Domain[] {
    return this.domains.filter(domain => {
      const main = this.sites.find(domain.mainSiteId);
      return main && roleOf(account, main);
    });
  }

  ofSite(site: Site): Domain | undefined {
    return this.domains.find(
      domain => domain.mainSiteId === site.id || domain.connections.some(({ siteId }) => siteId === site.id),
    );
  }

  add(domain: Domain): Domain {
    this.domains.push(domain);
    return domain;
  }

  remove(domain: Domain): void {
    this.domains = this.domains.filter(one => one !== domain);
  }

  /**
   * Removes a site from its domain, together with the policies that mention its networks. Removing the main site
   * deletes the domain.
   */
  removeSite(site: Site): void {
    const domain = this.ofSite(site);
    if (!domain) return;
    if (domain.mainSiteId === site.id) this.remove(domain);
    else {
      domain.connections = domain.connections.filter(({ siteId }) => siteId !== site.id);
      const own = [site.id, ...site.network.wired.map(({ id }) => id)];
      domain.policies = domain.policies.filter(policy => !own.some(id => refersTo(policy, id)));
    }
  }

  sitesOf(domain: Domain): Site[] {
    return [domain.mainSiteId, ...domain.connections.map(({ siteId }) => siteId)]
      .map(id => this.sites.find(id))
      .filter(site => site !== undefined);
  }
}

const refersTo = (policy: DomainPolicy, id: string) => JSON.stringify(policy).includes(JSON.stringify(id));

/** Whether the sites of the domain use the network to communicate with each other. */
export const isInDomain = ({ policies }: Domain, { id, isManagement }: WiredNetwork) =>
  isManagement || policies.some(policy => refersTo(policy, id));

export const isAdministrator = (account: Account, site: Site) => roleOf(account, site) === ApiSiteRole.Administrator;

/**
 * Returns the state of the connection between two sites. A new connection takes 30 seconds to establish. While one of
 * the sites is offline, the connection is down.
 */
export function connectionOf(
  main: Site,
  connected: Site,
  since: number,
  now: number,
): { state: ApiSiteConnectionState; health: ApiHealthSeverity; connectionDurationInSeconds?: number } {
  if (!main.isOnline || !connected.isOnline)
    return { state: ApiSiteConnectionState.Disconnected, health: ApiHealthSeverity.Poor };
  const duration = now - since - 30;
  if (duration < 0) return { state: ApiSiteConnectionState.Connecting, health: ApiHealthSeverity.None };
  return {
    state: ApiSiteConnectionState.Connected,
    health: ApiHealthSeverity.Good,
    connectionDurationInSeconds: duration,
  };
}

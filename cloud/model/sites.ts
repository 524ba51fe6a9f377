import { ApiSiteCapability, ApiSiteRole, type ApiSitePermission } from '@common/wire/access';
import type { ApiCountryCode } from '@common/wire/countries';
import { ApiTrend } from '@common/wire/health';
import type { Account } from './accounts';
import type { Alert } from './alerts';
import type { Maintenance } from './maintenance';
import { Moment, pastOf } from './network/moment';
import type { Network } from './network/network';
import { PERMISSIONS } from './permissions';

export interface GeoLocation {
  address: string;
  latitude: number | string;
  longitude: number | string;
}

export interface SiteMember {
  email: string;
  role: ApiSiteRole;
}

/** One customer network at one place, with all that belongs to it. */
export interface Site {
  readonly id: string;
  name: string;
  countryCode: ApiCountryCode;
  timezone: string;
  /** Set by a person; wins over the place that the service found by itself. */
  configuredLocation?: GeoLocation;
  detectedLocation?: GeoLocation;
  members: SiteMember[];
  capabilities: ApiSiteCapability[];
  isMaintenanceMode: boolean;
  maintenance: Maintenance;
  supportToken?: { token: string; validUntil: number };
  deviceWebUiToken: string;
  isOnline: boolean;
  alerts: Alert[];
  network: Network;
}

export class Sites {
  private readonly sites = new Map<string, Site>();

  get all(): Site[] {
    return [...this.sites.values()];
  }

  of(account: Account): Site[] {
    return this.all.filter(site => roleOf(account, site));
  }

  find(id: string): Site | undefined {
    return this.sites.get(id);
  }

  add(site: Site): Site {
    this.sites.set(site.id, site);
    return site;
  }

  remove(site: Site): void {
    this.sites.delete(site.id);
  }
}

export function roleOf(account: Account, site: Site): ApiSiteRole | undefined {
  return site.members.find(member => member.email === account.email)?.role;
}

export function permissionsOf(account: Account, site: Site): readonly ApiSitePermission[] {
  const role = roleOf(account, site);
  return role ? PERMISSIONS[role] : [];
}

/** How well a site does now. */
export const healthOf = (site: Site) => new Moment(site).health.score;

/** Where its health went in the last hours. */
export function trendOf(site: Site): ApiTrend {
  const now = new Moment(site);
  const scores = [...pastOf(now).slice(-12), now].map(({ health }) => health.score.score).filter(score => score !== undefined);
  const change = (scores.at(-1) ?? 0) - (scores[0] ?? 0);
  if (Math.max(...scores) - Math.min(...scores) > 15 && Math.abs(change) < 8) return ApiTrend.Unstable;
  return Math.abs(change) < 4 ? ApiTrend.Stable : change > 0 ? ApiTrend.Increasing : ApiTrend.Decreasing;
}

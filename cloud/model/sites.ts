import { ApiSiteCapability, ApiSiteRole, type ApiSitePermission } from '@common/wire/access';
import type { ApiCountryCode } from '@common/wire/countries';
import type { Account } from './accounts';
import type { Alert } from './alerts';
import type { SiteEvent } from './site-event';
import type { Maintenance } from './maintenance';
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
  /** When its devices last sent what helps to find a fault. */
  supportDataTime?: number;
  deviceWebUiToken: string;
  isOnline: boolean;
  /** Without it, the site has always been there. */
  readonly createdTime?: number;
  /** Shows no networks by cable: each one on the air may have a VLAN of its own. */
  readonly isWirelessOnly?: boolean;
  alerts: Alert[];
  /** What people have done. */
  events?: SiteEvent[];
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

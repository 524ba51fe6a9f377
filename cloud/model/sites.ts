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

/** A customer's network at one location, with its settings and accounts. */
export interface Site {
  readonly id: string;
  name: string;
  countryCode: ApiCountryCode;
  timezone: string;
  /** Set by the user. Takes precedence over the detected location. */
  configuredLocation?: GeoLocation;
  detectedLocation?: GeoLocation;
  members: SiteMember[];
  capabilities: ApiSiteCapability[];
  isMaintenanceMode: boolean;
  maintenance: Maintenance;
  supportToken?: { token: string; validUntil: number };
  /** When the site's devices last sent diagnostic data to support. */
  supportDataTime?: number;
  deviceWebUiToken: string;
  isOnline: boolean;
  /** When the site was created. Undefined if that was before all recorded history. */
  readonly createdTime?: number;
  /** Hides the wired networks. The user sets a VLAN for each wireless network instead. */
  readonly isWirelessOnly?: boolean;
  alerts: Alert[];
  /** Actions of users. */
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

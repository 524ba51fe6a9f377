/**
 * Endpoints for the sites of the signed-in user.
 *
 * This file is an example of a resource. To add one, create a file in this folder with a function that registers its
 * routes, and add that function to `resources.ts`. Choose the base path and access check (`rest.site` for all paths
 * below a site). For a write, name the permission that it needs and the schema of its body. Store data in `../model`
 * and derive all responses from it, so that numbers agree everywhere and a write is visible to the next read.
 */
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiConnectivityStatus } from '@common/wire/health';
import type { Account } from '../model/accounts';
import { alertCounters, alertRecord, isActive, latest, nowInSeconds } from '../model/alerts';
import { capabilitiesOf } from '../model/capabilities';
import { isUpdating } from '../model/maintenance';
import type { Model } from '../model/model';
import { removeDevice } from '../model/network/changes';
import { healthOf, trendOf } from '../model/site-health';
import { permissionsOf, roleOf, type Site } from '../model/sites';
import { listOf, type Rest } from './rest';

export const GeoLocation = Type.Object({
  address: Type.String({ maxLength: 200 }),
  latitude: Type.String(),
  longitude: Type.String(),
});

const SiteUpdate = Type.Object({ configuredLocation: Type.Optional(GeoLocation) });

export function sites(rest: Rest): void {
  rest.account.get('sites', ({ model, account }) =>
    listOf(model.sites.of(account).map(site => siteRecord(model, site, account))),
  );

  rest.site.get('', ({ model, site, account }) => siteRecord(model, site, account));

  rest.site.put(
    '',
    { permission: ApiSitePermission.SitesUpdateAll, body: SiteUpdate },
    ({ model, site, account, body }) => {
      site.configuredLocation = body.configuredLocation;
      return siteRecord(model, site, account);
    },
  );

  rest.site.delete('', { permission: ApiSitePermission.SitesDeleteAll }, ({ model, site }) => {
    model.domains.removeSite(site);
    model.sites.remove(site);
    for (const device of site.network.devices) removeDevice(site, device);
    model.nearby.devices.push(...site.network.foundDevices);
  });
}

/** The alert and update fields that all summaries of a site contain. */
export function alertSummary(site: Site): object {
  const active = site.alerts.filter(isActive);
  return {
    updateInProgress: isUpdating(site, nowInSeconds()),
    activeAlertsCount: active.length,
    latestAlert: alertRecord(latest(site.alerts)),
    latestActiveAlert: alertRecord(latest(active)),
  };
}

export function siteRecord(model: Model, site: Site, account: Account): object {
  const domain = model.domains.ofSite(site);
  return {
    id: site.id,
    name: site.name,
    userRoleOnSite: roleOf(account, site),
    userPermissions: permissionsOf(account, site),
    capabilities: capabilitiesOf(site),
    domainId: domain?.id,
    domainName: domain?.name,
    timezoneIana: site.timezone,
    configuredLocation: site.configuredLocation,
    detectedLocation: site.detectedLocation,
    regulatoryDomain: site.countryCode,
    isMaintenanceMode: site.isMaintenanceMode,
    status: site.isOnline ? ApiConnectivityStatus.Up : ApiConnectivityStatus.Down,
    ...alertSummary(site),
    activeAlertsCounters: alertCounters(site.alerts),
    currentHealthScore: healthOf(site),
    healthScoreTrend: trendOf(site),
  };
}

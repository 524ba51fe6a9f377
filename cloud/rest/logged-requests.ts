/** Logs the changes that users make, as events of the site. */
import { ApiEventAttributeKey, ApiEventCategory, ApiEventType } from '@common/wire/events';
import type { Account } from '../model/accounts';
import type { SiteEvent } from '../model/site-event';
import { logAction, findEntity } from '../model/site-events';
import type { Site } from '../model/sites';

const { Client, Device, Network, Policy, Schedule, Site: SiteCategory, Wan } = ApiEventCategory;

/** The event to log for each request. The keys consist of the method, the path below the site, and the action. */
const LOGGED_REQUESTS: Record<string, [ApiEventCategory, ApiEventType]> = {
  'PUT clientDetails/:clientId': [Client, ApiEventType.ClientIdentificationChanged],
  'POST clientDetails/:clientId?addToWatchlist': [Client, ApiEventType.ClientWatched],
  'POST clientDetails/:clientId?removeFromWatchlist': [Client, ApiEventType.ClientUnwatched],
  'POST clientBlacklist': [Client, ApiEventType.ClientBlocked],
  'DELETE clientBlacklist/:id': [Client, ApiEventType.ClientUnblocked],
  'POST extendNetwork?joinNetwork': [Device, ApiEventType.DeviceAdded],
  'PUT inventory/:deviceId': [Device, ApiEventType.DeviceConfigurationUpdated],
  'DELETE inventory/:deviceId': [Device, ApiEventType.DeviceRemoved],
  'DELETE inventory/:deviceId?switch-to-locally-managed': [Device, ApiEventType.SwitchToLocalModeInitiated],
  'POST inventory/:deviceId?reboot': [Device, ApiEventType.RestartInitiated],
  'POST inventory/:deviceId?powerCyclePort': [Device, ApiEventType.PortPowerCycleInitiated],
  'POST deviceStacks': [Device, ApiEventType.StackCreated],
  'PUT deviceStacks/:stackId': [Device, ApiEventType.StackUpdated],
  'DELETE deviceStacks/:stackId': [Device, ApiEventType.StackDeleted],
  'DELETE deviceStacks/:stackId?switch-to-locally-managed': [Device, ApiEventType.SwitchToLocalModeInitiated],
  'DELETE deviceStacks/:stackId/:deviceId': [Device, ApiEventType.StackMemberRemoved],
  'POST deviceStacks/:stackId?addMember': [Device, ApiEventType.StackMemberAdded],
  'POST deviceStacks/:stackId?rebootAll': [Device, ApiEventType.RestartInitiated],
  'POST wiredNetworks': [Network, ApiEventType.NetworkCreated],
  'PUT wiredNetworks/:networkId': [Network, ApiEventType.NetworkUpdated],
  'DELETE wiredNetworks/:networkId': [Network, ApiEventType.NetworkDeleted],
  'POST networksSummary': [Network, ApiEventType.NetworkCreated],
  'PUT networksSummary/:networkId': [Network, ApiEventType.NetworkUpdated],
  'DELETE networksSummary/:networkId': [Network, ApiEventType.NetworkDeleted],
  'POST applicationCategoryUsage?updateNetworksApplicationBlockStatus': [Network, ApiEventType.ApplicationUpdated],
  'POST applicationCategoryUsage?updateApplicationsBlockedForNetwork': [Network, ApiEventType.ApplicationUpdated],
  'PUT guestPortalSettings': [Network, ApiEventType.GuestPortalUpdated],
  'PUT radioManagement': [Network, ApiEventType.RadioManagementUpdated],
  'PUT spanningTree': [Network, ApiEventType.SpanningTreeUpdated],
  'PUT sharedServicesConfiguration': [Network, ApiEventType.SharedServicesUpdated],
  'POST wans': [Wan, ApiEventType.NetworkCreated],
  'PUT wans/:wanId': [Wan, ApiEventType.NetworkUpdated],
  'DELETE wans/:wanId': [Wan, ApiEventType.NetworkDeleted],
  'PUT wanRedundancyConfiguration': [Wan, ApiEventType.WanRedundancyUpdated],
  'PUT policies': [Policy, ApiEventType.PolicyUpdated],
  'POST schedules': [Schedule, ApiEventType.ScheduleCreated],
  'PUT schedules/:scheduleId': [Schedule, ApiEventType.ScheduleUpdated],
  'DELETE schedules/:scheduleId': [Schedule, ApiEventType.ScheduleDeleted],
  'POST securityThreatExceptions': [SiteCategory, ApiEventType.SecurityThreatExceptionAdded],
  'DELETE securityThreatExceptions/:id': [SiteCategory, ApiEventType.SecurityThreatExceptionDeleted],
  'PUT securityThreatConfiguration': [SiteCategory, ApiEventType.SecurityThreatConfigUpdated],
  'PUT maintenance': [SiteCategory, ApiEventType.SoftwareUpdatePreferenceUpdated],
  'POST maintenance/schedule': [SiteCategory, ApiEventType.SoftwareUpdateScheduleUpdated],
  'POST maintenance?updateSoftwareNow': [SiteCategory, ApiEventType.SoftwareUpdateInitiated],
  'POST firmware?imageUpgrade': [SiteCategory, ApiEventType.SoftwareUpdateInitiated],
  'PUT administration': [SiteCategory, ApiEventType.SiteIdentificationUpdated],
  'POST administration?addAccount': [SiteCategory, ApiEventType.ManagementAccountAdded],
  'POST administration?removeAccount': [SiteCategory, ApiEventType.ManagementAccountRemoved],
  'POST administration?replaceAccount': [SiteCategory, ApiEventType.ManagementAccountTransferred],
  'POST administration?changeRole': [SiteCategory, ApiEventType.ManagementAccountRoleUpdated],
  'POST administration?enableMaintenanceMode': [SiteCategory, ApiEventType.SiteMaintenanceModeEnabled],
  'POST administration?disableMaintenanceMode': [SiteCategory, ApiEventType.SiteMaintenanceModeDisabled],
  'POST administration?generateSupportToken': [SiteCategory, ApiEventType.SupportIdentifierRequested],
};

/** Prepares the event for a request. Call the returned function with the response once the request has succeeded. */
export function prepareEvent(
  { site, account, params }: { site: Site; account: Account; params: Record<string, string> },
  request: string,
  body: unknown,
): ((response: unknown) => void) | undefined {
  if (!(request in LOGGED_REQUESTS)) return undefined;
  const [category, event] = LOGGED_REQUESTS[request];
  // look up the entity now, because a DELETE request removes it
  const before = mentionedEntity(site, { ...(body as object), ...params });
  return response => {
    const source =
      mentionedEntity(site, { ...params, ...(response as object) }) ??
      before ??
      (category === SiteCategory ? { id: site.id, name: site.name } : { name: site.name });
    const email = (body as { email?: string } | undefined)?.email;
    logAction(site, account, {
      event,
      category,
      source,
      ...(email && { attributes: [{ key: ApiEventAttributeKey.Name, valueStr: email }] }),
    });
  };
}

function mentionedEntity(site: Site, values: Record<string, unknown>): SiteEvent['source'] {
  const client = site.network.clients.find(
    ({ macAddress }) => macAddress === values['macAddress'] || macAddress.replaceAll(':', '') === values['id'],
  );
  if (client) return findEntity(site, client.id);
  for (const [name, value] of Object.entries(values)) {
    const entity = typeof value === 'string' && name.toLowerCase().endsWith('id') ? findEntity(site, value) : undefined;
    if (entity) return entity;
  }
  return undefined;
}

import { ApiSitePermission, ApiSiteRole } from '@common/wire/access';

const ALL = Object.values(ApiSitePermission);

/** Everything except the site itself and its accounts. */
const OF_OPERATORS = ALL.filter(
  permission =>
    permission.includes('_read_') || !/^(sites|administration|regulatoryDomain|yorbCustomersDomains)_/.test(permission),
);

/** Daily tasks: Wi-Fi passwords and schedules, names of clients, restarting devices. */
const OF_DELEGATES = ALL.filter(
  permission =>
    permission.includes('_read_') ||
    /^(client|blockedClient|connectivityTest|cableTest)_/.test(permission) ||
    [
      ApiSitePermission.NetworkUpdateNetworkName,
      ApiSitePermission.NetworkUpdateIsEnabled,
      ApiSitePermission.NetworkUpdatePreSharedKey,
      ApiSitePermission.NetworkUpdateSchedule,
      ApiSitePermission.InventoryExecuteReboot,
      ApiSitePermission.InventoryExecuteLocate,
      ApiSitePermission.InventoryExecutePowerCyclePort,
      ApiSitePermission.AdministrationExecuteRemoveSelfAccount,
    ].includes(permission),
);

const OF_VIEWERS = ALL.filter(
  permission =>
    permission.includes('_read_') || permission === ApiSitePermission.AdministrationExecuteRemoveSelfAccount,
);

export const PERMISSIONS: Record<ApiSiteRole, readonly ApiSitePermission[]> = {
  [ApiSiteRole.Administrator]: ALL,
  [ApiSiteRole.Operator]: OF_OPERATORS,
  [ApiSiteRole.Delegate]: OF_DELEGATES,
  [ApiSiteRole.Viewer]: OF_VIEWERS,
};

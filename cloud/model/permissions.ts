import { ApiSitePermission, ApiSiteRole } from '@common/wire/access';

const ALL = Object.values(ApiSitePermission);

/** Everything but the site itself and who may use it. */
const OF_OPERATORS = ALL.filter(
  permission =>
    permission.includes('_read_') || !/^(sites|administration|regulatoryDomain|yorbCustomersDomains)_/.test(permission),
);

/** The daily chores: who may use the Wi-Fi, what a client is called, what to do with a device that hangs. */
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

import { ApiSitePermission, ApiSiteRole } from '@common/wire/access';

const ALL = Object.values(ApiSitePermission);

/** An operator may read everything, and change everything except the site itself, its accounts and its domain. */
const OPERATOR_PERMISSIONS = ALL.filter(
  permission =>
    permission.includes('_read_') || !/^(sites|administration|regulatoryDomain|yorbCustomersDomains)_/.test(permission),
);

/**
 * A delegate may read everything and do daily tasks: change Wi-Fi passwords and schedules, name clients, restart
 * devices.
 */
const DELEGATE_PERMISSIONS = ALL.filter(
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

const VIEWER_PERMISSIONS = ALL.filter(
  permission =>
    permission.includes('_read_') || permission === ApiSitePermission.AdministrationExecuteRemoveSelfAccount,
);

export const PERMISSIONS: Record<ApiSiteRole, readonly ApiSitePermission[]> = {
  [ApiSiteRole.Administrator]: ALL,
  [ApiSiteRole.Operator]: OPERATOR_PERMISSIONS,
  [ApiSiteRole.Delegate]: DELEGATE_PERMISSIONS,
  [ApiSiteRole.Viewer]: VIEWER_PERMISSIONS,
};

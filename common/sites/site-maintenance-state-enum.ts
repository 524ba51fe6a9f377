import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiSiteMaintenanceState } from '@common/wire/sites';

/** Progress of a software installation. */
export class SiteMaintenanceStateEnum extends EnumBase {
  static readonly members: SiteMaintenanceStateEnum[] = [];
  static readonly STARTED_MAINTENANCE = this.addMember({
    apiId: ApiSiteMaintenanceState.StartedMaintenance,
    ...textKeys('site-maintenance-state-enum.STARTED_MAINTENANCE', 'str'),
  });
  static readonly DOWNLOADING_INSTALLING = this.addMember({
    apiId: ApiSiteMaintenanceState.DownloadingInstalling,
    ...textKeys('site-maintenance-state-enum.DOWNLOADING_INSTALLING', 'str'),
  });
  static readonly REBOOTING = this.addMember({
    apiId: ApiSiteMaintenanceState.Rebooting,
    ...textKeys('site-maintenance-state-enum.REBOOTING', 'str', 'strSingular', 'strPlural'),
  });
  static readonly COMPLETING = this.addMember({
    apiId: ApiSiteMaintenanceState.Completing,
    ...textKeys('site-maintenance-state-enum.COMPLETING', 'str', 'strSingular', 'strPlural'),
  });
  static readonly NOT_IN_MAINTENANCE = this.addMember({
    apiId: ApiSiteMaintenanceState.NotInMaintenance,
    ...textKeys('site-maintenance-state-enum.NOT_IN_MAINTENANCE', 'str'),
  });
}

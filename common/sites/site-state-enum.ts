import { EnumBase } from '@common/core/enum-base';
import { EntityConnectivityStatusEnum } from '@common/core/entity-connectivity-status-enum';

/** States of a site that are displayed instead of "online" or "offline". */
export class SiteStateEnum extends EnumBase {
  static readonly members: SiteStateEnum[] = [];

  static readonly MAINTENANCE = this.addMember({
    id: 'maintenance',
    str: 'site-state-enum.MAINTENANCE.str',
    icon: 'qv-dot',
    svgIconMap: {
      xsmall: 'site_status_small_maintenance',
      small: 'site_status_small_maintenance',
      medium: 'site_status_medium_maintenance',
      large: 'site_status_medium_maintenance',
    },
    colorClass: 'good',
    sortRank: -2,
  });

  static readonly UPDATING = this.addMember({
    apiId: 'updating',
    str: 'device-operational-state-enum.UPDATING.str',
    svgIcon: 'status_in_progress',
    transient: true,
    sortRank: -1,
  });
}

export type SiteState = SiteStateEnum | EntityConnectivityStatusEnum;

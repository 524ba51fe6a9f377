import { EntityConnectivityStatusEnum } from '@common/core/entity-connectivity-status-enum';
import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { ApiOperationalState } from '@common/wire/devices';

/** What a device is currently doing, for example restarting. Sorting by this state puts offline devices first. */
export class DeviceOperationalStateEnum extends EnumBase {
  static readonly members: DeviceOperationalStateEnum[] = [];

  static readonly ACTIVE = this.addMember({
    apiId: ApiOperationalState.Active,
    str: 'device-operational-state-enum.ACTIVE.str',
    icon: 'qv-dot',
    svgIconMap: EntityConnectivityStatusEnum.UP.getMemberItem().svgIconMap,
    colorClass: 'operational-state active',
    sortRank: 6,
  });

  static readonly SYNCHRONIZING = this.addMember({
    apiId: ApiOperationalState.Synchronizing,
    sortRank: 5,
    ...inProgress('SYNCHRONIZING'),
  });
  static readonly REBOOTING = this.addMember({
    apiId: ApiOperationalState.Rebooting,
    sortRank: 4,
    ...inProgress('REBOOTING'),
  });
  static readonly UPDATING = this.addMember({
    apiId: ApiOperationalState.Updating,
    sortRank: 3,
    ...inProgress('UPDATING'),
  });
  static readonly DOWNLOADING = this.addMember({
    apiId: ApiOperationalState.Downloading,
    sortRank: 2,
    ...inProgress('DOWNLOADING'),
  });
  static readonly DELETING = this.addMember({
    apiId: ApiOperationalState.Deleting,
    sortRank: 1,
    ...inProgress('DELETING'),
  });

  static readonly DOWN = this.addMember({
    apiId: ApiOperationalState.Down,
    str: 'device-operational-state-enum.DOWN.str',
    icon: 'qv-dot',
    svgIconMap: EntityConnectivityStatusEnum.DOWN.getMemberItem().svgIconMap,
    colorClass: 'operational-state down',
    sortRank: 0,
  });
}

function inProgress(member: string): EnumRecord {
  return { str: `device-operational-state-enum.${member}.str`, svgIcon: 'status_in_progress', transient: true };
}

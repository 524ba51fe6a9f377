import { EnumBase } from '@common/core/enum-base';

/** Whether a device runs the current software of its site, and if not, whether it is online. */
export class DeviceEntityUpdateStateEnum extends EnumBase {
  static readonly members: DeviceEntityUpdateStateEnum[] = [];
  static readonly UP_TO_DATE = this.addMember({
    id: 'upToDate',
    label: 'device-entity-update-state-enum.UP_TO_DATE.label',
  });
  static readonly NOT_UP_TO_DATE_ONLINE = this.addMember({
    id: 'notUpToDateOnline',
    label: 'device-entity-update-state-enum.NOT_UP_TO_DATE_ONLINE.label',
  });
  static readonly NOT_UP_TO_DATE_OFFLINE = this.addMember({
    id: 'notUpToDateOffline',
    label: 'device-entity-update-state-enum.NOT_UP_TO_DATE_OFFLINE.label',
  });
}

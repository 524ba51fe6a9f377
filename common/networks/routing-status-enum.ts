import { EnumBase } from '@common/core/enum-base';

export class RoutingStatusEnum extends EnumBase {
  static readonly members: RoutingStatusEnum[] = [];
  static readonly SYNCHRONIZING = this.addMember({
    id: 'synchronizing',
    str: 'routing-status-enum.SYNCHRONIZING.str',
    svgIcon: 'status_in_progress',
  });
  static readonly UP = this.addMember({ id: 'up', str: 'routing-status-enum.UP.str', svgIcon: 'health_small_good' });
  static readonly DOWN = this.addMember({
    id: 'down',
    str: 'routing-status-enum.DOWN.str',
    svgIcon: 'health_small_poor',
  });
  static readonly DISABLED = this.addMember({
    id: 'disabled',
    str: 'routing-status-enum.DISABLED.str',
    svgIcon: 'health_small_unknown',
  });

  static fromValues(isSynchronizing: boolean, isDisabled: boolean, isUp: boolean) {
    if (isSynchronizing) return this.SYNCHRONIZING;
    if (isDisabled) return this.DISABLED;
    return isUp ? this.UP : this.DOWN;
  }
}

import { EnumBase, EnumRecord } from '@common/core/enum-base';

interface RoutingConfigStateRecord extends EnumRecord {
  isRouted: boolean;
}

export class RoutingConfigStateEnum extends EnumBase<RoutingConfigStateRecord> {
  static readonly members: RoutingConfigStateEnum[] = [];
  static readonly ENABLED = this.addMember({
    id: 'enabled',
    isRouted: true,
    str: 'routing-config-state-enum.ENABLED.str',
  });
  static readonly DISABLED = this.addMember({
    id: 'disabled',
    isRouted: false,
    str: 'routing-config-state-enum.DISABLED.str',
  });

  static fromIsRoutedValue(isRouted: boolean) {
    return isRouted ? this.ENABLED : this.DISABLED;
  }

  isRouted() {
    return this.memberItem.isRouted;
  }
}

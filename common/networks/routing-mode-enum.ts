import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';

interface RoutingModeRecord extends EnumRecord {
  isStatic: boolean;
}

/** How a switch gets its IP address in a wired network that the switch routes. */
export class RoutingModeEnum extends EnumBase<RoutingModeRecord> {
  static readonly members: RoutingModeEnum[] = [];
  static readonly AUTOMATIC = this.addMember({
    id: 'automatic',
    isStatic: false,
    ...textKeys('routing-mode-enum.AUTOMATIC', 'str', 'description'),
  });
  static readonly STATIC = this.addMember({
    id: 'static',
    isStatic: true,
    ...textKeys('routing-mode-enum.STATIC', 'str', 'description'),
  });

  static fromIsStaticValue(isStatic: boolean) {
    return isStatic ? this.STATIC : this.AUTOMATIC;
  }

  static getIdFromIsStaticValue(isStatic: boolean) {
    return this.fromIsStaticValue(isStatic).id;
  }

  isStatic() {
    return this.memberItem.isStatic;
  }
}

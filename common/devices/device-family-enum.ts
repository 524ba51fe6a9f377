import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';

interface DeviceFamilyRecord extends EnumRecord {
  sortRank: number;
  incompatibleStr: string;
  shortIncompatibleStr: string;
  parentFamily?: DeviceFamilyEnum;
}

/** Groups of device models, for messages about devices that don't support a feature. */
export class DeviceFamilyEnum extends EnumBase<DeviceFamilyRecord> {
  static readonly members: DeviceFamilyEnum[] = [];
  static readonly GATEWAYS = this.addMember({ id: 'gateways', sortRank: 1, ...names('GATEWAYS') });
  static readonly ACCESS_POINTS = this.addMember({ id: 'accessPoints', sortRank: 2, ...names('ACCESS_POINTS') });
  static readonly SWITCHES = this.addMember({ id: 'switches', sortRank: 3, ...names('SWITCHES') });
  static readonly SWITCHES_BREVAN = this.addMember({
    id: 'switchesBrevan',
    sortRank: 4,
    parentFamily: this.SWITCHES,
    ...names('SWITCHES_BREVAN'),
  });
  static readonly SWITCHES_TAMSEL = this.addMember({
    id: 'switchesTamsel',
    sortRank: 5,
    parentFamily: this.SWITCHES,
    ...names('SWITCHES_TAMSEL'),
  });
  static readonly SWITCHES_WENDOR = this.addMember({
    id: 'switchesWendor',
    sortRank: 6,
    parentFamily: this.SWITCHES,
    ...names('SWITCHES_WENDOR'),
  });
  static readonly UNKNOWN = this.addMember({ id: 'unknown', sortRank: 7, ...names('UNKNOWN') });

  override getStr() {
    return this.getIncompatibleStr();
  }

  getIncompatibleStr() {
    return this.memberItem.incompatibleStr;
  }

  getShortIncompatibleStr() {
    return this.memberItem.shortIncompatibleStr;
  }

  getParentFamily() {
    return this.memberItem.parentFamily;
  }
}

function names(member: string) {
  return textKeys(`device-family-enum.${member}`, 'incompatibleStr', 'shortIncompatibleStr');
}

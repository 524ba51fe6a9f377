import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';

interface DeviceFamilyRecord extends EnumRecord {
  incompatibleStr: string;
  shortIncompatibleStr: string;
  parentFamily?: DeviceFamilyEnum;
}

/** Names the models together in texts that tell which devices lack a feature. */
export class DeviceFamilyEnum extends EnumBase<DeviceFamilyRecord> {
  static readonly members: DeviceFamilyEnum[] = [];
  static readonly GATEWAYS = this.addRanked({ id: 'gateways', ...names('GATEWAYS') });
  static readonly ACCESS_POINTS = this.addRanked({ id: 'accessPoints', ...names('ACCESS_POINTS') });
  static readonly SWITCHES = this.addRanked({ id: 'switches', ...names('SWITCHES') });
  static readonly SWITCHES_BREVAN = this.addRanked({ id: 'switchesBrevan', parentFamily: this.SWITCHES, ...names('SWITCHES_BREVAN') });
  static readonly SWITCHES_TAMSEL = this.addRanked({ id: 'switchesTamsel', parentFamily: this.SWITCHES, ...names('SWITCHES_TAMSEL') });
  static readonly SWITCHES_WENDOR = this.addRanked({ id: 'switchesWendor', parentFamily: this.SWITCHES, ...names('SWITCHES_WENDOR') });
  static readonly UNKNOWN = this.addRanked({ id: 'unknown', ...names('UNKNOWN') });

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

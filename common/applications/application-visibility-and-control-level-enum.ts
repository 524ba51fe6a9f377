import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';

interface VisibilityLevelRecord extends EnumRecord {
  isApplicationCategorizationEnabled: boolean;
}

/** How closely the service analyses the traffic: by application, or only in total. */
export class ApplicationVisibilityAndControlLevelEnum extends EnumBase<VisibilityLevelRecord> {
  static readonly members: ApplicationVisibilityAndControlLevelEnum[] = [];
  static readonly FULL = this.addMember({
    id: 'full',
    ...textKeys('application-visibility-and-control-level-enum.FULL', 'str', 'longName'),
    isApplicationCategorizationEnabled: true,
  });
  static readonly SUMMARY = this.addMember({
    id: 'summary',
    ...textKeys('application-visibility-and-control-level-enum.SUMMARY', 'str', 'longName'),
    isApplicationCategorizationEnabled: false,
  });

  static fromIsApplicationCategorizationEnabledValue(isEnabled?: boolean) {
    return isEnabled === true ? this.FULL : this.SUMMARY;
  }

  getName() {
    return this.getStr();
  }

  isApplicationCategorizationEnabled() {
    return this.memberItem.isApplicationCategorizationEnabled;
  }
}

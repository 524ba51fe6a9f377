import { EnumBase, EnumRecord } from '@common/core/enum-base';

interface NasIdentifierModeRecord extends EnumRecord {
  /** The value of `useNasIdentifier` for this mode. */
  value: boolean;
}

export class NasIdentifierModeEnum extends EnumBase<NasIdentifierModeRecord> {
  static readonly members: NasIdentifierModeEnum[] = [];
  static readonly DEVICE_IP = this.addMember({
    id: 'deviceIp',
    value: false,
    str: 'nas-identifier-mode-enum.DEVICE_IP.str',
  });
  static readonly NAS_IDENTIFIER = this.addMember({
    id: 'nasIdentifier',
    value: true,
    str: 'nas-identifier-mode-enum.NAS_IDENTIFIER.str',
  });

  static getIdFromValue(useNasIdentifier: boolean) {
    return (useNasIdentifier ? this.NAS_IDENTIFIER : this.DEVICE_IP).id;
  }
}

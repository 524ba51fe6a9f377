import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';

interface NasIpOriginModeRecord extends EnumRecord {
  /** The value of `useNasIpAddress` for this mode. */
  value: boolean;
}

export class NasIpOriginModeEnum extends EnumBase<NasIpOriginModeRecord> {
  static readonly members: NasIpOriginModeEnum[] = [];
  static readonly DEVICE_IP = this.addMember({
    id: 'deviceIp',
    value: false,
    ...textKeys('nas-ip-origin-mode-enum.DEVICE_IP', 'str', 'description'),
  });
  static readonly SINGLE_IP = this.addMember({
    id: 'singleIp',
    value: true,
    ...textKeys('nas-ip-origin-mode-enum.SINGLE_IP', 'str', 'description'),
  });

  static getIdFromValue(useNasIpAddress: boolean) {
    return (useNasIpAddress ? this.SINGLE_IP : this.DEVICE_IP).id;
  }
}

import { EnumBase, EnumRecord } from '@common/core/enum-base';

interface BleOnboardingStateRecord extends EnumRecord {
  /** The low byte of the "minor" value that the device advertises. */
  code?: number;
}

const CODE_MASK = 0x00ff;
const MESH_POINT = 0x4000;
const ONBOARDED = 0x8000;

/**
 * The set-up state that a new device advertises over Bluetooth. The IDs are also the names of sections on the help
 * page.
 */
export class BleOnboardingStateEnum extends EnumBase<BleOnboardingStateRecord> {
  static readonly members: BleOnboardingStateEnum[] = [];
  static readonly CONNECTED_TO_CLOUD = this.addMember({ id: 'connectedToCloud', code: 0 });
  static readonly BOOTING = this.addMember({ id: 'booting', code: 1 });
  static readonly NO_IP_ADDRESS = this.addMember({ id: 'noIpAddress', code: 2 });
  static readonly NO_CLOUD_CONNECTIVITY = this.addMember({ id: 'noCloudConnectivity', code: 3 });
  static readonly NOT_PROPERLY_CONNECTED_TO_LOCAL_NETWORK = this.addMember({
    id: 'notProperlyConnectedToLocalNetwork',
  });

  static fromBleMinorValue(minor: number) {
    const matching = this.members.find(({ memberItem }) => memberItem.code === (minor & CODE_MASK));
    const isLostMeshPoint = this.isMeshPoint(minor) && !this.isOnboarded(minor);
    return matching ?? (isLostMeshPoint ? this.NOT_PROPERLY_CONNECTED_TO_LOCAL_NETWORK : this.CONNECTED_TO_CLOUD);
  }

  static isOnboarded(minor: number) {
    return (minor & ONBOARDED) !== 0;
  }

  static isMeshPoint(minor: number) {
    return (minor & MESH_POINT) !== 0;
  }
}

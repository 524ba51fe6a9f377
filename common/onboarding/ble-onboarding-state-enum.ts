import { EnumBase } from '@common/core/enum-base';

/** How far a new device has come by itself. The identifiers also name the sections of its help page. */
export class BleOnboardingStateEnum extends EnumBase {
  static readonly members: BleOnboardingStateEnum[] = [];
  static readonly CONNECTED_TO_CLOUD = this.addMember({ id: 'connectedToCloud' });
  static readonly BOOTING = this.addMember({ id: 'booting' });
  static readonly NO_IP_ADDRESS = this.addMember({ id: 'noIpAddress' });
  static readonly NO_CLOUD_CONNECTIVITY = this.addMember({ id: 'noCloudConnectivity' });
  static readonly NOT_PROPERLY_CONNECTED_TO_LOCAL_NETWORK = this.addMember({ id: 'notProperlyConnectedToLocalNetwork' });
}

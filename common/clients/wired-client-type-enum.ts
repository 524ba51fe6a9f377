import { EnumBase } from '@common/core/enum-base';
import { ApiWiredClientType } from '@common/wire/clients';

export class WiredClientTypeEnum extends EnumBase {
  static readonly members: WiredClientTypeEnum[] = [];
  static override readonly hasMembersWithoutApiId = true;
  static readonly EDGE = this.addMember({
    apiId: ApiWiredClientType.Edge,
    str: 'wired-client-type-enum.EDGE.str',
    icon: 'qv-client',
  });
  static readonly INFRASTRUCTURE = this.addMember({
    apiId: ApiWiredClientType.Infrastructure,
    str: 'wired-client-type-enum.INFRASTRUCTURE.str',
    icon: 'qv-device-switch',
  });
  /** Has no API value: the service sets `isVoiceDevice` in the client details instead. */
  static readonly VOICE = this.addMember({ id: 'voice', str: 'wired-client-type-enum.VOICE.str', icon: 'qv-phone' });
}

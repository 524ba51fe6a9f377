import { EnumBase } from '@common/core/enum-base';
import { ApiLedMode } from '@common/wire/devices';

export class AccessPointLightsEnum extends EnumBase {
  static readonly members: AccessPointLightsEnum[] = [];
  static readonly LED_ON = this.addMember({ apiId: ApiLedMode.LedOn, label: 'access-point-lights.normal.label' });
  static readonly LED_QUIET = this.addMember({ apiId: ApiLedMode.LedQuiet, label: 'access-point-lights.quiet.label' });

  static readonly fallback = this.LED_ON;
}

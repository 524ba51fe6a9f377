import { EnumBase } from '@common/core/enum-base';
import { ApiSfpSupport } from '@common/wire/ports';

export class SfpSupportLevelEnum extends EnumBase {
  static readonly members: SfpSupportLevelEnum[] = [];
  static readonly COMPLIANT = this.addMember({
    apiId: ApiSfpSupport.Supported,
    str: 'sfp-support-level-enum.COMPLIANT.str',
    icon: 'qv-transceiver',
  });
  static readonly PARTIALLY_COMPLIANT = this.addMember({
    apiId: ApiSfpSupport.SupportedButUnrecognized,
    str: 'sfp-support-level-enum.PARTIALLY_COMPLIANT.str',
    icon: 'qv-alert',
  });
  static readonly NOT_COMPLIANT = this.addMember({
    apiId: ApiSfpSupport.NotSupported,
    str: 'sfp-support-level-enum.NOT_COMPLIANT.str',
    icon: 'qv-alert',
  });
}

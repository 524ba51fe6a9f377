import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { ApiPolicyType } from '@common/wire/policies';

import { PolicyCategoryEnum } from './policy-category-enum';

interface PolicyTypeRecord extends EnumRecord {
  category: PolicyCategoryEnum;
  /** Whether the form hides the destinations of the rule, because the user can't select them. */
  hiddenDestination?: boolean;
  isAdvancedType?: boolean;
}

export class PolicyTypeEnum extends EnumBase<PolicyTypeRecord> {
  static readonly members: PolicyTypeEnum[] = [];

  static readonly TRAFFIC = this.addMember({
    apiId: ApiPolicyType.Traffic,
    str: 'policy-type-enum.TRAFFIC.str',
    icon: 'qv-applications',
    category: PolicyCategoryEnum.APPLICATIONS,
    hiddenDestination: true,
    isAdvancedType: true,
  });

  static readonly NETWORK_ACTIVATION = this.addMember({
    apiId: ApiPolicyType.Network,
    str: 'policy-type-enum.NETWORK_ACTIVATION.str',
    icon: 'qv-network',
    category: PolicyCategoryEnum.NETWORKS,
  });

  static readonly NETWORK_ROUTING = this.addMember({
    apiId: ApiPolicyType.NetworkRouting,
    str: 'policy-type-enum.NETWORK_ROUTING.str',
    icon: 'qv-network',
    category: PolicyCategoryEnum.NETWORKS,
    isAdvancedType: true,
  });

  static readonly CLIENT_TRAFFIC = this.addMember({
    apiId: ApiPolicyType.ClientTraffic,
    str: 'policy-type-enum.CLIENT_TRAFFIC.str',
    icon: 'qv-client',
    category: PolicyCategoryEnum.CLIENTS,
    isAdvancedType: true,
  });

  static readonly REMOTE_ACCESS = this.addMember({
    apiId: ApiPolicyType.PortForwarding,
    str: 'policy-type-enum.REMOTE_ACCESS.str',
    icon: 'qv-site',
    category: PolicyCategoryEnum.SITE,
    isAdvancedType: true,
  });

  static readonly NETWORK_FIREWALL = this.addMember({
    apiId: ApiPolicyType.NetworkFirewall,
    str: 'policy-type-enum.NETWORK_FIREWALL.str',
    icon: 'qv-site',
    category: PolicyCategoryEnum.NETWORKS,
    isAdvancedType: true,
  });

  static readonly UNKNOWN = this.addMember({
    apiId: 'unknown',
    str: 'global-common.unknown',
    icon: 'qv-device-unknown',
    category: PolicyCategoryEnum.SITE,
  });

  static readonly fallback = this.UNKNOWN;

  getCategory() {
    return this.memberItem.category;
  }

  isAdvancedType() {
    return this.memberItem.isAdvancedType ?? false;
  }

  hasHiddenDestination() {
    return this.memberItem.hiddenDestination ?? false;
  }
}

import { EnumBase } from '@common/core/enum-base';
import { ApiWanRedundancyMode } from '@common/wire/networks';

export class WanRedundancyModeEnum extends EnumBase {
  static readonly members: WanRedundancyModeEnum[] = [];
  static readonly FAILOVER = this.addMember({
    apiId: ApiWanRedundancyMode.Failover,
    str: 'wan-redundancy-mode-enum.FAILOVER.str',
  });
  static readonly LOAD_BALANCING = this.addMember({
    apiId: ApiWanRedundancyMode.LoadBalancing,
    str: 'wan-redundancy-mode-enum.LOAD_BALANCING.str',
  });

  static readonly fallback = this.FAILOVER;

  /** Converts the flag in the settings of a device. The settings of a site contain an enum value instead. */
  static fromApi(isWanLoadBalancingEnabled?: boolean) {
    return isWanLoadBalancingEnabled ? this.LOAD_BALANCING : this.FAILOVER;
  }

  get isWanLoadBalancingEnabled() {
    return this === WanRedundancyModeEnum.LOAD_BALANCING;
  }
}

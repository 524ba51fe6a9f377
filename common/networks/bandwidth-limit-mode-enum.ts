import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiBandwidthLimitMode } from '@common/wire/networks';

/** Whether a bandwidth limit applies to each client of a wireless network, or to all of them together. */
export class BandwidthLimitModeEnum extends EnumBase {
  static readonly members: BandwidthLimitModeEnum[] = [];
  static readonly PER_CLIENT = this.addMember({
    apiId: ApiBandwidthLimitMode.PerClient,
    ...textKeys('bandwidth-limit-mode-enum.PER_CLIENT', 'title', 'str', 'description'),
  });
  static readonly PER_NETWORK = this.addMember({
    apiId: ApiBandwidthLimitMode.PerNetwork,
    ...textKeys('bandwidth-limit-mode-enum.PER_NETWORK', 'title', 'str', 'description'),
  });

  static readonly fallback = this.PER_CLIENT;
}

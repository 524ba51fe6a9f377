import { EnumBase } from '@common/core/enum-base';

/** Whether a site shows its wireless networks, its wired networks or both. */
export class NetworkTopologyEnum extends EnumBase {
  static readonly members: NetworkTopologyEnum[] = [];
  static readonly WIRELESS = this.addMember({ id: 'wirelessOnly', str: 'network-topology-enum.WIRELESS.str' });
  static readonly WIRED = this.addMember({ id: 'wiredOnly', str: 'network-topology-enum.WIRED.str' });
  static readonly WIRELESS_AND_WIRED = this.addMember({
    id: 'wiredAndWireless',
    str: 'network-topology-enum.WIRELESS_AND_WIRED.str',
  });

  /** Returns `WIRELESS_AND_WIRED` also if both parameters are `false`. */
  static of(hasWired: boolean, hasWireless: boolean) {
    if (hasWired === hasWireless) return this.WIRELESS_AND_WIRED;
    return hasWired ? this.WIRED : this.WIRELESS;
  }
}

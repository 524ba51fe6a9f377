import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';
import { ApiIpAddressingMode } from '@common/wire/networks';

interface IpAddressingModeRecord extends EnumRecord {
  descriptionWireless: string;
  descriptionWirelessAndWired: string;
  strGatewayWirelessOnly?: string;
}

/** Where the clients of a wireless network get their IP addresses from. */
export class IpAddressingModeEnum extends EnumBase<IpAddressingModeRecord> {
  static readonly members: IpAddressingModeEnum[] = [];

  static readonly NETWORK = this.addMember({
    apiId: ApiIpAddressingMode.Network,
    ...textKeys('ip-addressing-mode-enum.NETWORK', 'str', 'description'),
    descriptionWireless: 'ip-addressing-mode-enum.NETWORK.description-wireless',
    descriptionWirelessAndWired: 'ip-addressing-mode-enum.NETWORK.description-wireless-and-wired',
    strGatewayWirelessOnly: 'ip-addressing-mode-enum.NETWORK.str-gateway-wireless-only',
  });

  static readonly INTERNAL = this.addMember({
    apiId: ApiIpAddressingMode.Internal,
    ...textKeys('ip-addressing-mode-enum.INTERNAL', 'str', 'description'),
    descriptionWireless: 'ip-addressing-mode-enum.INTERNAL.description-wireless',
    descriptionWirelessAndWired: 'ip-addressing-mode-enum.INTERNAL.description-wireless-and-wired',
  });

  override getStr(isGatewayWirelessOnly = false) {
    return (isGatewayWirelessOnly && this.memberItem.strGatewayWirelessOnly) || super.getStr();
  }

  getDescriptionWireless() {
    return this.memberItem.descriptionWireless;
  }

  getDescriptionWirelessAndWired() {
    return this.memberItem.descriptionWirelessAndWired;
  }
}

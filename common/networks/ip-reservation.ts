import { ClientTypeEnum } from '@common/clients/client-type-enum';
import { IpSubnet } from '@common/core/ip-subnet';
import { MacAddress } from '@common/core/mac-address';
import { readName } from '@common/core/texts';
import { DeviceModelEnum } from '@common/devices/device-model-enum';

export interface IpReservationReply {
  macAddress?: string;
  ipAddress?: string;
  clientType?: string;
  clientId?: string;
  clientName?: string;
  deviceModel?: string;
  deviceId?: string;
  deviceName?: string;
}

/** An IP address that the DHCP server of a network reserves for one client or device. */
export class IpReservation {
  macAddress: MacAddress;
  ipAddress?: IpSubnet;
  readonly clientType?: ClientTypeEnum;
  readonly deviceModel?: DeviceModelEnum;
  readonly id: string;
  readonly name: string;

  constructor(private readonly reply: IpReservationReply = {}) {
    this.macAddress = new MacAddress(reply.macAddress);
    this.ipAddress = reply.ipAddress ? new IpSubnet(reply.ipAddress) : undefined;
    const nameless = this.macAddress.getFormattedStr();
    if (reply.clientType || !reply.deviceModel) {
      this.clientType = ClientTypeEnum.fromApiId(reply.clientType);
      this.id = reply.clientId ?? nameless;
      this.name = readName(reply.clientName) || nameless;
    } else {
      this.deviceModel = DeviceModelEnum.fromApiId(reply.deviceModel);
      this.id = reply.deviceId ?? nameless;
      this.name = readName(reply.deviceName) ?? '';
    }
  }

  get isClient() {
    return !!this.clientType;
  }

  get isDevice() {
    return !!this.deviceModel;
  }

  get icon() {
    return this.deviceModel?.getIcon() ?? 'qv-client';
  }

  clone() {
    return new IpReservation({ ...this.reply, ...this.prepareData() });
  }

  prepareData() {
    return { macAddress: this.macAddress.getValue(), ipAddress: this.ipAddress?.getIpAddress() };
  }
}

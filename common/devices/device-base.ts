import { EntityBase } from '@common/core/entity-base';
import { IpSubnet } from '@common/core/ip-subnet';
import { LinkEnum } from '@common/core/link-enum';
import { MacAddress } from '@common/core/mac-address';
import { NetmaskEnum } from '@common/core/netmask-enum';

import { DeviceCapabilities, DeviceFlags } from './device-capabilities';
import { DeviceModelEnum } from './device-model-enum';
import { DeviceRoleEnum } from './device-role-enum';
import { DeviceStackRoleEnum } from './device-stack-role-enum';
import { DeviceTypeEnum } from './device-type-enum';

export interface DeviceBaseReply {
  id?: string;
  macAddress?: string;
  bleMacAddress?: string;
  ipAddress?: string;
  subnetMask?: string;
  serialNumber?: string;
  linkType?: string;
  model?: string;
  /** Replaces `model` in responses about detected devices that don't belong to a site yet. */
  deviceModel?: string;
  sku?: string;
  deviceType?: string;
  deviceStackRole?: string;
  capabilities?: DeviceFlags;
}

/** Identifies a device, in a site or before it is added to one: addresses, serial number, model and type. */
export abstract class DeviceBase extends EntityBase {
  static readonly SERIAL_MAX_LENGTH = 10;
  static readonly MAC_ADDRESS_MAX_LENGTH = 17;

  readonly macAddress: MacAddress;
  readonly bleMacAddress: MacAddress;
  readonly ipAddress: IpSubnet;
  readonly serialNumber: string;
  readonly linkType: LinkEnum;
  readonly model: DeviceModelEnum;
  readonly sku: string;
  readonly deviceType: DeviceTypeEnum;
  readonly deviceStackRole?: DeviceStackRoleEnum;

  constructor(reply: DeviceBaseReply) {
    super();
    this.macAddress = new MacAddress(reply.macAddress);
    this.bleMacAddress = new MacAddress(reply.bleMacAddress);
    this.ipAddress = new IpSubnet(reply.ipAddress, NetmaskEnum.fromId(reply.subnetMask));
    this.serialNumber = reply.serialNumber ?? '';
    this.id = reply.id || reply.macAddress || this.serialNumber || reply.bleMacAddress || '';
    this.linkType = LinkEnum.fromApiId(reply.linkType);
    this.model = DeviceModelEnum.fromApiId(reply.model ?? reply.deviceModel);
    this.sku = reply.sku ?? '';
    this.deviceType =
      DeviceTypeEnum.fromApiId(reply.deviceType) ??
      (this.model.hasWirelessCapability ? DeviceTypeEnum.ACCESS_POINT : DeviceTypeEnum.SWITCH);
    this.deviceStackRole = DeviceStackRoleEnum.fromApiId(reply.deviceStackRole);
  }

  abstract get capabilities(): DeviceCapabilities;

  get name() {
    return this.serialNumber;
  }

  get type() {
    return this.deviceType;
  }

  get modelStr() {
    return this.model.getStr();
  }

  get hasGatewayRole() {
    return false;
  }

  getName() {
    return this.name;
  }

  /** Returns the gateway role for an access point that acts as the gateway, otherwise the type of the device. */
  getDeviceTypeRole(): DeviceTypeEnum | DeviceRoleEnum {
    return this.isAccessPointAsGateway ? DeviceRoleEnum.GATEWAY : this.deviceType;
  }

  getIcon() {
    if (this.deviceType === DeviceTypeEnum.SWITCH_STACKING) return this.deviceType.getIcon();
    return this.isAccessPointAsGateway ? DeviceRoleEnum.GATEWAY.getIcon() : this.model.getIcon();
  }

  /** Whether the text is the serial number or a MAC address of this device, in any notation. */
  isIdentifierEqualTo(text = '') {
    if (this.macAddress.isSame(text) || this.bleMacAddress.isSame(text)) return true;
    return !!text && this.serialNumber.localeCompare(text, undefined, { sensitivity: 'accent' }) === 0;
  }

  compareTo(other: DeviceBase) {
    return this.serialNumber.localeCompare(other.serialNumber);
  }

  private get isAccessPointAsGateway() {
    return this.hasGatewayRole && this.deviceType !== DeviceTypeEnum.GATEWAY;
  }
}

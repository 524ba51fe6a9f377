import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { PowerValue } from '@common/core/power-value';
import { ifPresent } from '@common/core/records';
import { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import { IpAssignmentSchemeEnum } from '@common/wan/ip-assignment-scheme-enum';

import { DeviceDetail, DeviceDetailReply } from './device-detail';
import { DeviceStackRoleEnum } from './device-stack-role-enum';
import { DeviceStatusInfo } from './device-status-info';
import { DeviceTypeEnum } from './device-type-enum';
import { DeviceWithAlerts, DeviceWithAlertsReply } from './device-with-alerts';
import { PowerSourceEnum } from './power-source-enum';
import { UplinkSummary, UplinkSummaryReply } from './uplink-summary';

export interface DeviceReply extends DeviceWithAlertsReply, DeviceDetailReply {
  ipAssignmentScheme?: string;
  gatewayLocalNetworkIpV4Address?: string;
  gatewayLocalNetworkIpV4SubnetMask?: string;
  canReserveIpAddress?: boolean;
  deviceSoftwareVersion?: string;
  inputPowerSource?: string;
  isUnderpowered?: boolean;
  poePseNominalPowerInWatts?: number;
  poePseConsumedPowerInMilliWatts?: number;
  poePseConsumedPowerInWatts?: number;
  groupedWiredClientsCount?: number;
  uplinkSummary?: UplinkSummaryReply;
}

const WIDE_PANEL_PORTS = 48;

/** A device of the site. */
export class InventoryDevice extends DeviceWithAlerts {
  readonly statusInfo: DeviceStatusInfo;
  readonly config: DeviceDetail;
  readonly activeIpAssignmentScheme: IpAssignmentSchemeEnum;
  readonly gatewayLocalNetworkIpV4Address?: IpSubnet;
  readonly gatewayLocalNetworkIpV4SubnetMask?: NetmaskEnum;
  readonly canReserveIpAddress: boolean;
  readonly deviceSoftwareVersion?: string;
  readonly inputPowerSource?: PowerSourceEnum;
  readonly isUnderpowered: boolean;
  readonly powerTotal?: PowerValue;
  readonly powerConsumed?: PowerValue;
  readonly groupedWiredClientsCount: number;
  /** ID of the device that provides the wireless uplink. */
  readonly parentId?: string;
  readonly uplink?: UplinkSummary;

  constructor(reply: DeviceReply) {
    super(reply);
    this.statusInfo = new DeviceStatusInfo(reply);
    this.config = new DeviceDetail(reply, this.statusInfo);
    this.activeIpAssignmentScheme = IpAssignmentSchemeEnum.fromApiId(reply.ipAssignmentScheme);
    this.gatewayLocalNetworkIpV4Address = reply.gatewayLocalNetworkIpV4Address
      ? new IpSubnet(reply.gatewayLocalNetworkIpV4Address)
      : undefined;
    this.gatewayLocalNetworkIpV4SubnetMask = NetmaskEnum.fromId(reply.gatewayLocalNetworkIpV4SubnetMask);
    this.canReserveIpAddress = reply.canReserveIpAddress ?? false;
    this.deviceSoftwareVersion = reply.deviceSoftwareVersion || undefined;
    this.inputPowerSource = PowerSourceEnum.fromApiId(reply.inputPowerSource);
    this.isUnderpowered = reply.isUnderpowered ?? false;
    this.powerTotal = ifPresent(reply.poePseNominalPowerInWatts, watts => new PowerValue(watts));
    this.powerConsumed =
      ifPresent(reply.poePseConsumedPowerInMilliWatts, PowerValue.fromMilliwatt) ??
      ifPresent(reply.poePseConsumedPowerInWatts, watts => new PowerValue(watts));
    this.groupedWiredClientsCount = reply.groupedWiredClientsCount ?? 0;
    this.parentId = reply.parentId;
    this.uplink = ifPresent(reply.uplinkSummary, summary => new UplinkSummary(summary));
  }

  override get hasGatewayRole() {
    return this.config.hasGatewayRole;
  }

  override get isOverTheAirConnectivity() {
    return !!this.parentId;
  }

  get hasPowerOverEthernet() {
    return !!this.powerTotal && !!this.powerConsumed;
  }

  get canShowPowerOverEthernet() {
    return this.statusInfo.isUp && this.hasPowerOverEthernet && this.isKnown;
  }

  get isDeviceStackConductor() {
    return this.deviceStackRole === DeviceStackRoleEnum.CONDUCTOR;
  }

  get isDeviceStackBackup() {
    return this.deviceStackRole === DeviceStackRoleEnum.BACKUP;
  }

  get isDevicePoweredByPoe() {
    return this.inputPowerSource === PowerSourceEnum.POE;
  }

  get hasWideSwitchPanel() {
    return this.ethernetPortsCount >= WIDE_PANEL_PORTS;
  }

  getRoleStr() {
    return (this.deviceType === DeviceTypeEnum.GATEWAY ? this.deviceType : this.config.role).getStr();
  }

  getClientsCount() {
    return this.config.radiosData.reduce((count, radio) => count + radio.clientCount, this.groupedWiredClientsCount);
  }

  getImageBig() {
    const defaultPicture = this.capabilities.has.wireless ? 'ap-bg.png' : 'switch.png';
    return `./assets/img/${this.model.getMemberItem().imageBig ?? defaultPicture}`;
  }

  /** Whether the device is powered through this port (PoE). Only the first port of a device can receive power. */
  isPoePoweredPort(port: EthernetPortStatus) {
    return this.isDevicePoweredByPoe && port.portNumber === this.config.findFirstPort()?.portNumber;
  }

  isSameStack(stackId?: string) {
    return !!stackId && stackId === this.config.deviceStackId;
  }

  prepareData() {
    return this.config.prepareData();
  }
}

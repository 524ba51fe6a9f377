import { AllowedWiredClientReply } from './device-forwarding-table';
import { DeviceStackConfig, DeviceStackConfigReply } from './device-stack-config';
import { DeviceStackMembers, DeviceStackMembersReply } from './device-stack-members';
import { DeviceStatusInfo } from './device-status-info';
import { DeviceTypeEnum } from './device-type-enum';
import { DeviceWithAlerts, DeviceWithAlertsReply } from './device-with-alerts';

export interface DeviceStackReply extends DeviceWithAlertsReply, DeviceStackConfigReply, DeviceStackMembersReply {
  wiredClientCount?: number;
  allowedWiredClientsDevicesByTrunkNumber?: Record<string, AllowedWiredClientReply[]>;
}

/** A stack of switches that is managed as one device. */
export class DeviceStack extends DeviceWithAlerts {
  static readonly LAGS_COUNT_MAX = 16;
  static readonly MEMBERS_COUNT_MAX = DeviceStackMembers.MEMBERS_COUNT_MAX;

  override readonly deviceType = DeviceTypeEnum.SWITCH_STACKING;
  readonly deviceStackMembers: DeviceStackMembers;
  readonly statusInfo: DeviceStatusInfo;
  readonly config: DeviceStackConfig;
  private readonly wiredClientCount: number;
  private readonly allowedWiredClientsDevicesByTrunkNumberRawData: Record<string, AllowedWiredClientReply[]>;

  constructor(reply: DeviceStackReply) {
    super(reply);
    this.deviceStackMembers = new DeviceStackMembers(reply);
    const { deviceId } = this.deviceStackMembers.activeConductor;
    this.id = reply.id || deviceId;
    // if the response contains no status for the stack, use the status of its conductor
    const conductor = reply.deviceStackMembers?.find(member => member.deviceId === deviceId)?.device;
    const { status, operationalState } = reply.status || reply.operationalState ? reply : (conductor ?? {});
    const isUpToDate = this.memberList.every(({ device }) => device.statusInfo.isUpToDate);
    this.statusInfo = new DeviceStatusInfo({ ...conductor, ...reply, status, operationalState, isUpToDate });
    this.config = new DeviceStackConfig(reply, this.deviceStackMembers);
    this.wiredClientCount = reply.wiredClientCount ?? 0;
    this.allowedWiredClientsDevicesByTrunkNumberRawData = reply.allowedWiredClientsDevicesByTrunkNumber ?? {};
    this.addProblemsTo(this.memberList.map(({ deviceId, device }) => ({ id: deviceId, device })));
  }

  /** For each alert of the stack, adds its problem to the members that the alert affects. */
  addProblemsTo(members: readonly { id: string; device?: DeviceWithAlerts }[]) {
    for (const alert of this.alerts) {
      const named = new Set(alert.devicesData.map(({ deviceId }) => deviceId));
      for (const { id, device } of members) if (named.has(id)) device?.addProblemsOf(alert);
    }
  }

  get memberList() {
    return this.deviceStackMembers.memberList;
  }

  get activeConductor() {
    return this.deviceStackMembers.activeConductor.device;
  }

  get parentId() {
    return this.activeConductor.parentId;
  }

  get uplink() {
    return this.activeConductor.uplink;
  }

  get portMirroringConfig() {
    return this.activeConductor.config.portMirroringConfig;
  }

  get canShowPowerOverEthernet() {
    return this.memberList.some(({ device }) => device.canShowPowerOverEthernet);
  }

  override get modelStr() {
    return 'device-stack.model';
  }

  getStackSpecificMostSevereAlert() {
    return this.alerts.find(({ type }) => type?.isDeviceStackSpecific());
  }

  getClientsCount() {
    return this.wiredClientCount;
  }

  getImageBig() {
    return './assets/img/switch-stacking.png';
  }

  getAllowedWiredClientsDevicesByTrunkNumberRawData() {
    return this.allowedWiredClientsDevicesByTrunkNumberRawData;
  }

  isSameStack(stackId?: string) {
    return this.id === stackId;
  }

  prepareData() {
    return this.config.prepareData();
  }
}

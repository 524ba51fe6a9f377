import { Duration } from '@common/core/duration';
import { EntityConnectivityStatusEnum } from '@common/core/entity-connectivity-status-enum';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { StaticIpConfig } from '@common/wan/static-ip-config';

import { DeviceEntityUpdateStateEnum } from './device-entity-update-state-enum';
import { DeviceOperationalStateEnum } from './device-operational-state-enum';

export interface DeviceStatusReply {
  status?: string;
  operationalState?: string;
  health?: string;
  uptimeInSeconds?: number;
  numberOfSecondsSinceLastCommunication?: number;
  ipAddress?: string;
  subnetMask?: string;
  defaultGateway?: string;
  primaryDns?: string;
  secondaryDns?: string;
  isUpToDate?: boolean;
}

/** The current status of a device or a stack. */
export class DeviceStatusInfo {
  readonly status: EntityConnectivityStatusEnum;
  readonly operationalState: DeviceOperationalStateEnum;
  readonly health: HealthSeverityEnum;
  /** Time since the start of the device, or since its last contact if it is down. */
  readonly duration: Duration;
  readonly isUpToDate: boolean;
  private cachedIpProperties?: StaticIpConfig;

  constructor(private readonly reply: DeviceStatusReply) {
    this.status = EntityConnectivityStatusEnum.fromApiId(reply.status);
    this.operationalState =
      DeviceOperationalStateEnum.fromApiId(reply.operationalState) ??
      (this.isUp ? DeviceOperationalStateEnum.ACTIVE : DeviceOperationalStateEnum.DOWN);
    this.health = HealthSeverityEnum.fromApiId(reply.health);
    this.duration = new Duration(
      (this.isUp ? reply.uptimeInSeconds : reply.numberOfSecondsSinceLastCommunication) ?? 0,
    );
    this.isUpToDate = reply.isUpToDate ?? true;
  }

  get ipProperties() {
    const { ipAddress, subnetMask: netmask, defaultGateway: ipGateway, primaryDns, secondaryDns } = this.reply;
    return (this.cachedIpProperties ??= new StaticIpConfig({
      ipAddress,
      netmask,
      ipGateway,
      primaryDns,
      secondaryDns,
    }));
  }

  get isUp() {
    return this.status === EntityConnectivityStatusEnum.UP;
  }

  get isActive() {
    return this.operationalState === DeviceOperationalStateEnum.ACTIVE;
  }

  get isOperationalStateDown() {
    return this.operationalState === DeviceOperationalStateEnum.DOWN;
  }

  get isSynchronizing() {
    return this.operationalState === DeviceOperationalStateEnum.SYNCHRONIZING;
  }

  get isRestarting() {
    return this.operationalState === DeviceOperationalStateEnum.REBOOTING;
  }

  get isDeleting() {
    return this.operationalState === DeviceOperationalStateEnum.DELETING;
  }

  get isTransientState() {
    return this.operationalState.isTransientState();
  }

  get statusColor() {
    return this.health.getColorClass();
  }

  get statusIcon() {
    return this.health.getIcon();
  }

  get updateStateEnum() {
    if (this.isUpToDate) return DeviceEntityUpdateStateEnum.UP_TO_DATE;
    return this.isOperationalStateDown
      ? DeviceEntityUpdateStateEnum.NOT_UP_TO_DATE_OFFLINE
      : DeviceEntityUpdateStateEnum.NOT_UP_TO_DATE_ONLINE;
  }
}

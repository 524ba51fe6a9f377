import { Alert, AlertRecord } from '@common/alerts/alert';
import { EntityBase } from '@common/core/entity-base';
import { EntityConnectivityStatusEnum } from '@common/core/entity-connectivity-status-enum';
import { MacAddress } from '@common/core/mac-address';
import { ifPresent } from '@common/core/records';
import { readName } from '@common/core/texts';
import { EntityHealth, EntityHealthReply } from '@common/health/entity-health';

import { ClientTypeEnum } from './client-type-enum';
import { OperatingSystemEnum } from './operating-system-enum';

export interface ClientBaseReply extends EntityHealthReply {
  id?: string;
  name?: string | null;
  clientType?: string;
  hostName?: string;
  dnsDomainSuffix?: string;
  macAddress?: string;
  ipAddress?: string;
  status?: string;
  detectedOs?: string;
  classification?: { id?: string; str?: string }[];
  isBlacklisted?: boolean;
  isBlockable?: boolean;
  isWatchlisted?: boolean;
  activeAlerts?: AlertRecord[];
}

/** A client on a network of the site: the properties that lists and details have in common. */
export abstract class ClientBase extends EntityBase {
  static readonly NAME_MAX_LENGTH = 32;

  name: string;
  /** `undefined` for an unknown type. */
  readonly type?: ClientTypeEnum;
  readonly hostname: string;
  readonly dnsDomainSuffix: string;
  readonly macAddress: MacAddress;
  ipAddress: string;
  readonly status: EntityConnectivityStatusEnum;
  readonly health: EntityHealth;
  readonly os: OperatingSystemEnum;
  readonly classification: { id?: string; value?: string }[];
  readonly isBlocked: boolean;
  readonly isBlockable: boolean;
  readonly isWatchlisted: boolean;
  /** Most severe first. */
  readonly alerts?: readonly Alert[];

  /** Whether the switch port supplies the client with power (PoE). */
  abstract readonly isPoweredByPort: boolean;
  abstract readonly isPowerCycling: boolean;

  constructor(reply: ClientBaseReply) {
    super();
    this.id = reply.id ?? '';
    this.name = readName(reply.name) ?? reply.macAddress?.toUpperCase() ?? '';
    this.type = reply.clientType ? ClientTypeEnum.fromApiId(reply.clientType) : ClientTypeEnum.WIRELESS;
    this.hostname = readName(reply.hostName) ?? '';
    this.dnsDomainSuffix = reply.dnsDomainSuffix ?? '';
    this.macAddress = new MacAddress(reply.macAddress);
    this.ipAddress = reply.ipAddress ?? '';
    this.status = EntityConnectivityStatusEnum.fromApiId(reply.status);
    this.health = new EntityHealth(reply);
    this.os = OperatingSystemEnum.fromApiId(reply.detectedOs);
    this.classification = (reply.classification ?? []).map(({ id, str }) => ({ id, value: str }));
    this.isBlocked = !!reply.isBlacklisted;
    this.isBlockable = !!reply.isBlockable;
    this.isWatchlisted = !!reply.isWatchlisted;
    this.alerts = ifPresent(reply.activeAlerts, alerts =>
      alerts.flatMap(alert => Alert.fromReply(alert) ?? []).sort(Alert.compareBySeverity),
    );
  }

  get isWired() {
    return this.type === ClientTypeEnum.WIRED;
  }

  get isWireless() {
    return this.type === ClientTypeEnum.WIRELESS;
  }

  get isOnline() {
    return this.status === EntityConnectivityStatusEnum.UP;
  }

  get isPowerCyclingAvailable() {
    return this.isPoweredByPort && !this.isPowerCycling;
  }

  get hasMultipleMostSevereAlert() {
    return !!this.alerts && this.alerts.length > 1 && this.alerts[0].severity === this.alerts[1].severity;
  }

  getName() {
    return this.name;
  }

  getMostSevereAlert(): Alert | undefined {
    return this.alerts?.[0];
  }
}

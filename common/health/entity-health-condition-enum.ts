import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';
import { ApiHealthCondition } from '@common/wire/health';

import { HealthEntityKindEnum } from './health-entity-kind-enum';

interface Explanation {
  causes: string;
  solutions: string;
}

interface ConditionRecord extends EnumRecord, Partial<Explanation> {
  /** The causes and solutions, if they depend on the kind of entity. */
  byKind?: Partial<Record<HealthEntityKindEnum, Explanation>>;
  hasTroubleshootingHelp?: boolean;
}

const PREFIX = 'entity-health-condition-enum';
const POOR_CLIENTS_OF_NETWORK = {
  causes: `${PREFIX}.POOR_CLIENTS_HEALTH.causes-network`,
  solutions: `${PREFIX}.POOR_CLIENTS_HEALTH.solutions-network`,
};

/** The problems that an entity can have. The translations of `causes` and `solutions` are lists of sentences. */
export class EntityHealthConditionEnum extends EnumBase<ConditionRecord> {
  static readonly members: EntityHealthConditionEnum[] = [];
  static readonly OFFLINE = this.addMember({
    apiId: ApiHealthCondition.Offline,
    ...texts('OFFLINE'),
    hasTroubleshootingHelp: true,
  });
  static readonly STACK_MEMBER_OFFLINE = this.addMember({
    apiId: ApiHealthCondition.StackMemberOffline,
    ...texts('STACK_MEMBER_OFFLINE'),
    hasTroubleshootingHelp: true,
  });
  static readonly STACK_OFFLINE = this.addMember({
    apiId: ApiHealthCondition.StackOffline,
    ...texts('STACK_OFFLINE'),
    hasTroubleshootingHelp: true,
  });
  static readonly SWITCH_PORT_POE_FAULT = this.addMember({
    apiId: ApiHealthCondition.SwitchPortPoeFault,
    ...texts('SWITCH_PORT_POE_FAULT'),
  });
  static readonly SWITCH_PORT_POE_DENIED = this.addMember({
    apiId: ApiHealthCondition.SwitchPortPoeDenied,
    ...texts('SWITCH_PORT_POE_DENIED'),
  });
  static readonly SWITCH_PORT_FLAPPING = this.addMember({
    apiId: ApiHealthCondition.SwitchPortFlapping,
    ...texts('SWITCH_PORT_FLAPPING'),
  });
  static readonly SWITCH_PORT_POOR_HEALTH = this.addMember({
    apiId: ApiHealthCondition.SwitchPortPoorHealth,
    ...texts('SWITCH_PORT_POOR_HEALTH'),
  });
  static readonly DEVICE_NOT_RUNNING_RIGHT_FIRMWARE_VERSION = this.addMember({
    apiId: ApiHealthCondition.DeviceNotRunningRightFirmwareVersion,
    ...texts('DEVICE_NOT_RUNNING_RIGHT_FIRMWARE_VERSION'),
  });
  static readonly POOR_CLIENTS_HEALTH = this.addMember({
    apiId: ApiHealthCondition.PoorClientsHealth,
    str: `${PREFIX}.POOR_CLIENTS_HEALTH.str`,
    byKind: {
      [HealthEntityKindEnum.DEVICE]: {
        causes: `${PREFIX}.POOR_CLIENTS_HEALTH.causes-device`,
        solutions: `${PREFIX}.POOR_CLIENTS_HEALTH.solutions-device`,
      },
      [HealthEntityKindEnum.NETWORK]: POOR_CLIENTS_OF_NETWORK,
      [HealthEntityKindEnum.LAN]: POOR_CLIENTS_OF_NETWORK,
    },
  });
  static readonly UPLINK_FAULT = this.addMember({ apiId: ApiHealthCondition.UplinkFault, ...texts('UPLINK_FAULT') });
  static readonly SUB_OPTIMAL_THROUGHPUT = this.addMember({
    apiId: ApiHealthCondition.SubOptimalThroughput,
    ...texts('SUB_OPTIMAL_THROUGHPUT'),
  });
  static readonly WATCH_CLIENT_OFFLINE = this.addMember({
    apiId: ApiHealthCondition.WatchClientOffline,
    ...texts('WATCH_CLIENT_OFFLINE'),
  });
  static readonly HIGH_NUMBER_OF_PSK_ERRORS = this.addMember({
    apiId: ApiHealthCondition.HighNumberOfPskErrors,
    ...texts('HIGH_NUMBER_OF_PSK_ERRORS'),
  });
  static readonly HIGH_NUMBER_OF_8021X_ERRORS = this.addMember({
    apiId: ApiHealthCondition.HighNumberOf8021XErrors,
    ...texts('HIGH_NUMBER_OF_8021X_ERRORS'),
  });
  static readonly NETWORK_LIMITED_AVAILABILITY = this.addMember({
    apiId: ApiHealthCondition.NetworkLimitedAvailability,
    ...texts('NETWORK_LIMITED_AVAILABILITY'),
  });
  static readonly WAN_OFFLINE = this.addMember({ apiId: ApiHealthCondition.WanOffline, ...texts('WAN_OFFLINE') });
  static readonly WAN_POOR_HEALTH = this.addMember({
    apiId: ApiHealthCondition.WanPoorHealth,
    ...texts('WAN_POOR_HEALTH'),
  });
  static readonly VPN_CONNECTION_OFFLINE = this.addMember({
    apiId: ApiHealthCondition.VpnConnectionOffline,
    ...texts('VPN_CONNECTION_OFFLINE'),
  });
  static readonly DOMAIN_OFFLINE = this.addMember({
    apiId: ApiHealthCondition.DomainOffline,
    ...texts('DOMAIN_OFFLINE'),
  });
  static readonly UNKNOWN = this.addMember({ id: 'unknown', str: 'global-common.unknown' });

  static readonly fallback = this.UNKNOWN;

  getCauses(kind?: HealthEntityKindEnum) {
    return this.explanation(kind)?.causes ?? '';
  }

  getSolutions(kind?: HealthEntityKindEnum) {
    return this.explanation(kind)?.solutions ?? '';
  }

  hasTroubleshootingHelp() {
    return this.memberItem.hasTroubleshootingHelp ?? false;
  }

  private explanation(kind?: HealthEntityKindEnum): Partial<Explanation> | undefined {
    return (kind && this.memberItem.byKind?.[kind]) ?? this.memberItem;
  }
}

function texts(member: string) {
  return textKeys(`${PREFIX}.${member}`, 'str', 'causes', 'solutions');
}

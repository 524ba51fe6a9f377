import { EnumBase } from '@common/core/enum-base';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { HealthIcons } from '@common/core/svg-icon-name';

const INACTIVE_PORT = 'port_status_state_disabled';

export class EthernetPortHealthEnum extends EnumBase {
  static readonly members: EthernetPortHealthEnum[] = [];

  static readonly INACTIVE_MESH_UPLINK = this.addMember({
    id: 'inactive-mesh-uplink',
    str: 'device-details.ethernet-ports.state-labels.disconnected',
    svgIconMap: HealthIcons.UNKNOWN,
    colorClass: 'eth-port-health-unknown',
    sortRank: 1,
  });

  static readonly SCHEDULE_DEACTIVATED = this.addMember({
    id: 'schedule-deactivated',
    str: 'device-details.ethernet-ports.poe-schedule-inactive',
    svgIconMap: HealthIcons.UNKNOWN,
    colorClass: 'ethernet-port-inactive',
    sortRank: 2,
  });

  static readonly INACTIVE = this.addMember({
    id: 'inactive',
    str: 'device-details.ethernet-ports.state-labels.inactive',
    svgIconMap: { xsmall: INACTIVE_PORT, small: INACTIVE_PORT, medium: INACTIVE_PORT, large: INACTIVE_PORT },
    colorClass: 'ethernet-port-inactive',
    sortRank: 3,
  });

  static readonly POOR = this.addMember({
    id: 'poor',
    str: HealthSeverityEnum.POOR.getStr(),
    svgIconMap: HealthIcons.POOR,
    colorClass: 'eth-port-health-poor',
    sortRank: 4,
  });

  static readonly FAIR = this.addMember({
    id: 'fair',
    str: HealthSeverityEnum.FAIR.getStr(),
    svgIconMap: HealthIcons.FAIR,
    colorClass: 'eth-port-health-fair',
    sortRank: 5,
  });

  static readonly GOOD = this.addMember({
    id: 'good',
    str: HealthSeverityEnum.GOOD.getStr(),
    svgIconMap: HealthIcons.GOOD,
    colorClass: 'eth-port-health-good',
    sortRank: 6,
  });

  static readonly DISCONNECTED = this.addMember({
    id: 'disconnected',
    str: 'device-details.ethernet-ports.state-labels.disconnected',
    svgIconMap: HealthIcons.UNKNOWN,
    colorClass: 'eth-port-health-unknown',
    sortRank: 7,
  });

  static readonly UNKNOWN = this.addMember({
    id: 'unknown',
    str: 'global-common.unknown',
    svgIconMap: HealthIcons.UNKNOWN,
    colorClass: 'eth-port-health-unknown',
    sortRank: 8,
  });
}

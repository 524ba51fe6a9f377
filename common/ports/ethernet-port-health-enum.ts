import { EnumBase } from '@common/core/enum-base';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { HealthIcons } from '@common/core/svg-icon-name';

const INACTIVE_PORT = 'port_status_state_disabled';

export class EthernetPortHealthEnum extends EnumBase {
  static readonly members: EthernetPortHealthEnum[] = [];

  static readonly INACTIVE_MESH_UPLINK = this.addRanked({
    id: 'inactive-mesh-uplink',
    str: 'device-details.ethernet-ports.state-labels.disconnected',
    svgIconMap: HealthIcons.UNKNOWN,
    colorClass: 'eth-port-health-unknown',
  });

  static readonly SCHEDULE_DEACTIVATED = this.addRanked({
    id: 'schedule-deactivated',
    str: 'device-details.ethernet-ports.poe-schedule-inactive',
    svgIconMap: HealthIcons.UNKNOWN,
    colorClass: 'ethernet-port-inactive',
  });

  static readonly INACTIVE = this.addRanked({
    id: 'inactive',
    str: 'device-details.ethernet-ports.state-labels.inactive',
    svgIconMap: { xsmall: INACTIVE_PORT, small: INACTIVE_PORT, medium: INACTIVE_PORT, large: INACTIVE_PORT },
    colorClass: 'ethernet-port-inactive',
  });

  static readonly POOR = this.addRanked({
    id: 'poor',
    str: HealthSeverityEnum.POOR.getStr(),
    svgIconMap: HealthIcons.POOR,
    colorClass: 'eth-port-health-poor',
  });

  static readonly FAIR = this.addRanked({
    id: 'fair',
    str: HealthSeverityEnum.FAIR.getStr(),
    svgIconMap: HealthIcons.FAIR,
    colorClass: 'eth-port-health-fair',
  });

  static readonly GOOD = this.addRanked({
    id: 'good',
    str: HealthSeverityEnum.GOOD.getStr(),
    svgIconMap: HealthIcons.GOOD,
    colorClass: 'eth-port-health-good',
  });

  static readonly DISCONNECTED = this.addRanked({
    id: 'disconnected',
    str: 'device-details.ethernet-ports.state-labels.disconnected',
    svgIconMap: HealthIcons.UNKNOWN,
    colorClass: 'eth-port-health-unknown',
  });

  static readonly UNKNOWN = this.addRanked({
    id: 'unknown',
    str: 'global-common.unknown',
    svgIconMap: HealthIcons.UNKNOWN,
    colorClass: 'eth-port-health-unknown',
  });
}
